#pragma once

#include "v00/ui/slot/reels/ReelStrip.h"

class ISymbolBitmapRepository;
class ReelStripeCollection;
class ReelsGroup;

// Chooses the symbols that starting reels show between their current symbols and the symbols of their strips.
class ISpinStartViewAndStripBridgeHelper : public Interface {
    INTERFACE()
    virtual void init() = 0;
    // Returns for each reel of the group the symbols to add above its top symbol.
    virtual Ref<List<Ref<SymbolList>>> fillers() = 0;
    // The line of the strips that the topmost symbol of fillers() stands for. Above it, the reels continue with their
    // strips.
    virtual int topSymbolNewLineNumber() = 0;
};

// Fills the gap between the symbols on the starting reels and their strips: completes symbols that are cut off, adds a
// symbol that can be next to any other, and continues on the strips where a symbol ends.
class DefaultSpinStartViewAndStripBridgeHelper : public Object, public virtual ISpinStartViewAndStripBridgeHelper {
    CLASS()
public:
    DefaultSpinStartViewAndStripBridgeHelper(
        Ref<ReelsGroup> group, Ref<ReelStripeCollection> strips, Ref<ISymbolBitmapRepository> repository);

    void init() override;
    PROPERTY Ref<List<Ref<SymbolList>>> fillers() override { return _fillers; }
    PROPERTY int topSymbolNewLineNumber() override { return _topSymbolNewLineNumber; }

protected:
    // Chooses a symbol to insert above the symbol `lower`.
    virtual Ref<SymbolId> symbolAbove(Ref<SymbolId> lower, int reelNumber);
    virtual bool areValidNeighbours(Ref<SymbolId> upper, Ref<SymbolId> lower);

    Ref<ReelsGroup> _group;
    Ref<ReelStripeCollection> _strips;
    Ref<ISymbolBitmapRepository> _repository;

private:
    int findTopLine();
    bool fitsBelowStrips(int line);

    Ref<List<Ref<SymbolList>>> _fillers;
    int _topSymbolNewLineNumber = 0;
};
