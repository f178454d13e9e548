/*
 * Drops the old history when a new one is requested, and stores the answer before it tells the
 * listeners.
 */
#include "pm/TournamentsHistoryPm.h"

#include "data/tournaments/TournamentMessages.h"

void TournamentsHistoryPm::requestTournamentsHistory()
{
    _history = nullptr;
    dispatchMessage(make<TournamentsHistoryRequest>());
}

void TournamentsHistoryPm::onTournamentsHistoryResponse(Ref<TournamentsHistory> history)
{
    _history = history;
    _dataArrived->dispatch();
}

void TournamentsHistoryPm::clear()
{
    _history = nullptr;
    _dataArrived->removeAll();
}
