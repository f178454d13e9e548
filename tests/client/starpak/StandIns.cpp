// Operations of classes that are built elsewhere. Theirs win as soon as they are there; then this file can go.

#include "common/gui/ButtonWrapperUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/ContainerUtils_Gpu.h"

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

STAND_IN Ref<DisplayObject> ContainerUtils::replaceWithFishTunnelIfFound(Ref<DisplayObject> child) { return child; }
STAND_IN Ref<DisplayObject> ContainerUtils::fishSingleComponent(Ref<Container> container, Text name)
{
    return ContainerUtils_Gpu::fishBFS(container, name);
}
STAND_IN Ref<Container> ContainerUtils::fishUp(Ref<DisplayObject> object, Text name)
{
    auto above = object->parent();
    while (above && above->name() != name)
        above = above->parent();
    return above;
}
template <class Test> static Ref<DisplayObject> clipAbove(Ref<DisplayObject> object, Test test)
{
    for (; object; object = object->parent())
        if (auto clip = as<RaraClip>(object); clip && test(*clip))
            return clip;
    return nullptr;
}
STAND_IN Ref<DisplayObject> ContainerUtils::findParentWithFrameLabel(Ref<DisplayObject> object, Text label)
{
    return clipAbove(object, [&](auto& clip) { return clip.hasLabel(label); });
}
STAND_IN Ref<DisplayObject> ContainerUtils::findRootTaggedParent(Ref<DisplayObject> object)
{
    return clipAbove(object, [](auto& clip) { return clip.hasLabel("@Root") || clip.containsClientProperty("@Root"); });
}

STAND_IN double GuiUtils::getRealScaleX(Ref<DisplayObject> object)
{
    return object->scaleX() * (object->parent() ? getRealScaleX(object->parent()) : 1);
}
STAND_IN double GuiUtils::getRealScaleY(Ref<DisplayObject> object)
{
    return object->scaleY() * (object->parent() ? getRealScaleY(object->parent()) : 1);
}
STAND_IN Value GuiUtils::getViewManager(Ref<RaraClip> clip) { return clip->getClientProperty("__ViewManager__"); }
