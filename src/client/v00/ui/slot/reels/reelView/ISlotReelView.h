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

// Displays all reels of a machine. After a request to stop, it dispatches a signal for each reel that stops, and
// another when all have stopped.
class ISlotReelView : public virtual Destroyable {
    INTERFACE()
    virtual void init(
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) = 0;
    // Hides the parts of symbols that are outside the frame. Called when the reels have been added to it.
    virtual void handleMask() = 0;
    virtual void setSpinProperties(Ref<SpinProperties> spinProperties) = 0;
    virtual void changeStrips(Ref<ReelStripeCollection> strips) = 0;
    virtual Text currentReelStripeName() = 0;
    virtual void prepareForFreeSpins() = 0;

    // ---- Showing symbols without a spin ----
    // Draws the symbols of the strips, beginning at this line. -1 selects a random line.
    virtual void drawSymbolsForFirstTime(int lineNumber = -1) = 0;
    virtual void setResult(Ref<SpinResult> spinResult) = 0;

    // ---- A spin ----
    virtual void startSpinAnimation() = 0;
    // Changes the speed of the spinning reels, which is in pixels per frame.
    virtual void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0,
        Ref<EasingMethod> easeMethod = nullptr, Ref<List<double>> easeParams = nullptr) = 0;
    // Tells the view the result before the reels stop. Called only for views that aren't a ClassicSpinReelView.
    virtual void beforeStoppingReels(Ref<SpinResult> spinResult) = 0;
    // Stops the reels. It can be called again with shorter delays.
    virtual void stopReels(Ref<StopReelsContext> context) = 0;

    // Dispatched when a reel begins to stop, when it begins to bounce, and when it has stopped, each with the number of
    // the reel.
    virtual Ref<Signal<int>> reelStopping() = 0;
    virtual Ref<Signal<int>> bounceStopStarted() = 0;
    virtual Ref<Signal<int>> reelStopped() = 0;
    virtual Ref<Signal<>> allReelsStopped() = 0;
    virtual Ref<Signal<>> stripChanged() = 0;

    // ---- The visible symbols ----
    // All visible symbols, reel by reel, from top to bottom.
    virtual Ref<List<Ref<ReelSymbol>>> getReelSymbols() = 0;
    virtual Ref<ReelSymbol> getReelSymbol(int reelNumber, int lineInReel) = 0;
    virtual void hideSymbol(int reelNumber, int lineInReel) = 0;
    virtual void restoreAllSymbolsVisibility() = 0;
    virtual void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) = 0;
    virtual void removeReelSymbolDecorator(Text id) = 0;

    virtual Ref<DisplayObject> component() = 0;
    // A layer whose content, like the symbols, is visible only inside the area of the reels.
    virtual Ref<Container> maskedLayer() = 0;
};

// Marks views whose reels are stopped one after another, each after a delay.
class ClassicSpinReelView : public Interface {
    INTERFACE()
};
