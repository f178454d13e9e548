#pragma once

#include "platform/display/Container.h"
#include "v00/ui/slot/reels/reelView/IReelView.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

class SymbolBitmapRepository;

// What all machines made of single reels have in common, be a reel a column or one cell: the strips, the symbols in
// the window, and telling who has stopped.
class SlotReelViewBase : public Container, public virtual ISlotReelView, public virtual ClassicSpinReelView {
    CLASS()
public:
    PROPERTY void setSpinProperties(Ref<SpinProperties> spinProperties) override;
    void changeStrips(Ref<ReelStripeCollection> strips) override;
    // Null before the first strips.
    PROPERTY Text currentReelStripeName() override;
    void prepareForFreeSpins() override {}

    void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0, Ref<EasingMethod> easeMethod = nullptr,
        Ref<List<double>> easeParams = nullptr) override;
    void beforeStoppingReels(Ref<SpinResult>) override {}
    virtual bool areAllReelsStopped();
    // All stand still where they are, and nobody is told.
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

    // Makes the next of `reels`, with so many lines from that one on. It is not shown yet.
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
