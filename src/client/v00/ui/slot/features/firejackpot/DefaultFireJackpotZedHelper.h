#pragma once

#include "v00/data/slot/ReelSymbolDefinition.h"

class FireJackpot;
class FireJackpotConfiguration;
class RaraPak;
class ReelStripeCollection;

// Puts the symbols of a fire jackpot on the reels, while the room is built.
class IFireJackpotZedHelper : public Interface {
    INTERFACE()
    virtual void createSymbolsAndAddToRepository(int reelCount) = 0;
    // Changes the strips that it is given.
    virtual void createNewReelStripeCollection(Ref<ReelStripeCollection> strips, double ratio) = 0;
};

// Of the clips that the jackpot's package has for its symbol, it takes the one that fits the room's cells. Without any
// the strips stay as they are; the symbol is known all the same, for a result may bring it.
class DefaultFireJackpotZedHelper : public Object, public virtual IFireJackpotZedHelper {
    CLASS()
public:
    explicit DefaultFireJackpotZedHelper(Ref<FireJackpot> jackpot);

    void createSymbolsAndAddToRepository(int reelCount) override;
    void createNewReelStripeCollection(Ref<ReelStripeCollection> strips, double ratio) override;

    // So many tries a strip gets.
    static constexpr int SAFETY_COUNT = 128;
    // Of these, one is drawn.
    static constexpr int STACKED_SYMBOL_LENGTHS[] = {1, 2, 2, 3, 3, 3, 4};

protected:
    virtual bool hasStackedSymbols();

    Text _zedSymbolName;

private:
    using Strip = List<Ref<SymbolId>>;

    Ref<SymbolId> addSymbolDefinition(Ref<SymbolId> symbol, Text linkage);
    Text findBestLinkage(double symbolRatio);
    void addZedSymbols(Ref<Strip> strip, double share, Ref<SymbolId> symbol);
    // Answers how many went in: all or none.
    static int addSymbol(Ref<Strip> strip, Ref<SymbolId> symbol, int length);
    static bool isLegitIndex(Ref<Strip> strip, int index);

    Text _fqdn;
    Ref<FireJackpotConfiguration> _configuration;
    Ref<RaraPak> _pak;
    Ref<FireJackpot> _jackpot;
    // Null for a reel whose symbol has no art.
    std::vector<Ref<SymbolId>> _symbolByReel;
};

// Draws a jackpot's symbol in the size of a cell; one that names a progressive reward shows its amount.
class ReelSymbolDefinitionFireJackpot : public ReelSymbolDefinition {
    CLASS()
public:
    // The package is null while it is still to come; until then the symbol shows nothing.
    ReelSymbolDefinitionFireJackpot(Ref<SymbolId> symbolId, Text fqdn, Ref<RaraPak> pak, Ref<FireJackpot> jackpot);

    // A new one from the jackpot's room package; null when that is not there, or has no such clip.
    static Ref<RaraClip> findClip(Ref<FireJackpot> jackpot, Text linkage);

protected:
    Ref<RaraClip> createClipImpl() override;

private:
    void showAmount(Ref<RaraClip> clip, Text rewardName);

    Ref<RaraPak> _pak;
    Ref<FireJackpot> _jackpot;
};
