#pragma once

#include "services/shop/IMobilePaymentsService.h"

class PaymentsService : public Object {
    CLASS()
public:
    // Null until the game controller has chosen one, and in production where there is no store, or it is switched off.
    static inline Ref<IMobilePaymentsService> instance;

    // Tells that a purchase has failed. The attempt may be null.
    static void fail(Ref<PaymentAttempt> attempt, Text code);
    // As the server wants a receipt.
    static Text scramble(Text receipt);
    // What stands before it.
    static Text receiptPrefix();
};
