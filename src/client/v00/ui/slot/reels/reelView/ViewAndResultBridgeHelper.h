#pragma once

#include "v00/ui/slot/reels/ReelStrip.h"

class IReelView;
class ISymbolBitmapRepository;
class ISymbolResult;
class ReelStripeCollection;
class SlotReelViewLayoutDefinition;

// Chooses the symbols that a stopping reel shows between its current symbols and the result.
class IViewAndResultBridgeHelper : public Interface {
    INTERFACE()
    // Returns for each reel the symbols that it still has to show until it stops at the result.
    virtual Ref<List<Ref<ResultStrip>>> createViewAndResultBridge(Ref<List<Ref<IReelView>>> reels) = 0;
};

// Completes symbols that cover several cells and would otherwise be cut off, and shows equally many symbols on all
// reels so that they stop together.
class DefaultViewAndResultBridgeHelper : public Object, public virtual IViewAndResultBridgeHelper {
    CLASS()
public:
    DefaultViewAndResultBridgeHelper(Ref<ISymbolResult> spinResult, Ref<ISymbolBitmapRepository> repository,
        Ref<SlotReelViewLayoutDefinition> definition, Ref<ReelStripeCollection> strips);

    Ref<List<Ref<ResultStrip>>> createViewAndResultBridge(Ref<List<Ref<IReelView>>> reels) override;

protected:
    static constexpr int FILL_FROM_ABOVE = 0;
    static constexpr int FILL_FROM_BELOW = 1;

    // Returns for each reel the symbols on which it stops, from top to bottom: one symbol above the result, the result,
    // and the missing cells of a symbol that the result cuts off at the bottom.
    virtual Ref<List<Ref<SymbolList>>> createResultPart();
    virtual void addRandomSymbolAbove(Ref<SymbolList> column, int reelNumber);
    virtual Ref<SymbolId> computeSymbolForOneLineAboveResult(Ref<SymbolList> column, int reelNumber);
    virtual void padResultFromBelow(Ref<SymbolList> column, int reelNumber);
    // Returns a symbol from the reel's strip that can be next to any other symbol.
    virtual Ref<SymbolId> modestSymbol(int reelNumber);

    Ref<ISymbolResult> _spinResult;
    Ref<ISymbolBitmapRepository> _repository;
    Ref<SlotReelViewLayoutDefinition> _definition;
    Ref<ReelStripeCollection> _strips;
    Ref<List<Ref<IReelView>>> _reels;

private:
    // Returns whether a wide symbol has just appeared that also covers reels which don't stop yet. It must be out of
    // sight before these reels slow down, or it would be cut.
    bool sharesSymbolWithOthers() const;
    // Adds symbols to the columns until each is as long as the longest one, plus `more`.
    void evenOut(const Ref<List<Ref<SymbolList>>>& parts, int side, int more = 0);
};
