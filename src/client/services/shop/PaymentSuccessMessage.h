#pragma once

#include "data/minigame/MiniGameData.h"

class MobilePurchaseResponse;

// A purchase that the server has confirmed, and what comes with it.
class PaymentSuccessMessage : public Object {
    CLASS()
public:
    PaymentSuccessMessage(double productOfferId, double paymentId, double vipScore, double newUserBalance,
        Ref<List<Ref<MiniGameData>>> miniGameDatas, Ref<Array> paymentExtraDatas, int duration);
    // For one that was begun at that time of the run.
    static Ref<PaymentSuccessMessage> of(double productOfferId, Ref<MobilePurchaseResponse> response, int startTime);

    // Of the call that has paid: the message is made when that is answered.
    UNLISTED CallTimes callTimes() const { return _call; }

    const double productOfferId, paymentId, vipScore, newUserBalance;
    // Without the empty ones.
    const Ref<List<Ref<MiniGameData>>> miniGameDatas;
    const Ref<Array> paymentExtraDatas;
    // Tells that the player has seen all that follows a purchase. That can take no time: who hears of the purchase
    // late asks isOver first.
    const Ref<Signal<>> postPurchase = make<Signal<>>();
    bool isOver = false;
    void end()
    {
        isOver = true;
        postPurchase->dispatch();
    }
    // Duration in milliseconds.
    const int duration;
    // Of a purchase that an earlier run has left: the balance that the player logged in with may have its coins.
    bool mayBeCreditedAlready = false;

private:
    const CallTimes _call = CallTimes::current();
};
