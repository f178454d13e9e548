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

class ReelSpinningStatus : public Enum {
    CLASS()
public:
    static Constant<ReelSpinningStatus> Init, ReadyToSpin, Stopped, SpinStarted, Spinning, StopRequested, Stopping;
};

// One column of a slot machine. Speeds are pixels a frame, durations seconds.
class IReelView : public virtual Destroyable {
    INTERFACE()
    virtual void init(int reelNumber, int lineCount, Ref<ISymbolBitmapRepository> repository,
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) = 0;
    virtual void setSpinProperties(Ref<SpinProperties> spinProperties) = 0;
    virtual void changeStrip(Ref<SymbolList> strip) = 0;

    // ---- Without a spin ----
    // From that line of the strip on; -1 is any.
    virtual void drawSymbolsForFirstTime(int lineNumber = -1) = 0;
    virtual void setResult(Ref<ResultStrip> resultStrip) = 0;

    // ---- A spin ----
    virtual void prepareToSpin() = 0;
    // Only when prepared. The symbols are put on top first, and the topmost stands for that line of the strip.
    virtual void startSpin(Ref<SymbolList> padSymbols, int lineNumber) = 0;
    virtual void changeMaxSpinSpeed(double targetSpeed, double durationSeconds = 0,
        Ref<EasingMethod> easeMethod = nullptr, Ref<List<double>> easeParams = nullptr) = 0;
    virtual void stopWithResult(Ref<ResultStrip> resultStrip) = 0;
    // For one that sits this spin out.
    virtual void markAsStopped() = 0;

    // ---- The steps of a stop, in their order ----
    // Never on a reel of one line.
    virtual Ref<Signal<Ref<IReelView>>> resultBecameVisible() = 0;
    virtual Ref<Signal<Ref<IReelView>>> stopping() = 0;
    // Null when the machine has no bounce.
    virtual Ref<Signal<Ref<IReelView>>> bounceStopStarted() = 0;
    virtual Ref<Signal<Ref<IReelView>>> stopped() = 0;

    virtual Ref<ReelSpinningStatus> status() = 0;
    virtual Ref<Signal<Ref<IReelView>>> statusChanged() = 0;

    virtual Ref<DisplayObject> component() = 0;
    virtual int reelNumber() = 0;
    virtual int baseLineNumber() = 0;
    virtual Ref<IReelStrip> reelStrip() = 0;
    // Null where none stands.
    virtual Ref<ReelSymbol> getReelSymbol(int line) = 0;
    // Above the window.
    virtual Ref<ReelSymbol> topSymbol() = 0;

    virtual void addReelSymbolDecorator(Ref<IReelSymbolDecorator> decorator) = 0;
    virtual void removeReelSymbolDecorator(Text id) = 0;
};
