#pragma once

#include "runtime/Enum.h"

// How a player pays: with money, or by watching an advert.
class PaymentType : public Enum {
    CLASS()
public:
    static Constant<PaymentType> Purchase, VideoAd;
    static Ref<PaymentType> from(Text name) { return constantNamed<PaymentType>(name); }
};
