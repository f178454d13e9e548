#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class PaymentType;
class RaraClip;
class RaraPak;

// A benefit that an offer or a bonus promises beside its coins. It is only shown: what is granted comes as a
// MiniGameData. The kinds are in ProductOfferMiniGames.h.
class MiniGame : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    RECEIVED double id = 0;
    RECEIVED Text productOfferPakUrl;
    RECEIVED Text miniGameType;
    RECEIVED Text programName;
    RECEIVED Text pakUrl;

    // A new clip "ProductOfferMiniGame" of that package, decorated.
    virtual Ref<RaraClip> createProductOfferRaraClip(Ref<RaraPak> pak, Ref<PaymentType> paymentType);
    // Shows it in that clip.
    virtual void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType);
};
