/*
 * Builds a column of buttons from copies of one dialog button and puts it into the parent under a
 * fixed name. That name is how the next call finds the old menu to replace it.
 */
#include "common/gui/dev/SimplePopupMenu2.h"

#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

void SimplePopupMenu2::showMenu(Ref<Container> parent, double x, double y)
{
    constexpr const char* kName = "simplePopupMenu";
    constexpr double kGap = 5;
    GuiUtils::removeFromParent(ContainerUtils::fish(parent, kName));
    auto menu = GuiUtils::empty();
    menu->setName(kName);
    // Use the button of a dialog, since its art is always loaded.
    auto model = GuiUtils::createClip("com.orvanta.ConfirmDialog")->fishRaraClip("buttonReference");
    double height = ContainerUtils::fishAndHideDimension(model)->height;

    // Work on a copy, or each call of showMenu() would add another "Cancel" to the menu.
    auto items = _items;
    items.push_back({"Cancel", nullptr});
    for (double top = 0; auto& item : items) {
        auto button = model->definition()->createRaraClip();
        ContainerUtils::updateSmartTextField(button, "label", item.label);
        // The menu closes before the handler runs, so a handler can open another menu in the same
        // parent. "Cancel" has a null handler and only closes.
        SmartButton::fromClip(button)->clicked()->addOnce(menu, [menu, handler = item.handler] {
            menu->removeFromParent();
            if (handler)
                handler();
        });
        GuiUtils::addChildAtLocation(menu, button, {0, top});
        top += height + kGap;
    }
    GuiUtils::addChildAtLocation(parent, menu, {x, y});
}
