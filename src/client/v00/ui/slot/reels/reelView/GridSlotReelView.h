#pragma once

#include "v00/ui/slot/reels/reelView/SlotReelViewBase.h"

class SymbolLocation;

// A grid in which every cell is a reel with a single line. All cells start together, and the machine stops each one
// separately.
class GridSlotReelView : public SlotReelViewBase {
    CLASS(scriptable)
public:
    void init(
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) override;
    void handleMask() override;

    // Draws each cell from a random line of its strip. `lineNumber` is ignored.
    void drawSymbolsForFirstTime(int lineNumber = -1) override;
    void setResult(Ref<SpinResult> spinResult) override;

    void startSpinAnimation() override;
    // Stops one cell. Does nothing if it has stopped already.
    virtual void stopGridSymbol(int reelNumber, int lineNumber, Ref<SpinResult> spinResult);
    PROPERTY virtual Ref<Signal<Ref<SymbolLocation>>> reelLocationStopping() { return _reelLocationStopping; }
    PROPERTY Ref<Signal<int>> bounceStopStarted() override { return nullptr; }

    virtual Ref<IReelView> getReelAt(int reelNumber, int lineNumber);
    Ref<ReelSymbol> getReelSymbol(int reelNumber, int lineInReel) override;

    // These two functions always throw an error, because a grid doesn't support them.
    void stopReels(Ref<StopReelsContext> context) override;
    PROPERTY Ref<Container> maskedLayer() override;

protected:
    virtual void positionReelsOnContainer();
    // Returns whether a cell takes part in the spin. `reelIndex` counts the cells, reel by reel.
    virtual bool shouldSpinReel(int reelIndex);
    void onReelStopping(Ref<IReelView> reelView) override;

private:
    void prepareReelsToSpin();
    Ref<class ResultStrip> resultStripFor(int reelNumber, int lineNumber, const Ref<SpinResult>& spinResult);

    Ref<Map<Ref<IReelView>, Ref<SymbolLocation>>> reelLocations = make<Map<Ref<IReelView>, Ref<SymbolLocation>>>();
    Ref<Signal<Ref<SymbolLocation>>> _reelLocationStopping = make<Signal<Ref<SymbolLocation>>>();
};
