/*
 * Keeps the current promotion and counts down its remaining time on the application's timer. The
 * login handlers and the expiry in onTick() all go through setXpPromotion(), which swaps the data,
 * informs the listeners and starts or stops the ticking.
 */
#include "pm/XpPromotionPm.h"

#include "common/utils/TimeSpan.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobby/RoomLoginResponse.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/GameTimer.h"

void XpPromotionPm::onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message)
{
    if (auto promotion = message->response()->xpPromotion)
        setXpPromotion(promotion);
}

void XpPromotionPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response) { setXpPromotion(response->xpPromotion); }

void XpPromotionPm::setXpPromotion(Ref<XpPromotion> xpPromotion)
{
    // Without this, the timer would keep calling onTick() after the promotion has ended.
    GameTimer::instance()->application()->remove(this, &XpPromotionPm::onTick);
    _xpPromotion = xpPromotion;
    xpPromotionDataUpdated->dispatch();
    if (!_xpPromotion)
        return;
    GameTimer::instance()->application()->add(this, &XpPromotionPm::onTick);
    // Sends the first text without waiting for a tick. If there is no time left, this call ends
    // the promotion at once.
    onTick();
}

Text XpPromotionPm::computeTimeLeftForPromotion() const
{
    return _xpPromotion ? TimeSpan::formatTimeLeftUntilDate(_xpPromotion->expiryDate) : Text();
}

void XpPromotionPm::onTick()
{
    if (Text timeLeft = computeTimeLeftForPromotion())
        xpPromotionTimerUpdated->dispatch(timeLeft);
    else
        setXpPromotion(nullptr);
}
