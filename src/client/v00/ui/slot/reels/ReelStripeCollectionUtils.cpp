/*
 * Builds collections whose strips come from different named sets of the current room. An order
 * text decides, letter by letter, which set supplies each reel; it comes from the caller, the
 * room's state or a random draw. The strip keeps its reel number, so reel 2 of the result is reel
 * 2 of the chosen set. One of the functions also puts the strips on the visible reels.
 */
#include "v00/ui/slot/reels/ReelStripeCollectionUtils.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SwappableData.h"
#include "data/slot/SymbolId.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"
#include "v00/ui/slot/reels/SwappableReelStripesManager.h"
#include "v00/ui/slot/reels/reelView/SlotReelView.h"

using Strips = List<Ref<SymbolList>>;

static Ref<ReelStripeCollection> setNamed(const Text& name)
{
    auto set = SlotRoomManager::instance->getReelStripes(name);
    if (!set)
        throw Error("The room has no strips named " + name);
    return set;
}

// Returns null if the room's state has no order.
static Text orderOfRoomState()
{
    auto roomState = SlotMachinePm::instance->roomState();
    auto data = roomState ? roomState->roomStateSwappableReelsData : nullptr;
    return data ? data->reelsOrder : nullptr;
}

Ref<ReelStripeCollection> ReelStripeCollectionUtils::generatedMixedReelStripe(Text setAName, Text setBName)
{
    // Set A decides the number of reels, so set B needs a strip for each of them too. With 3
    // reels, the order may become "BAB".
    Text order = "";
    for (int reel = setNamed(setAName)->getReelCount(); reel > 0; --reel)
        order += CollectionUtils::randomIndex(2) == 0 ? "A" : "B";
    // Keeps the strips but replaces the name. It lacks the underscore of the usual prefix, so
    // isSwappableReelsName() doesn't match it by prefix.
    return make<ReelStripeCollection>(
        generatedMixedReelByGivenOrder(setAName, setBName, order)->strips, "SwappableReels");
}

Ref<ReelStripeCollection> ReelStripeCollectionUtils::generatedMixedReelByGivenOrder(
    Text setAName, Text setBName, Text order)
{
    auto setA = setNamed(setAName), setB = setNamed(setBName);
    auto strips = make<Strips>();
    // With the order "ABB", strip 0 comes from set A and strips 1 and 2 from set B. An order
    // longer than a chosen set makes getStrip() throw.
    for (int reel = 0; reel < order.length(); ++reel)
        strips->push((order.charAt(reel) == "A" ? setA : setB)->getStrip(reel));
    return make<ReelStripeCollection>(strips, SWAPPABLE_REELS_REEL_STRIPE_COLLECTION_NAME + order);
}

Ref<ReelStripeCollection> ReelStripeCollectionUtils::generatedMixedReelStripeByOrder()
{
    Text setA = SwappableReelStripesManager::REEL_STRIPES_SET_A, setB = SwappableReelStripesManager::REEL_STRIPES_SET_B;
    Text order = orderOfRoomState();
    return order.isNull() ? generatedMixedReelStripe(setA, setB) : generatedMixedReelByGivenOrder(setA, setB, order);
}

Ref<ReelStripeCollection> ReelStripeCollectionUtils::createReelStripeCollectionFromRoomState(Text setName)
{
    Text order = orderOfRoomState();
    // There is no random choice here, unlike in generatedMixedReelStripeByOrder().
    if (order.isNull())
        throw Error("The room's state does not say which strips its swappable reels show");
    auto strips = make<Strips>();
    // With the name "Bonus" and the order "AC", reel 0 uses "BonusSetA" and reel 1 uses
    // "BonusSetC", so letters other than A and B work if the room has such sets.
    for (int reel = 0; reel < order.length(); ++reel)
        strips->push(setNamed(setName + "Set" + order.charAt(reel))->getStrip(reel));

    auto reelsManager = SlotRoomManager::instance->slotReelsManager();
    // Another kind of view keeps its strips, and the collection is still returned. The smaller
    // count is the limit because the order and the reels can differ in length.
    if (auto reels = as<SlotReelView>(reelsManager->getSlotReelView()))
        for (int reel = 0; reel < std::min(strips->size(), reelsManager->getReelCount()); ++reel)
            reels->getReel(reel)->changeStrip(strips[reel]);
    return make<ReelStripeCollection>(strips, SWAPPABLE_REELS_REEL_STRIPE_COLLECTION_NAME + order);
}

bool ReelStripeCollectionUtils::isSwappableReelsName(Text name)
{
    // A hook that returns a value replaces the check of the prefix.
    if (auto replaced =
            notifyAspect<"ReelStripeCollectionUtils.isSwappableReelsName", bool>([&] { return Value(arrayOf(name)); }))
        return *replaced;
    return name.startsWith(SWAPPABLE_REELS_REEL_STRIPE_COLLECTION_NAME);
}
