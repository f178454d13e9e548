#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class PaymentType;
class RaraClip;
class RaraPak;

// A mini-game or another extra that comes with an offer or a bonus. This class only describes it for the player. When
// the player receives it, the server sends a MiniGameData. ProductOfferMiniGames.h contains the derived classes.
class MiniGame : public BaseOrvixRPCObject {
    CLASS(scriptable)
public:
    RECEIVED double id = 0;
    RECEIVED Text productOfferPakUrl;
    RECEIVED Text miniGameType;
    RECEIVED Text programName;
    RECEIVED Text pakUrl;

    // Creates the clip "ProductOfferMiniGame" from the package and shows this extra in it.
    virtual Ref<RaraClip> createProductOfferRaraClip(Ref<RaraPak> pak, Ref<PaymentType> paymentType);
    // Shows the values of this extra in the clip.
    virtual void decorate(Ref<RaraClip> clip, Ref<PaymentType> paymentType);
};
