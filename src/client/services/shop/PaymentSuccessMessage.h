#pragma once

#include "data/minigame/MiniGameData.h"

class MobilePurchaseResponse;

// A purchase that the server has confirmed, with everything that the player gets for it.
class PaymentSuccessMessage : public Object {
    CLASS()
public:
    PaymentSuccessMessage(double productOfferId, double paymentId, double vipScore, double newUserBalance,
        Ref<List<Ref<MiniGameData>>> miniGameDatas, Ref<Array> paymentExtraDatas, int duration);
    // Creates the message from the server's response. startTime is when the purchase began, in milliseconds since the
    // application has started.
    static Ref<PaymentSuccessMessage> of(double productOfferId, Ref<MobilePurchaseResponse> response, int startTime);

    // The times of the server call that has confirmed the purchase.
    UNLISTED CallTimes callTimes() const { return _call; }

    const double productOfferId, paymentId, vipScore, newUserBalance;
    // The mini-games and other rewards of the purchase, without any EmptyMiniGameData.
    const Ref<List<Ref<MiniGameData>>> miniGameDatas;
    const Ref<Array> paymentExtraDatas;
    // Dispatched when the player has seen everything that follows the purchase. This can happen at once, so a late
    // listener must check isOver first.
    const Ref<Signal<>> postPurchase = make<Signal<>>();
    bool isOver = false;
    void end()
    {
        isOver = true;
        postPurchase->dispatch();
    }
    // How long the purchase took, in milliseconds.
    const int duration;
    // Whether this was a pending purchase. The player's balance may then already include its coins.
    bool mayBeCreditedAlready = false;

private:
    const CallTimes _call = CallTimes::current();
};
