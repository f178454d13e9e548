#pragma once

#include "runtime/Runtime.h"

// The names by which the advert network knows where an advert fills the screen.
class InterstitialPlacement : public Enum {
    CLASS()
public:
    static Constant<InterstitialPlacement> DefaultInterstitial, LoginToAppInterstitial, LoginToRoomInterstitial,
        CollectPeriodicBonusInterstitial, BackToLobbyInterstitial;
    // An unknown name is an error.
    static Ref<InterstitialPlacement> fromString(Text name);
};
