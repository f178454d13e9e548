#pragma once

#include "runtime/Runtime.h"

// Sells through a store, and tells of it on the payment signals of GameSignals.
class IPaymentsService : public Interface {
    INTERFACE()
};

class PaymentsService : public Object {
    CLASS()
public:
    // Null until the game controller has chosen one.
    static inline Ref<IPaymentsService> instance;
};
