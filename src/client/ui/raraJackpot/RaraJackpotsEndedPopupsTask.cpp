/*
 * Takes ended jackpots from RaraJackpotTrackingPm one by one, removing each as its popup is
 * created, and returns null when none is left.
 */
#include "ui/raraJackpot/RaraJackpotsEndedPopupsTask.h"

#include "pm/RaraJackpotTrackingPm.h"
#include "ui/raraJackpot/RaraJackpotPopups.h"

bool RaraJackpotsEndedPopupsTask::hasPending() const
{
    return RaraJackpotTrackingPm::instance->hasNotificationsToShow();
}

Ref<BaseMessagePopup> RaraJackpotsEndedPopupsTask::takeNextPopup()
{
    auto jackpot = RaraJackpotTrackingPm::instance->removeEarliestEndedRaraJackpot();
    return jackpot ? make<RaraJackpotEndedPopup>(jackpot) : nullptr;
}
