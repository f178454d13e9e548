#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class PaymentType;
class RaraClip;

// A benefit that an offer or a bonus promises beside its coins.
// Not built yet: its kinds, and the art that shows them.
class MiniGame : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    RECEIVED double id = 0;
    RECEIVED Text productOfferPakUrl;
    RECEIVED Text miniGameType;
    RECEIVED Text programName;
    RECEIVED Text pakUrl;

    // Shows it in that clip.
    virtual void decorate(Ref<RaraClip> /*clip*/, Ref<PaymentType> /*paymentType*/) {}
};
