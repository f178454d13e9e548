/*
 * Forwards promotion requests to the server and passes the responses to dispatcher. A claim also
 * reports back to its own caller: its request travels with the call, so the answer and a failure
 * both reach the request's onEnded callback.
 */
#include "services/promotion/PromotionCommand.h"

#include "data/promotion/PromotionData.h"
#include "rpc/CallFailure.h"

static constexpr const char* kFacade = "promotionFacade2";

static void tellEnd(ClaimPromotionRequest& request, Ref<ClaimPromotionResponse> response)
{
    // The callback is cleared before it runs, so it is called at most once per request. A null
    // response stands for a failed call.
    if (auto onEnded = std::exchange(request.onEnded, nullptr))
        onEnded(response);
}

void PromotionCommand::onGetPromotionUserDataRequest(Ref<GetPromotionUserDataRequest> request)
{
    make<OrvixRPC>(
        kFacade, "getPromotionUserData", request, AnyFunction(this, &PromotionCommand::onGetPromotionUserDataResponse))
        ->call();
}

void PromotionCommand::onGetPromotionUserDataResponse(Ref<GetPromotionUserDataResponse> response)
{
    dispatcher(response);
}

void PromotionCommand::onClaimPromotionRequest(Ref<ClaimPromotionRequest> request)
{
    auto call = make<OrvixRPC>(
        kFacade, "claimPromotion", request, AnyFunction(this, &PromotionCommand::onClaimPromotionResponse));
    alsoOnFailure(call, {this, [request] { tellEnd(*request, nullptr); }})->call();
}

void PromotionCommand::onClaimPromotionResponse(
    Ref<ClaimPromotionResponse> response, Ref<ClaimPromotionRequest> request)
{
    dispatcher(response);
    tellEnd(*request, response);
}
