// Operations of classes that are built elsewhere. Theirs win as soon as they are there; then this file can go.

#include "common/gui/ButtonWrapperUtils.h"
#include "platform/display/Container.h"

#define STAND_IN __attribute__((weak))

STAND_IN void ButtonWrapperUtils::mm(Ref<Container> container)
{
    container->setTouchable(true);
    for (auto& child : container->children()) {
        child->setTouchable(true);
        if (auto inner = as<Container>(child))
            mm(inner);
    }
}
