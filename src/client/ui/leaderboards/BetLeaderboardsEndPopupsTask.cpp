/*
 * Feeds ended bet leaderboards from the tracking model to result popups, one per call.
 */
#include "ui/leaderboards/BetLeaderboardsEndPopupsTask.h"

#include "services/betleaderboard/BetLeaderboardTrackingPm.h"
#include "ui/leaderboards/BetLeaderboardEndPopup.h"

bool BetLeaderboardsEndPopupsTask::hasPending() const
{
    return BetLeaderboardTrackingPm::instance && BetLeaderboardTrackingPm::instance->hasNotificationsToShow();
}

Ref<BaseMessagePopup> BetLeaderboardsEndPopupsTask::takeNextPopup()
{
    // Removes the entry, so it isn't shown twice. The instance must exist, which hasPending()
    // checks.
    auto ended = BetLeaderboardTrackingPm::instance->removeEarliestEndedLeaderboard();
    return ended ? make<BetLeaderboardEndPopup>(ended) : nullptr;
}
