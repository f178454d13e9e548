#pragma once

#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"

class ISlotReelsManager;

// During a contest, replaces the main game's reel strips with copies. These have no symbols of bonus features, but on
// one reel the booster symbol, with which the player wins a prize for the contest.
class DefaultContestSlotRoomHelper : public Object, public virtual IContestSlotRoomHelper {
    CLASS()
public:
    explicit DefaultContestSlotRoomHelper(Ref<ContestReelStripeReplaceConfiguration> configuration)
        : configuration(configuration)
    {
    }

    void init(bool shouldDrawContestReels) override;
    void restoreUiReels() override;
    void destroy() override;

protected:
    virtual void createContestReelStripes();
    virtual Ref<ReelStripeCollection> getOriginalMainGameStripes();
    virtual void replaceSymbols(Ref<ReelStripeCollection> contestReelStripes);
    virtual void putMatchBoosterAndAvoidStacked(Ref<SymbolList> strip, int reelNumber, int lineNumber);
    // Replaces the symbol with a random one that the reel already has on its original strip.
    virtual void replaceSymbol(Ref<SymbolList> strip, int reelNumber, int lineNumber);
    virtual void listenForReelStoppingBoosterSounds();

    // Replaces a set of strips in the room with the contest's copy, until restoreUiReels() is called.
    void replaceSet(Text name, Ref<ReelStripeCollection> original);
    // Returns the strips to show during the contest, taken from the room's current sets.
    virtual Ref<ReelStripeCollection> stripesToShow();
    void showStripes();

    const Ref<ContestReelStripeReplaceConfiguration> configuration;

private:
    void onReelStopping(int reelNumber);

    Ref<ISlotReelsManager> _reelsManager;
    Ref<Map<Text, Ref<ReelStripeCollection>>> _originals = make<Map<Text, Ref<ReelStripeCollection>>>();
    // The symbols on each reel of the set that is being replaced, without duplicates.
    std::vector<Ref<SymbolList>> _originalSymbols;
};
