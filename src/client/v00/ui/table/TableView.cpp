/*
 * Gives table parts a shared way to find clips, make buttons and be torn down, with ownership kept
 * in one list.
 */
#include "v00/ui/table/TableView.h"

#include "common/gui/SmartButton.h"
#include "starpak/ui/RaraClip.h"

void TableView::destroy()
{
    endCallbacks(this);
    // The list is emptied before the loop, so a second destroy() finds nothing left to destroy.
    for (auto& thing : std::exchange(_owned, {}))
        thing->destroy();
}

Ref<RaraClip> TableView::part(Ref<RaraClip> clip, Text name)
{
    if (auto found = clip->fishRaraClip(name))
        return found;
    throw Error("The table's art has no clip \"" + name + "\" in " + clip->getFullyQualifiedName());
}

Ref<SmartButton> TableView::button(Ref<RaraClip> clip, Text name, Function<void()> onClick)
{
    auto button = own(SmartButton::fromClip(part(clip, name)));
    button->clicked()->add(onClick);
    return button;
}

void TableView::enable(Ref<SmartButton> button, bool enabled)
{
    if (button->enabled() != enabled)
        button->setEnabled(enabled);
}
