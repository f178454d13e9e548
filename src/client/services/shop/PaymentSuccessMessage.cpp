/*
 * Turns the server's response to a purchase into the message that listeners receive, leaving out
 * rewards that are only placeholders.
 */
#include "services/shop/PaymentSuccessMessage.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/ListSearch.h"
#include "services/shop/PurchaseRecords.h"

PaymentSuccessMessage::PaymentSuccessMessage(double productOfferId, double paymentId, double vipScore,
    double newUserBalance, Ref<List<Ref<MiniGameData>>> miniGameDatas, Ref<Array> paymentExtraDatas, int duration)
    : productOfferId(productOfferId), paymentId(paymentId), vipScore(vipScore), newUserBalance(newUserBalance),
      miniGameDatas(allIn(miniGameDatas, [](MiniGameData& game) { return !dynamic_cast<EmptyMiniGameData*>(&game); })),
      paymentExtraDatas(paymentExtraDatas), duration(duration)
{
}

Ref<PaymentSuccessMessage> PaymentSuccessMessage::of(
    double productOfferId, Ref<MobilePurchaseResponse> response, int startTime)
{
    // Missing extra data stays null and isn't passed to valuesIn(). The duration is the time since
    // startTime: a purchase begun at 5000 and confirmed at 12500 took 7500 ms.
    return make<PaymentSuccessMessage>(productOfferId, response->paymentId, response->vipScore, response->balance,
        response->miniGameDatas, response->paymentExtraDatas ? valuesIn(response->paymentExtraDatas) : nullptr,
        CoreUtils::getTimer2() - startTime);
}
