/*
 * Chooses the strips for the main game or the free spins, mostly by having
 * ReelStripeCollectionUtils mix a set A with a set B. A given reelsOrder is passed on to decide
 * the mix; null selects the path without an order.
 */
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"

#include "data/slot/SymbolId.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/ReelStripeCollectionUtils.h"

Ref<ReelStripeCollection> SwappableReelStripesManager::getMainGameRandomStripes(Text reelsOrder)
{
    if (reelsOrder.isNull())
        return getRandomStripesByName(ReelStripeCollection::MainGame);
    return ReelStripeCollectionUtils::generatedMixedReelByGivenOrder(
        REEL_STRIPES_MAIN_GAME_SET_A, "MainGameSetB", reelsOrder);
}

Ref<ReelStripeCollection> SwappableReelStripesManager::getFreeSpinsRandomStripes()
{
    return getRandomStripesByName(ReelStripeCollection::FreeSpins);
}

Ref<ReelStripeCollection> SwappableReelStripesManager::getRandomStripesByName(Text name)
{
    // The suffixes are appended to the name, so one function serves both the main game and the
    // free spins.
    return ReelStripeCollectionUtils::generatedMixedReelStripe(name + REEL_STRIPES_SET_A, name + REEL_STRIPES_SET_B);
}

Ref<ReelStripeCollection> SwappableReelStripesManager_Mechanical::getMainGameRandomStripes(Text reelsOrder)
{
    if (reelsOrder.isNull())
        return ReelStripeCollectionUtils::createReelStripeCollectionFromRoomState();
    // Here the bare suffixes serve as the full set names, with no main game prefix.
    return ReelStripeCollectionUtils::generatedMixedReelByGivenOrder(
        REEL_STRIPES_SET_A, REEL_STRIPES_SET_B, reelsOrder);
}
