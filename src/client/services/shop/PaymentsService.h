#pragma once

#include "services/shop/IMobilePaymentsService.h"

// Gives access to the store of the current platform.
class PaymentsService : public Object {
    CLASS()
public:
    // The service for the store that the game controller has chosen. In production it stays null if there is no store,
    // or if payments are switched off.
    static inline Ref<IMobilePaymentsService> instance;

    // Continues with everything that the player has paid for, or watched a video for, but that wasn't credited before
    // the application was closed or restarted. Called after each login.
    static void resume();
    // Notifies all listeners that a purchase has failed. The attempt may be null.
    static void fail(Ref<PaymentAttempt> attempt, Text code);
    // Returns the receipt in the form that the server expects.
    static Text scramble(Text receipt);
    // Returns the text that is put before each receipt.
    static Text receiptPrefix();
};
