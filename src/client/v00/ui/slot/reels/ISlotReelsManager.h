#pragma once

#include "common/gui/Destroyable.h"

class Container;
class IReelsFrameView;
class ISlotReelView;
class RaraClip;
class ReelSymbol;
class SlotReelViewLayoutDefinition;
class SpinResult;
class SymbolLocation;
class WinPaintLayer;

// Controls the reels of the open slot room. This is how the rest of the room sees them.
class ISlotReelsManager : public virtual Destroyable {
    INTERFACE()
    // Builds the reels in the machine's main clip.
    virtual void initWithContainer(Ref<RaraClip> mainContainer) = 0;

    // ---- A spin ----
    virtual void startSlotSpin() = 0;
    // Lets the reels stop on the result. Called when the room's state contains it.
    virtual void onSpinResultArrived() = 0;
    virtual bool isSupportingQuickStop() = 0;
    virtual void quickStopReels() = 0;
    // Cancels a spin that the server has refused. The reels immediately show the last result again, and no signal is
    // dispatched.
    virtual void cancelSpin() = 0;
    virtual bool quickStopping() = 0;
    virtual bool isAnticipationFrameActive() = 0;

    // ---- Signals for the steps of a spin, in their usual order ----
    virtual Ref<Signal<>> clearingPreviousWinAnimations() = 0;
    virtual Ref<Signal<>> spinStarted() = 0;
    virtual Ref<Signal<>> slotSpinTaskStarting() = 0;
    // Reports that the reels are about to stop. Dispatched only by machines and scripts.
    virtual Ref<Signal<>> beforeStoppingReels() = 0;
    // Dispatched when a reel begins to stop, with the number of the reel.
    virtual Ref<Signal<int>> reelStopping() = 0;
    virtual Ref<Signal<>> anticipationStarted() = 0;
    virtual Ref<Signal<>> allSlotReelsStopped() = 0;

    // ---- Between spins ----
    virtual void clearPreviousWinAnimations(bool shouldUninstallDimmer = true) = 0;
    // Displays the result at once, without spinning.
    virtual void refreshCurrentSpinResult(Ref<SpinResult> spinResult) = 0;
    virtual void prepareReelViewForFreeSpins() = 0;

    // ---- The grid, in the coordinates of the reels ----
    virtual int getReelCount() = 0;
    virtual int getLineCount() = 0;
    virtual Ref<SlotReelViewLayoutDefinition> definition() = 0;
    virtual Ref<SymbolLocation> getCenterMiddleLocation() = 0;
    virtual Point getSymbolLocation(int reelNumber, int lineNumber) = 0;
    virtual Rectangle getSymbolBoundsAtLocation(Ref<SymbolLocation> symbolLocation) = 0;

    // ---- The symbols ----
    // All symbols, reel by reel, from top to bottom.
    virtual Ref<List<Ref<ReelSymbol>>> getReelSymbols() = 0;
    virtual Ref<ReelSymbol> getReelSymbol(Ref<SymbolLocation> symbolLocation) = 0;
    virtual Ref<ReelSymbol> getReelSymbolRL(int reelNumber, int lineInReel) = 0;
    virtual void hideSymbol(int reelNumber, int lineInReel) = 0;
    virtual void hideSymbolAt(Ref<SymbolLocation> symbolLocation) = 0;
    virtual void restoreSymbolsVisibility() = 0;

    // ---- The layers ----
    virtual Ref<ISlotReelView> getSlotReelView() = 0;
    virtual Ref<IReelsFrameView> reelsFrameView() = 0;
    virtual Ref<Container> getReelsOverlayLayer() = 0;
    virtual Ref<WinPaintLayer> getWinPaintLayer() = 0;
    virtual void installDimmer(double durationSeconds = 0) = 0;
    virtual void uninstallDimmer(double durationSeconds = 0) = 0;
};
