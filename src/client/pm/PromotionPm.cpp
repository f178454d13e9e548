#include "pm/PromotionPm.h"

#include "data/app/ApplicationLoginResponse.h"
#include "data/promotion/PromotionData.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void PromotionPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    if (message->firstLogin() || message->userIdChanged())
        _promotion = message->response()->promotionData;
}

bool PromotionPm::isPromotionValid() const { return _promotion && !_promotion->seenByUser(); }

void PromotionPm::claimPromotion()
{
    if (!_promotion)
        return;
    _promotion->markSeenByUser();
    make<OrvixRPC>("promotionFacade2", "claimPromotion", make<ClaimPromotionRequest>(_promotion->promotionCode))
        ->call();
}
