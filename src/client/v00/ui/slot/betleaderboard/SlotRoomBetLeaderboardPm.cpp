/*
 * Keeps the standings of the room's bet leaderboards and decides when new ones become the shown
 * ones. The login creates the entries, and later data finds its entry by definition id. Standings
 * from a spin wait in leaderboardOnSpin until visuallyUpdateAfterSpin() moves them over, while
 * those from a poll replace the shown ones at once and discard the waiting ones. Polling only
 * fills the gaps between spins, as each spin response puts it off.
 */
#include "v00/ui/slot/betleaderboard/SlotRoomBetLeaderboardPm.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "data/betleaderboard/BetLeaderboardMessages.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/leaderboards/SlotRoomLeaderboardPm.h"
#include "v00/ui/slot/tournaments/ContestPolling.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static constinit Log betLeaderboardLog(SlotRoomBetLeaderboardPm::record);

void SlotRoomBetLeaderboardPm::destroy()
{
    betLeaderboardLog.info("#$# Destroying");
    stopPolling(this, betLeaderboardLog, "Leaderboard");
    instance = nullptr;
}

void SlotRoomBetLeaderboardPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    // A missing or empty list leaves the entries as they are. In a new model they are null, so
    // isActive() stays false and polling doesn't start.
    if (response->betLeaderboards && !response->betLeaderboards->isEmpty())
        setActiveLeaderboards(response->betLeaderboards);
}

void SlotRoomBetLeaderboardPm::setActiveLeaderboards(Ref<List<Ref<BetLeaderboardLogin>>> betLeaderboards)
{
    _leaderboardDatas = make<List<Ref<SlotRoomBetLeaderboardData>>>();
    for (auto& login : presentIn(betLeaderboards)) {
        if (!login->leaderboard) {
            betLeaderboardLog.warn("A bet leaderboard of the room came without its standings: {0}", login->roomPakUrl);
            continue;
        }
        auto entry = make<SlotRoomBetLeaderboardData>();
        entry->definitionId = login->leaderboard->definitionId;
        entry->leaderboardId = login->leaderboard->leaderboardId;
        entry->roomPakUrl = login->roomPakUrl;
        entry->endPopupPakUrl = login->endPopupPakUrl;
        entry->infoPopupPakUrl = login->infoPopupPakUrl;
        entry->leaderboard = login->leaderboard;
        _leaderboardDatas->push(entry);
    }
    // The login's standings count as fresh, so the first polling request has to wait as long as
    // one after a spin.
    _lastSpinResponseTime = CoreUtils::getTimer2();
    // If every login was skipped above, the list is empty and there is nothing to poll for.
    if (isActive())
        startPolling(this);
}

Ref<SlotRoomBetLeaderboardData> SlotRoomBetLeaderboardPm::entryOf(double definitionId) const
{
    return firstIn(_leaderboardDatas, [&](auto& entry) { return entry.definitionId == definitionId; });
}

void SlotRoomBetLeaderboardPm::onSpinResponse(Ref<SpinResponse> response)
{
    _lastSpinResponseTime = CoreUtils::getTimer2();
    // Standings with the same time as the shown ones are dropped too: if 500 is shown, 500 is
    // ignored and 501 is kept. An entry without shown standings takes whatever the spin brings.
    for (auto& leaderboard : presentIn(response->betLeaderboards))
        // The answer to a spin can be late, so that a poll has already brought newer standings.
        if (auto entry = entryOf(leaderboard->definitionId);
            entry && !(entry->leaderboard && entry->leaderboard->time >= leaderboard->time)) {
            // The id changes at once, but the standings wait. Until visuallyUpdateAfterSpin()
            // runs, getLeaderboard() finds this entry by the new id and still returns the previous
            // standings.
            entry->leaderboardId = leaderboard->leaderboardId;
            entry->leaderboardOnSpin = leaderboard;
        }
}

void SlotRoomBetLeaderboardPm::onLeaderboardResponse(Ref<BetLeaderboardResponse> response)
{
    if (DataPollingService::isAnswerOutdated())
        return;
    for (auto& leaderboard : presentIn(response->betLeaderboards))
        if (auto entry = entryOf(leaderboard->definitionId)) {
            entry->leaderboardId = leaderboard->leaderboardId;
            entry->leaderboard = leaderboard;
            // Otherwise visuallyUpdateAfterSpin() would later put the spin's standings over the
            // ones from this poll.
            entry->leaderboardOnSpin = nullptr;
        }
}

void SlotRoomBetLeaderboardPm::visuallyUpdateAfterSpin()
{
    bool changed = false;
    for (auto& entry : presentIn(_leaderboardDatas)) {
        // Taking the standings out of the entry makes sure that they are applied once. A further
        // call without a new spin changes nothing and dispatches nothing.
        if (auto ofSpin = std::exchange(entry->leaderboardOnSpin, nullptr)) {
            entry->leaderboard = ofSpin;
            // A panel that was still showing the last run may have removed the id in the meantime.
            entry->leaderboardId = ofSpin->leaderboardId;
            changed = true;
        }
    }
    if (changed)
        _updateView->dispatchInTurns();
}

Ref<BetLeaderboard> SlotRoomBetLeaderboardPm::getLeaderboard(double leaderboardId) const
{
    auto entry = firstIn(_leaderboardDatas, [&](auto& each) { return each.leaderboardId == leaderboardId; });
    return entry ? entry->leaderboard : nullptr;
}

Ref<BetLeaderboard> SlotRoomBetLeaderboardPm::getLeaderboardByDefinitionId(double definitionId) const
{
    auto entry = entryOf(definitionId);
    return entry ? entry->leaderboard : nullptr;
}

void SlotRoomBetLeaderboardPm::removeLeaderboardForDefinitionId(double definitionId)
{
    // The entry itself stays, because the request for the next run needs its definition id.
    // leaderboardOnSpin is kept as well, so standings that a spin has already brought can still be
    // shown.
    for (auto& entry : presentIn(_leaderboardDatas))
        if (entry->definitionId == definitionId) {
            entry->leaderboardId = 0;
            entry->leaderboard = nullptr;
        }
}

Ref<BetLeaderboardRequest> SlotRoomBetLeaderboardPm::getBetLeaderboardRequest() const
{
    if (!isActive())
        return nullptr;
    auto request = make<BetLeaderboardRequest>();
    // Each entry is asked for in one of two ways. With the ids 71 and 0 for the definitions 5 and
    // 6, the request holds the leaderboard id 71 and the definition id 6.
    for (auto entry : _leaderboardDatas) {
        if (entry->leaderboardId != 0)
            request->leaderboardIds->push(entry->leaderboardId);
        else
            request->definitionIds->push(entry->definitionId);
    }
    return request;
}

Ref<BaseOrvixRPCObject> SlotRoomBetLeaderboardPm::createDataPollingRequest()
{
    // There is no request until more than kFreshMs have passed since the last spin response or the
    // login, since spin responses bring standings themselves.
    return millisSince(_lastSpinResponseTime) > kFreshMs ? getBetLeaderboardRequest() : nullptr;
}
