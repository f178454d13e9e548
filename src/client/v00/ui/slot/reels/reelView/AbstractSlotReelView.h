/*
 * Supplies a default for each function, so that a script overrides just those whose effect it
 * needs. Actions ignore their arguments, and getters return null or an empty text.
 */
#pragma once

#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

// The base class for reels that are written in scripts. Its functions do nothing.
class AbstractSlotReelView : public Object, public virtual ISlotReelView {
    CLASS(scriptable)
public:
    void init(Ref<SlotReelViewLayoutDefinition>, Ref<SpinProperties>, bool) override {}
    void handleMask() override {}
    PROPERTY void setSpinProperties(Ref<SpinProperties>) override {}
    void changeStrips(Ref<ReelStripeCollection>) override {}
    PROPERTY Text currentReelStripeName() override { return ""; }
    void prepareForFreeSpins() override {}

    void drawSymbolsForFirstTime(int = -1) override {}
    void setResult(Ref<SpinResult>) override {}

    // None of these functions reports progress. A subclass that spins must also dispatch the
    // signals below itself.
    void startSpinAnimation() override {}
    void changeMaxSpinSpeed(double, double = 0, Ref<EasingMethod> = nullptr, Ref<List<double>> = nullptr) override {}
    void beforeStoppingReels(Ref<SpinResult>) override {}
    void stopReels(Ref<StopReelsContext>) override {}

    // Null means that there is no signal to listen to. A subclass should create each signal once
    // and return the same object every time, or listeners that were added earlier are lost.
    PROPERTY Ref<Signal<int>> reelStopping() override { return nullptr; }
    PROPERTY Ref<Signal<int>> bounceStopStarted() override { return nullptr; }
    PROPERTY Ref<Signal<int>> reelStopped() override { return nullptr; }
    PROPERTY Ref<Signal<>> allReelsStopped() override { return nullptr; }
    PROPERTY Ref<Signal<>> stripChanged() override { return nullptr; }

    // This is null and not an empty list, so code that iterates over the symbols needs an
    // override.
    Ref<List<Ref<ReelSymbol>>> getReelSymbols() override { return nullptr; }
    Ref<ReelSymbol> getReelSymbol(int, int) override { return nullptr; }
    void hideSymbol(int, int) override {}
    void restoreAllSymbolsVisibility() override {}
    void addReelSymbolDecorator(Ref<IReelSymbolDecorator>) override {}
    void removeReelSymbolDecorator(Text) override {}

    PROPERTY Ref<DisplayObject> component() override { return nullptr; }
    PROPERTY Ref<Container> maskedLayer() override { return nullptr; }

    void destroy() override {}
};
