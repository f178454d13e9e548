/*
 * Tracks the lingo jackpots of a slot room during the player's visit. The room login sets the
 * list, the answer to a new spin replaces it, and both times the winnings so far are copied into
 * the lobby's login data. Views register themselves here, and scripts find their clips by program
 * name through a call that exists from iocInit() to iocDestroy().
 */
#include "pm/SlotRoomLingoJackpotPm.h"

#include "GameSignals.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResponse.h"
#include "pm/CoinLedger.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPm.h"
#include "ui/lingoJackpot/LingoJackpotReelSymbolDecorator.h"
#include "ui/lingoJackpot/LingoJackpotView.h"

using View = LingoJackpotView;

static constexpr const char* kFindView = "SlotRoomLingoJackpotPm.findViewByProgramName";

void SlotRoomLingoJackpotPm::iocInit()
{
    instance = this;
    GameSignals::instance->roomLoginResponse->add(this, &SlotRoomLingoJackpotPm::onRoomLoginResponse);
    GameSignals::instance->spinResponse->add(this, &SlotRoomLingoJackpotPm::onSpinResponse);
    SharedMap::registerInvoke(kFindView,
        {this, [this](Ref<Array> arguments) { return findViewByProgramName(arguments->valueAt(0).to<Text>()); }});
}

void SlotRoomLingoJackpotPm::iocDestroy()
{
    // The registered function captures this object, so it must not stay callable after the object
    // is gone.
    SharedMap::unRegisterInvoke(kFindView);
    // The prize is only added when it is shown, which doesn't happen if the player leaves the room early.
    auto hasBeenWon = [](auto& jackpot) { return jackpot.hasBeenWon(); };
    // The server is asked only if a jackpot in the last list has been won and the player is on the
    // way back to the lobby.
    if (firstIn(_lingoJackpots, hasBeenWon) && ApplicationGameView::currentView() == ApplicationGameView::BackToLobby)
        CoinLedger::askServer();
    instance = nullptr;
}

void SlotRoomLingoJackpotPm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    auto login = as<SlotRoomLoginResponse>(response);
    // A login of another type, a missing list and an empty list all end up as null. A spin's list
    // is stored as it comes, which is why isActive() also tests for an empty one.
    bool hasAny = login && login->lingoJackpots && !login->lingoJackpots->isEmpty();
    _lingoJackpots = hasAny ? LingoJackpotRoomLoginData::getJackpots(login->lingoJackpots) : nullptr;
    updateApplicationPm();
}

void SlotRoomLingoJackpotPm::onSpinResponse(Ref<SpinResponse> response)
{
    // Once the list is null, the spin isn't looked at any more. Otherwise the spin count decides:
    // 1 is a new spin and replaces the jackpots, while 2 leaves them as they are.
    auto spin = _lingoJackpots && response->roomState ? response->roomState->getCurrentSpinData() : nullptr;
    if (!spin || spin->spinCount != 1)
        return;
    _lingoJackpots = response->lingoJackpots;
    updateApplicationPm();
}

void SlotRoomLingoJackpotPm::updateApplicationPm()
{
    for (auto& jackpot : presentIn(_lingoJackpots))
        if (auto lobby = ApplicationPm::instance->applicationLoginResponse()->appLoginLingoJackpot)
            lobby->updateWinSoFar(jackpot->id, jackpot->winSoFar);
}

Ref<LingoJackpotData> SlotRoomLingoJackpotPm::getJackpotData(double jackpotId) const
{
    return firstIn(_lingoJackpots, [&](auto& jackpot) { return jackpot.id == jackpotId; });
}

void SlotRoomLingoJackpotPm::registerView(Ref<View> view) { _lingoJackpotViews->push(view); }

// Callers get a copy, so changing their list or registering another view during a loop doesn't
// disturb either side.
Ref<List<Ref<View>>> SlotRoomLingoJackpotPm::lingoJackpotViews() const { return _lingoJackpotViews->copy(); }

Ref<RaraClip> SlotRoomLingoJackpotPm::findViewByProgramName(Text programName) const
{
    // If several views share the name, the one registered first is found.
    auto view = firstIn(_lingoJackpotViews, [&](View& view) { return view.jackpotData()->programName == programName; });
    return view ? view->mainView() : nullptr;
}
