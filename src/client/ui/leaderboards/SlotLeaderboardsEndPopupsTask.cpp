/*
 * Turns ended slot leaderboards into popups, one per call. Taking a popup uses the tracking model
 * without a check, so hasPending must have returned true first.
 */
#include "ui/leaderboards/SlotLeaderboardsEndPopupsTask.h"

#include "pm/SlotLeaderboardTrackingPm.h"
#include "ui/leaderboards/SlotLeaderboardEndPopup.h"

bool SlotLeaderboardsEndPopupsTask::hasPending() const
{
    return SlotLeaderboardTrackingPm::instance && SlotLeaderboardTrackingPm::instance->hasNotificationsToShow();
}

Ref<BaseMessagePopup> SlotLeaderboardsEndPopupsTask::takeNextPopup()
{
    auto data = SlotLeaderboardTrackingPm::instance->removeEarliestEndedLeaderboard();
    return data ? make<SlotLeaderboardEndPopup>(data) : nullptr;
}
