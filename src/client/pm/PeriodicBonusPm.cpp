/*
 * Holds the latest bonus from the login or claim response and derives the countdown from its claim
 * time.
 */
#include "pm/PeriodicBonusPm.h"

#include "GameClock.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/bonus/UserPeriodicBonus.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void PeriodicBonusPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    periodicBonus = message->response()->userPeriodicBonus;
    _tickDownFaster->dispatch();
}

double PeriodicBonusPm::getTimeLeftUntilUserCanClaimBonus() const
{
    // -1 alone would also read as claimable, so canClaimBonus() checks for a bonus first.
    return periodicBonus ? periodicBonus->earliestTimeToClaim - GameClock::instance->nowTime() : -1;
}

void PeriodicBonusPm::claimPeriodicBonus() { dispatcher(make<PeriodicBonusClaimRequest>()); }

void PeriodicBonusPm::onPeriodicBonusClaimResponse(Ref<PeriodicBonusClaimResponse> response)
{
    periodicBonus = response->periodicBonus;
    _response->dispatch(response);
}

void PeriodicBonusPm::applyFasterBonus()
{
    if (!periodicBonus)
        return;
    _tickDownFaster->dispatch();
    periodicBonus->fasterBonus = true;
    // A time of 1 is long past, so the time left is negative and canClaimBonus() returns true.
    periodicBonus->earliestTimeToClaim = 1;
}
