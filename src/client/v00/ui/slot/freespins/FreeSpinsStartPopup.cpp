/*
 * Shows the popup that starts a round of free spins and handles its button, keys and sounds. The
 * constructor uploads the pictures, builds the clip and connects whichever kind of button it has.
 * Clicks on both kinds and the Space key end in onStartButtonClick(), which asks the popup to
 * close. Closing stops the popup's sound, and popupHidden() destroys the buttons and takes the
 * pictures off the GPU. Aspects can replace the start of the sounds, the closing and the use of
 * the Space key.
 */
#include "v00/ui/slot/freespins/FreeSpinsStartPopup.h"

#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/FreeSpinsData.h"
#include "platform/display/Touch.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/ui/SimpleButton.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/freespins/FreeSpinsEndedPopup.h"
#include "v00/ui/slot/paytable/PayTableView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"

FreeSpinsStartPopup::FreeSpinsStartPopup()
{
    uploadTpGpu();
    popup = SlotRoomManager::instance->createRaraClipByRole("FreeSpinsStartPopup");
    // Without free spins data the label keeps the text it has in the clip.
    if (auto freeSpins = SlotRoomManager::instance->currentRoomState()->freeSpinsData)
        ContainerUtils::updateSmartTextFieldNumber(popup, "freeSpinsLabel", freeSpins->spinsRemaining);
    auto button = popup->fish("startButton");
    simpleStartButton = as<SimpleButton>(button);
    if (simpleStartButton) {
        simpleStartButton->addEventListener("click", {this, &FreeSpinsStartPopup::onStartButtonClick});
        simpleStartButton->addEventListener("rollOver", {this, &FreeSpinsStartPopup::onStartButtonOver});
    } else if (auto clip = as<RaraClip>(button)) {
        smartStartButton = SmartButton::fromClip(clip);
        smartStartButton->clicked()->add(this, &FreeSpinsStartPopup::onStartButtonClick);
        smartStartButton->mouseOver()->add(this, &FreeSpinsStartPopup::onStartButtonOver);
    }
}

void FreeSpinsStartPopup::popupShown()
{
    // An aspect that returns true takes over: the popup's sound doesn't start here, and the
    // background sounds aren't stopped.
    if (notifyAspect<"FreeSpinsStartPopup.popupShown">(this))
        return;
    auto sounds = SlotSoundPlayer::instance();
    sounds->playSoundInfinitely(SlotSoundRole::FreeSpinsStartPopupShown);
    // The background sounds stop only if the machine has a sound for this popup. Otherwise the
    // popup would be silent.
    if (sounds->containsSound(SlotSoundRole::FreeSpinsStartPopupShown))
        SlotRoomManagerUtils::forceStopGameBackgroundSounds();
}

void FreeSpinsStartPopup::onStartButtonOver()
{
    if (Platform::current->isCanvasOrWindows())
        SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsStartPopupOver);
}

void FreeSpinsStartPopup::onStartButtonClick()
{
    // The Space key still works while the popup is closing.
    if (isClosing())
        return;
    popupCloseRequest();
    SlotSoundPlayer::instance()->stopSound(SlotSoundRole::FreeSpinsTransition);
    SlotSoundPlayer::instance()->playSound(SlotSoundRole::FreeSpinsStartPopupClick);
    // A pay table that is still open is closed too. The room may already be gone here, unlike in
    // the constructor, which needs it.
    auto payTable = SlotRoomManager::instance ? SlotRoomManager::instance->payTableView() : nullptr;
    if (payTable && payTable->popupVisible())
        payTable->popupCloseRequest();
}

void FreeSpinsStartPopup::onKeyUp(Ref<KeyEvent> event)
{
    FreeSpinsPopup::onKeyUp(event);
    if (isSpaceKeyAsStartButton() && event->keyCode == KeyEvent::Space)
        onStartButtonClick();
}

bool FreeSpinsStartPopup::isSpaceKeyAsStartButton()
{
    // Space works unless an aspect answers false.
    return notifyAspect<"FreeSpinsStartPopup.isSpaceKeyAsStartButton", bool>(this).value_or(true);
}

void FreeSpinsStartPopup::popupCloseRequest(Function<void()> closeComplete, Function<void()> beforeClosing)
{
    if (!notifyAspect<"FreeSpinsStartPopup.popupCloseRequest">(this))
        FreeSpinsPopup::popupCloseRequest(closeComplete, beforeClosing);
}

void FreeSpinsStartPopup::beforeClosePopup()
{
    SlotSoundPlayer::instance()->stopSound(SlotSoundRole::FreeSpinsStartPopupShown, 0.3);
}

void FreeSpinsStartPopup::popupHidden()
{
    simpleStartButton = DestroyUtils::destroy(simpleStartButton);
    smartStartButton = DestroyUtils::destroy(smartStartButton);
    disposeFromGpu();
}
