/*
 * Loads the leaderboard history on request and drops the previous one first, so that no outdated
 * results are shown while the answer is pending.
 */
#include "pm/SlotLeaderboardsHistoryPm.h"

#include "data/leaderboards/SlotLeaderboardMessages.h"

void SlotLeaderboardsHistoryPm::requestLeaderboardsHistory()
{
    _history = nullptr;
    dispatchMessage(make<SlotLeaderboardsHistoryRequest>());
}

void SlotLeaderboardsHistoryPm::onTournamentsHistoryResponse(Ref<SlotLeaderboardsHistory> history)
{
    // Stored before the dispatch, because the signal carries no data and listeners read history().
    _history = history;
    _dataArrived->dispatch();
}

void SlotLeaderboardsHistoryPm::clear()
{
    _history = nullptr;
    _dataArrived->removeAll();
}
