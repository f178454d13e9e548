#pragma once

#include "runtime/Runtime.h"

class ClaimPromotionRequest;
class ClaimPromotionResponse;
class GetPromotionUserDataRequest;
class GetPromotionUserDataResponse;

// Sends requests about promotion codes to the server, and dispatches the answers as messages.
class PromotionCommand : public Object {
    CLASS()
public:
    INJECT Function<void(Ref<Object>)> dispatcher;

    HANDLES void onGetPromotionUserDataRequest(Ref<GetPromotionUserDataRequest> request);
    void onGetPromotionUserDataResponse(Ref<GetPromotionUserDataResponse> response);
    HANDLES void onClaimPromotionRequest(Ref<ClaimPromotionRequest> request);
    void onClaimPromotionResponse(Ref<ClaimPromotionResponse> response, Ref<ClaimPromotionRequest> request);
};
