#pragma once

#include "v00/ui/slot/matches/IContestSlotRoomHelper.h"
#include "v00/ui/slot/reels/ReelStripeCollection.h"

class ISlotReelsManager;

// Gives the main game copies of its strips without the symbols of bonus features, and with the booster on one reel.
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
    // With one that the reel has anyway.
    virtual void replaceSymbol(Ref<SymbolList> strip, int reelNumber, int lineNumber);
    virtual void listenForReelStoppingBoosterSounds();

    // The room has the contest's copy under that name until it is restored.
    void replaceSet(Text name, Ref<ReelStripeCollection> original);
    // Of the sets that the room has now.
    virtual Ref<ReelStripeCollection> stripesToShow();
    void showStripes();

    const Ref<ContestReelStripeReplaceConfiguration> configuration;

private:
    void onReelStopping(int reelNumber);

    Ref<ISlotReelsManager> _reelsManager;
    bool _shouldDrawContestReels = false;
    Ref<Map<Text, Ref<ReelStripeCollection>>> _originals = make<Map<Text, Ref<ReelStripeCollection>>>();
    // For each reel of the set that is being replaced, each symbol once.
    std::vector<Ref<SymbolList>> _originalSymbols;
};
