#pragma once

#include "runtime/Runtime.h"

// The places in the game where an advert can fill the screen. The advert network knows them by these names.
class InterstitialPlacement : public Enum {
    CLASS()
public:
    static Constant<InterstitialPlacement> DefaultInterstitial, LoginToAppInterstitial, LoginToRoomInterstitial,
        CollectPeriodicBonusInterstitial, BackToLobbyInterstitial;
    // Returns the placement with this name. Throws an error if there is none.
    static Ref<InterstitialPlacement> fromString(Text name);
};
