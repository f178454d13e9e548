#pragma once

#include "platform/display/Container.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

class SymbolBitmapRepository;

// The common base for machines made of single reels, whether a reel is a column or a cell of a grid. It manages the
// strips and the visible symbols, and reports which reels have stopped.
class SlotReelViewBase : public Container, public virtual ISlotReelView, public virtual ClassicSpinReelView {
    CLASS()
public:
    PROPERTY void setSpinProperties(Ref<SpinProperties> spinProperties) override;
    void changeStrips(Ref<ReelStripeCollection> strips) override;
    // The name of the set of strips on the reels. Null until changeStrips() is called for the first time.
    PROPERTY Text currentReelStripeName() override;
    void prepareForFreeSpins() override {}

    void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0, Ref<EasingMethod> easeMethod = nullptr,
        Ref<List<double>> easeParams = nullptr) override;
    void beforeStoppingReels(Ref<SpinResult>) override {}
    virtual bool areAllReelsStopped();
    // Stops all reels at their current positions, without dispatching the signals of a stop.
    virtual void abandonSpin();

    PROPERTY Ref<Signal<int>> reelStopping() override { return _reelStopping; }
    PROPERTY Ref<Signal<int>> reelStopped() override { return _reelStopped; }
    PROPERTY Ref<Signal<>> allReelsStopped() override { return _allReelsStopped; }
    PROPERTY Ref<Signal<>> stripChanged() override { return _stripChanged; }

    Ref<List<Ref<ReelSymbol>>> getReelSymbols() override;
    void hideSymbol(int reelNumber, int lineInReel) override;
    void restoreAllSymbolsVisibility() override;
    void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) override;
    void removeReelSymbolDecorator(Text id) override;

    PROPERTY Ref<DisplayObject> component() override { return this; }

    void destroy() override;

protected:
    virtual Ref<IReelView> createReelView(int reelNumber);
    virtual void onReelStopping(Ref<IReelView> reelView);
    virtual void onReelStopped(Ref<IReelView> reelView);

    // Creates a reel for `lineCount` lines, beginning at `firstLine`, and appends it to `reels`. It isn't displayed
    // yet.
    Ref<IReelView> addReel(
        int reelNumber, int firstLine, int lineCount, Ref<SpinProperties> spinProperties, bool filtersAllowed);

    Ref<SlotReelViewLayoutDefinition> definition;
    Ref<SymbolBitmapRepository> repository;
    Ref<List<Ref<IReelView>>> reels = make<List<Ref<IReelView>>>();
    Ref<Container> reelsContainer = make<Container>();
    Ref<ReelStripeCollection> reelStripeCollection;

    Ref<Signal<int>> _reelStopping = make<Signal<int>>();
    Ref<Signal<int>> _reelStopped = make<Signal<int>>();
    Ref<Signal<>> _allReelsStopped = make<Signal<>>();
    Ref<Signal<>> _stripChanged = make<Signal<>>();
};
