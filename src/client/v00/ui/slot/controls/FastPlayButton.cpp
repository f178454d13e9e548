/*
 * Toggles fast play and keeps the button's pressed look, the SlotMachinePm and the server in step.
 * A click changes the first two at once, but only stores the request for the server. It waits in
 * _pendingUpdate until the signal before the next spin request attaches it to that message.
 */
#include "v00/ui/slot/controls/FastPlayButton.h"

#include "common/gui/SmartButton.h"
#include "common/utils/DestroyUtils.h"
#include "data/slot/SpinRequestExtraData.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/RaraClip.h"
#include "v00/data/slot/SlotSoundRole.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"

FastPlayButton::FastPlayButton(Ref<SlotMachinePm> slotPm, Ref<SlotRoomSignals> signals)
    : slotPm(slotPm), signals(signals)
{
}

void FastPlayButton::processClip(Ref<RaraClip> panel)
{
    _button = panel->fishSmartButton("_fastPlayButton");
    if (!_button)
        return;
    signals->beforeDispatchingSpinRequest()->add(this, &FastPlayButton::addPendingUpdate);
    _button->clicked()->add(this, &FastPlayButton::onClick);
    // Takes over the current setting without going through onClick(), so no sound is played and no
    // update is stored.
    _button->setPressed(slotPm->fastPlay());
}

void FastPlayButton::destroy() { _button = DestroyUtils::destroy(_button); }

void FastPlayButton::onClick()
{
    bool fast = !_button->pressed();
    _button->setPressed(fast);
    SlotSoundPlayer::instance()->playSound(
        fast ? SlotSoundRole::FastPlayClickToChoose : SlotSoundRole::FastPlayClickToUnchoose);
    slotPm->setFastPlay(fast);
    // Replaces an update that hasn't been sent yet: after switching on and off again between two
    // spins, only false is reported.
    _pendingUpdate = make<UpdateFastPlayRequest>(fast);
}

void FastPlayButton::addPendingUpdate(Ref<SlotMachineSpinRequestMessage> request)
{
    // The exchange empties the field, so a change goes out with one spin request and is not
    // repeated with the following ones.
    if (_pendingUpdate)
        request->addRequestExtraData(std::exchange(_pendingUpdate, nullptr));
}

Ref<RaraClip> FastPlayButton::component() { return _button ? _button->raraClip() : nullptr; }
bool FastPlayButton::selected() const { return _button && _button->pressed(); }

void FastPlayButton::setEnabled(bool enabled)
{
    if (_button)
        _button->setEnabled(enabled);
}

void FastPlayButton::setResponsive(bool responsive)
{
    if (_button)
        _button->setResponsive(responsive);
}
