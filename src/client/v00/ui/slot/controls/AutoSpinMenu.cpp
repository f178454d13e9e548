/*
 * Shows the choices for automatic spins and reports the chosen count through the selection signal,
 * without starting a spin itself. init() has to run first: it finds the clip and binds a count
 * from the model to each option. While the menu is open, a listener on the stage watches for
 * touches outside it.
 */
#include "v00/ui/slot/controls/AutoSpinMenu.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/DestroyUtils.h"
#include "platform/display/Touch.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/controls/AutoSpinButton2.h"
#include "v00/ui/slot/reels/ReelsClickableLayer.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

AutoSpinMenu::AutoSpinMenu(Ref<RaraClip> holder, Ref<SlotMachinePm> slotPm) : _holder(holder), slotPm(slotPm) {}

void AutoSpinMenu::init()
{
    _menu = _holder->fishRaraClip("_menu");
    if (!_menu)
        return;
    _menu->setVisible(false);
    for (int i = 0; i < 5; ++i) {
        auto option = _menu->fishSmartButton(Text("option") + i);
        // Options have to be numbered without gaps, because the first missing one ends the loop.
        if (!option)
            break;
        int count = toInt32(slotPm->getAutoSpinAmount(i));
        ContainerUtils::updateSmartTextFieldNumber(option->raraClip(), "amountLabel", count);
        // The label and the choice use the same bound count, which stays as it was when init()
        // ran.
        option->clicked()->add(this, &AutoSpinMenu::choose, count);
        _options->push(option);
    }
}

void AutoSpinMenu::destroy()
{
    // Needs _menu, which is cleared below, to take the touch listener off the stage.
    hide();
    DestroyUtils::destroyAll(_options);
    _options->clear();
    selection->removeAll();
    _holder = _menu = nullptr;
}

void AutoSpinMenu::toggleVisibility()
{
    if (!_menu)
        return;
    bool opens = !_menu->visible();
    SlotSoundPlayer::instance()->playSound(
        opens ? SlotSoundRole::AutoSpinClickToChooseOrOpen : SlotSoundRole::AutoSpinClickToClose);
    opens ? show() : hide();
}

void AutoSpinMenu::show()
{
    _menu->setVisible(true);
    _menu->gotoAndPlay("#Show");
    StageHelper::stage()->addEventListener("touch", {this, &AutoSpinMenu::onStageTouch});
}

void AutoSpinMenu::hide()
{
    if (!_menu || !_menu->visible())
        return;
    _menu->setVisible(false);
    if (auto stage = StageHelper::stage())
        stage->removeEventListener("touch", {this, &AutoSpinMenu::onStageTouch});
}

void AutoSpinMenu::choose(int count)
{
    // While this finger was down, a second one may have closed the menu and started a spin.
    if (!_menu->visible())
        return;
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::AutoSpinClickToChooseOrOpen);
    selection->dispatch(count);
}

void AutoSpinMenu::onStageTouch(Ref<TouchEvent> event)
{
    // The auto-spin button lies inside _holder, so touching it leaves the closing to its click,
    // which would otherwise reopen the menu.
    for (auto touch : event->touches)
        if (touch->phase() == TouchPhase::Began && !touch->isTouching(_holder)) {
            ReelsClickableLayer::ignoreTouch(touch);
            return hide();
        }
}
