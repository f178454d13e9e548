/*
 * Shows a popup about one fire jackpot, built from the package whose URL the jackpot supplies;
 * without a URL the popup does not want to start. Showing it requests the package, and the clip,
 * its close buttons and the countdown are created once that is ready. The countdown lives until
 * the popup is hidden. Its creation is static, because the jackpot's view in the room uses it too.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotRoomLoginPopup.h"

#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/fireJackpot/FireJackpot.h"

FireJackpotRoomLoginPopup::FireJackpotRoomLoginPopup(Ref<FireJackpot> jackpot) : _jackpot(jackpot)
{
    _closePopupOnBackButton = true;
}

bool FireJackpotRoomLoginPopup::wantsToStart(Ref<ExecutionContext>) { return !_jackpot->roomLoginPopupPakUrl.isNull(); }

void FireJackpotRoomLoginPopup::showImpl()
{
    initOnRaraPakInGpu(_jackpot->roomLoginPopupPakUrl, {this, &FireJackpotRoomLoginPopup::init});
}

void FireJackpotRoomLoginPopup::init()
{
    popup = RaraPakLibrary::getLibrary(_jackpot->roomLoginPopupPakUrl)
                ->createRaraClipInstance("com.orvanta.slot.firejackpot.RoomLoginPopup");
    for (auto* name : {"closeButton", "closeButton2"})
        popup->fishSmartButton(name, {this, [this] { popupCloseRequest(); }});
    auto holder = popup->fishRaraClip("endsInHolder");
    if ((_countdown = createCountdown(holder, _jackpot))) {
        _countdown->completeSignal()->addOnce(GuiUtils::hideObjectFunction(holder));
        _countdown->start();
    }
}

Ref<CountdownTimer> FireJackpotRoomLoginPopup::createCountdown(Ref<RaraClip> holder, Ref<FireJackpot> jackpot)
{
    // An end time of 0 or less means that the jackpot has no end.
    auto label = holder && jackpot->endTime > 0 ? holder->fishSmartTextField("endsInLabel") : nullptr;
    GuiUtils::setVisible(holder, bool(label));
    return label ? make<CountdownTimer>(label, jackpot->endTime, false) : nullptr;
}

void FireJackpotRoomLoginPopup::popupHidden() { _countdown = DestroyUtils::destroy(_countdown); }
