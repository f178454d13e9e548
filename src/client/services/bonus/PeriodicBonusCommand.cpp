#include "services/bonus/PeriodicBonusCommand.h"

#include "data/bonus/UserPeriodicBonus.h"
#include "rpc/OrvixRPC.h"
#include "ui/user/BalanceCheck.h"

void PeriodicBonusCommand::onClaimPeriodicBonusRequest(Ref<PeriodicBonusClaimRequest> request)
{
    auto call = make<OrvixRPC>(
        "bonusFacade", "performClaim", request, AnyFunction(this, &PeriodicBonusCommand::onClaimPeriodicBonusResponse));
    BalanceCheck::afterFailureOf(call)->call();
}

void PeriodicBonusCommand::onClaimPeriodicBonusResponse(Ref<PeriodicBonusClaimResponse> response)
{
    dispatcher(response);
}
