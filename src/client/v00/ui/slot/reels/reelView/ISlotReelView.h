#pragma once

#include "common/gui/Destroyable.h"

class Container;
class DisplayObject;
class EasingMethod;
class IReelSymbolDecorator;
class ReelStripeCollection;
class ReelSymbol;
class SlotReelViewLayoutDefinition;
class SpinProperties;
class SpinResult;
class StopReelsContext;

// All reels of a machine. After a stop request it tells of each reel stopping, and once that all have stopped.
class ISlotReelView : public virtual Destroyable {
    INTERFACE()
    virtual void init(
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) = 0;
    // Once it stands in its frame.
    virtual void handleMask() = 0;
    virtual void setSpinProperties(Ref<SpinProperties> spinProperties) = 0;
    virtual void changeStrips(Ref<ReelStripeCollection> strips) = 0;
    virtual Text currentReelStripeName() = 0;
    virtual void prepareForFreeSpins() = 0;

    // ---- Without a spin ----
    // From that line of the strips on; -1 is any.
    virtual void drawSymbolsForFirstTime(int lineNumber = -1) = 0;
    virtual void setResult(Ref<SpinResult> spinResult) = 0;

    // ---- A spin ----
    virtual void startSpinAnimation() = 0;
    // In pixels a frame, and seconds.
    virtual void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0,
        Ref<EasingMethod> easeMethod = nullptr, Ref<List<double>> easeParams = nullptr) = 0;
    // Only told to those that are no ClassicSpinReelView.
    virtual void beforeStoppingReels(Ref<SpinResult> spinResult) = 0;
    // May come again, with shorter delays.
    virtual void stopReels(Ref<StopReelsContext> context) = 0;

    // With the number of the reel.
    virtual Ref<Signal<int>> reelStopping() = 0;
    virtual Ref<Signal<int>> bounceStopStarted() = 0;
    virtual Ref<Signal<int>> reelStopped() = 0;
    virtual Ref<Signal<>> allReelsStopped() = 0;
    virtual Ref<Signal<>> stripChanged() = 0;

    // ---- The symbols in the window ----
    // Reel by reel, each from the top.
    virtual Ref<List<Ref<ReelSymbol>>> getReelSymbols() = 0;
    virtual Ref<ReelSymbol> getReelSymbol(int reelNumber, int lineInReel) = 0;
    virtual void hideSymbol(int reelNumber, int lineInReel) = 0;
    virtual void restoreAllSymbolsVisibility() = 0;
    virtual void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) = 0;
    virtual void removeReelSymbolDecorator(Text id) = 0;

    virtual Ref<DisplayObject> component() = 0;
    // What is added here is cut off with the reels.
    virtual Ref<Container> maskedLayer() = 0;
};

// Marks reels that are stopped one after another, by delays.
class ClassicSpinReelView : public Interface {
    INTERFACE()
};
