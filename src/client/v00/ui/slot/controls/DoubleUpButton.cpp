/*
 * Lets the player gamble a win: a visibility request on the room's signals shows the button, and a
 * click opens the popup. processClip() must run first, since it finds the clips and registers the
 * handlers. While the popup is open, automatic spins and the game sounds are paused. Closing it
 * releases the sounds at once and the spins after a short delay, unless the button has been
 * destroyed by then.
 */
#include "v00/ui/slot/controls/DoubleUpButton.h"

#include "common/gui/SmartButton.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "pm/MatchInvitationPm.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/doubleup/DoubleUpPm.h"
#include "v00/ui/slot/features/doubleup/DoubleUpPopup.h"

DoubleUpButton::DoubleUpButton(Ref<SlotRoomSignals> signals) : signals(signals) {}

void DoubleUpButton::processClip(Ref<RaraClip> panel)
{
    _holder = panel->fishRaraClip("doubleUpButtonHolder");
    if (!_holder)
        return;
    _button = _holder->fishSmartButton("doubleUpButton");
    // Hides the holder without animation, and before the check below, so that it doesn't stay on
    // display when the game is disabled.
    changeVisibility(false, false);
    // destroy() also clears _holder, which turns later calls of show() and hide() into no-ops.
    if (!_button || !DoubleUpPm::instance->enabled())
        return destroy();
    _button->clicked()->add(this, &DoubleUpButton::onClick);
    signals->doubleUpButtonVisibilityRequest()->add(this, &DoubleUpButton::onVisibilityRequest);
    signals->spinRequest()->add(this, &DoubleUpButton::hide);
    if (auto matches = MatchInvitationPm::instance)
        matches->matchStarting()->add(this, &DoubleUpButton::hide);
}

void DoubleUpButton::destroy()
{
    _button = DestroyUtils::destroy(_button);
    _holder = nullptr;
}

void DoubleUpButton::onVisibilityRequest(bool visible)
{
    // A click ends the display of the win. So the button is hidden if a respin or free spins must follow.
    changeVisibility(visible && SlotMachinePm::instance->roomState()->isSpinSessionFinished(), true);
}

void DoubleUpButton::changeVisibility(bool visible, bool animate)
{
    if (!_holder)
        return;
    // Clicks are switched off as soon as hiding begins, not when the animation has ended.
    if (_button)
        _button->setResponsive(visible);
    ClipUtils::gotoVisible(_holder, visible, animate);
}

void DoubleUpButton::setEnabled(bool enabled)
{
    if (_button)
        _button->setEnabled(enabled);
}

void DoubleUpButton::setVisible(bool visible)
{
    // Acts on the button inside the holder, so the player sees it only if changeVisibility() has
    // shown the holder, too.
    if (_button)
        _button->setVisible(visible);
}

void DoubleUpButton::onClick()
{
    auto room = SlotRoomManager::instance;
    // If this popup opens soon after the previous one was closed, the spins must not resume behind it.
    _resumeTimeout = clearTimeoutInRoom(_resumeTimeout);
    SlotMachinePm::instance->pauseAutoSpin();
    room->stopWinAnimations();
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::DoubleUp);
    auto popup = make<DoubleUpPopup>(room->roomId(), room->currentRoomState()->spinData->winSoFar);
    // The sounds have to be restored even if the player leaves the room in the meantime.
    popup->getCompleteSignal()->addOnce(lasting(this), &DoubleUpButton::onPopupClosed);
    popup->show();
}

void DoubleUpButton::onPopupClosed()
{
    GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::DoubleUp);
    // Without _holder, the button was destroyed while the popup was open, and the spins are not
    // resumed. Otherwise a new click during the delay cancels this timer.
    if (_holder)
        _resumeTimeout = invokeLaterInRoom({SlotMachinePm::instance, &SlotMachinePm::resumeAutoSpinIfNeeded}, 500);
}
