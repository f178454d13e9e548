/*
 * Feeds the queue of EndedPopupsTask with the results held by TournamentTrackingPm, earliest
 * first, and ends the run once a popup reports a wish to play again.
 */
#include "ui/tournaments/TournamentEndedPopupsTask.h"

#include "pm/TournamentTrackingPm.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/tournaments/TournamentEndedPopup.h"

bool TournamentEndedPopupsTask::hasPending() const
{
    return TournamentTrackingPm::instance && TournamentTrackingPm::instance->hasNotificationsToShow();
}

Ref<BaseMessagePopup> TournamentEndedPopupsTask::takeNextPopup()
{
    auto data = TournamentTrackingPm::instance->removeEarliestEndedTournament();
    return data ? make<TournamentEndedPopup>(data, nullptr) : nullptr;
}

bool TournamentEndedPopupsTask::suitsCurrentView() const { return ApplicationGameView::isLobbyShown(); }

// The cast relies on takeNextPopup() creating only this type. Each popup overwrites the flag, so
// it reflects the last one.
bool TournamentEndedPopupsTask::goesOnAfter(Ref<BaseMessagePopup> popup)
{
    _canceled = as<TournamentEndedPopup>(popup)->playAgainRequested();
    return !_canceled;
}
