#include "services/bonus/PeriodicBonusCommand.h"

#include "data/bonus/UserPeriodicBonus.h"
#include "rpc/OrvixRPC.h"

void PeriodicBonusCommand::onClaimPeriodicBonusRequest(Ref<PeriodicBonusClaimRequest> request)
{
    make<OrvixRPC>(
        "bonusFacade", "performClaim", request, AnyFunction(this, &PeriodicBonusCommand::onClaimPeriodicBonusResponse))
        ->call();
}

void PeriodicBonusCommand::onClaimPeriodicBonusResponse(Ref<PeriodicBonusClaimResponse> response)
{
    dispatcher(response);
}
