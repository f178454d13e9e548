#pragma once

#include "v00/ui/slot/reels/ReelStrip.h"

class ISymbolBitmapRepository;
class ReelStripeCollection;
class ReelsGroup;

// Joins what the reels of a group show to their strips, when they start.
class ISpinStartViewAndStripBridgeHelper : public Interface {
    INTERFACE()
    virtual void init() = 0;
    // What each reel of the group puts above its top symbol.
    virtual Ref<List<Ref<SymbolList>>> fillers() = 0;
    // The line of the strips that the topmost of them stands for.
    virtual int topSymbolNewLineNumber() = 0;
};

// Completes tall symbols, adds a plain one, and enters the strips where a symbol ends.
class DefaultSpinStartViewAndStripBridgeHelper : public Object, public virtual ISpinStartViewAndStripBridgeHelper {
    CLASS()
public:
    DefaultSpinStartViewAndStripBridgeHelper(
        Ref<ReelsGroup> group, Ref<ReelStripeCollection> strips, Ref<ISymbolBitmapRepository> repository);

    void init() override;
    PROPERTY Ref<List<Ref<SymbolList>>> fillers() override { return _fillers; }
    PROPERTY int topSymbolNewLineNumber() override { return _topSymbolNewLineNumber; }

protected:
    // A filler that comes to stand above that symbol.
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
