#pragma once

#include "common/gui/Destroyable.h"
#include "v00/ui/slot/reels/ReelStrip.h"

class DisplayObject;
class EasingMethod;
class IReelSymbolDecorator;
class ISymbolBitmapRepository;
class ReelSymbol;
class SlotReelViewLayoutDefinition;
class SpinProperties;

// What a reel is doing. A spin begins with `SpinStarted` and ends with `Stopped`.
class ReelSpinningStatus : public Enum {
    CLASS()
public:
    static Constant<ReelSpinningStatus> Init, ReadyToSpin, Stopped, SpinStarted, Spinning, StopRequested, Stopping;
};

// One reel of a slot machine. Speeds are in pixels per frame, durations in seconds.
class IReelView : public virtual Destroyable {
    INTERFACE()
    virtual void init(int reelNumber, int lineCount, Ref<ISymbolBitmapRepository> repository,
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) = 0;
    virtual void setSpinProperties(Ref<SpinProperties> spinProperties) = 0;
    virtual void changeStrip(Ref<SymbolList> strip) = 0;

    // ---- Showing symbols without a spin ----
    // Draws the symbols of the strip, beginning at this line. -1 selects a random line.
    virtual void drawSymbolsForFirstTime(int lineNumber = -1) = 0;
    virtual void setResult(Ref<ResultStrip> resultStrip) = 0;

    // ---- A spin ----
    virtual void prepareToSpin() = 0;
    // Starts the reel if prepareToSpin() was called before. First, adds `padSymbols` at the top. The topmost of them
    // represents the line `lineNumber` of the strip.
    virtual void startSpin(Ref<SymbolList> padSymbols, int lineNumber) = 0;
    virtual void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0,
        Ref<EasingMethod> easeMethod = nullptr, Ref<List<double>> easeParams = nullptr) = 0;
    virtual void stopWithResult(Ref<ResultStrip> resultStrip) = 0;
    // Marks a reel as stopped that doesn't take part in this spin.
    virtual void markAsStopped() = 0;

    // ---- Signals for the steps of a stop, in this order ----
    // Dispatched when the result has become visible, but not if the reel has only one line.
    virtual Ref<Signal<Ref<IReelView>>> resultBecameVisible() = 0;
    virtual Ref<Signal<Ref<IReelView>>> stopping() = 0;
    // Dispatched when the reel begins to bounce. Null if the machine has no bounce animation.
    virtual Ref<Signal<Ref<IReelView>>> bounceStopStarted() = 0;
    virtual Ref<Signal<Ref<IReelView>>> stopped() = 0;

    virtual Ref<ReelSpinningStatus> status() = 0;
    virtual Ref<Signal<Ref<IReelView>>> statusChanged() = 0;

    virtual Ref<DisplayObject> component() = 0;
    virtual int reelNumber() = 0;
    virtual int baseLineNumber() = 0;
    virtual Ref<IReelStrip> reelStrip() = 0;
    // Returns the symbol at this line of the reel, or null if there is none.
    virtual Ref<ReelSymbol> getReelSymbol(int line) = 0;
    // The highest symbol, which is above the visible area.
    virtual Ref<ReelSymbol> topSymbol() = 0;

    virtual void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) = 0;
    virtual void removeReelSymbolDecorator(Text id) = 0;
};
