/*
 * Sends the claim to the server and passes the outcome on in one of two ways: a response goes to
 * the dispatcher, while a failed call fires the claimFailed signal of PeriodicBonusPm, without any
 * data.
 */
#include "services/bonus/PeriodicBonusCommand.h"

#include "data/bonus/UserPeriodicBonus.h"
#include "pm/PeriodicBonusPm.h"
#include "rpc/CallFailure.h"

void PeriodicBonusCommand::onClaimPeriodicBonusRequest(Ref<PeriodicBonusClaimRequest> request)
{
    auto call = make<OrvixRPC>(
        "bonusFacade", "performClaim", request, AnyFunction(this, &PeriodicBonusCommand::onClaimPeriodicBonusResponse));
    alsoOnFailure(call, {this, &PeriodicBonusCommand::onClaimFailed})->call();
}

void PeriodicBonusCommand::onClaimFailed() { PeriodicBonusPm::instance->claimFailed->dispatch(); }

void PeriodicBonusCommand::onClaimPeriodicBonusResponse(Ref<PeriodicBonusClaimResponse> response)
{
    dispatcher(response);
}
