#pragma once

#include "v00/data/slot/ReelSymbolDefinition.h"

class FireJackpot;
class FireJackpotConfiguration;
class RaraPak;
class ReelStripeCollection;

// Adds the symbols of a fire jackpot to the reels while the room is being built.
class IFireJackpotZedHelper : public Interface {
    INTERFACE()
    virtual void createSymbolsAndAddToRepository(int reelCount) = 0;
    // Inserts the jackpot's symbols into `strips` itself, not into a copy. The higher the ratio, the more symbols are
    // inserted.
    virtual void createNewReelStripeCollection(Ref<ReelStripeCollection> strips, double ratio) = 0;
};

// Adds symbols drawn with the clip in the jackpot's package that fits the size of the room's symbols. Without such a
// clip the strips don't change, but the symbol is registered anyway, because a result may contain it.
class DefaultFireJackpotZedHelper : public Object, public virtual IFireJackpotZedHelper {
    CLASS()
public:
    explicit DefaultFireJackpotZedHelper(Ref<FireJackpot> jackpot);

    void createSymbolsAndAddToRepository(int reelCount) override;
    void createNewReelStripeCollection(Ref<ReelStripeCollection> strips, double ratio) override;

    // The maximum number of attempts to add symbols to a strip.
    static constexpr int SAFETY_COUNT = 128;
    // Jackpot symbols are inserted in stacks. The length of each stack is chosen from this list at random.
    static constexpr int STACKED_SYMBOL_LENGTHS[] = {1, 2, 2, 3, 3, 3, 4};

protected:
    virtual bool hasStackedSymbols();

    Text _zedSymbolName;

private:
    using Strip = List<Ref<SymbolId>>;

    Ref<SymbolId> addSymbolDefinition(Ref<SymbolId> symbol, Text linkage);
    Text findBestLinkage(double symbolRatio);
    void addZedSymbols(Ref<Strip> strip, double share, Ref<SymbolId> symbol);
    // Tries to insert a stack of `length` symbols at a random place of the strip. Returns how many were inserted: all
    // or none.
    static int addSymbol(Ref<Strip> strip, Ref<SymbolId> symbol, int length);
    static bool isLegitIndex(Ref<Strip> strip, int index);

    Text _fqdn;
    Ref<FireJackpotConfiguration> _configuration;
    Ref<RaraPak> _pak;
    Ref<FireJackpot> _jackpot;
    // The jackpot's symbol for each reel, or null if the package has no art for it.
    std::vector<Ref<SymbolId>> _symbolByReel;
};

// Draws a jackpot's symbol in the size of a cell. A symbol that names a progressive reward also shows its amount.
class ReelSymbolDefinitionFireJackpot : public ReelSymbolDefinition {
    CLASS()
public:
    // Creates the definition of a symbol whose clip `fqdn` is in the package `pak`. If the package isn't loaded yet,
    // `pak` is null and the symbol is invisible.
    ReelSymbolDefinitionFireJackpot(Ref<SymbolId> symbolId, Text fqdn, Ref<RaraPak> pak, Ref<FireJackpot> jackpot);

    // Creates the clip from the jackpot's room package. Returns null if the package isn't loaded or has no such clip.
    static Ref<RaraClip> findClip(Ref<FireJackpot> jackpot, Text linkage);

protected:
    Ref<RaraClip> createClipImpl() override;

private:
    void showAmount(Ref<RaraClip> clip, Text rewardName);

    Ref<RaraPak> _pak;
    Ref<FireJackpot> _jackpot;
};
