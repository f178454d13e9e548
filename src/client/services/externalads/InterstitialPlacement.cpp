/*
 * Finds a placement by comparing the name with the constants listed here, so a new constant must
 * be added to this list too.
 */
#include "services/externalads/InterstitialPlacement.h"

Ref<InterstitialPlacement> InterstitialPlacement::fromString(Text name)
{
    for (auto& placement : {DefaultInterstitial, LoginToAppInterstitial, LoginToRoomInterstitial,
             CollectPeriodicBonusInterstitial, BackToLobbyInterstitial})
        if (placement->name() == name)
            return placement;
    throw Error("Unknown SupersonicPlacement " + name);
}
