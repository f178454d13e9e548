#pragma once

#include "common/tasks/AbstractTask.h"
#include "runtime/Geometry.h"
#include "v00/ui/slot/reels/painters/UninstalledTask.h"

class Container;
class DisplayObject;
class IPlayable;
class ISlotReelsManager;
class SlotRoomSignals;
class SpinResult;
class SpinResultFeature;
class SymbolId;
class SymbolLocation;
class TaskRace;
class Timeline;

// Paints the symbols of one feature of a spin result, such as a payout, above the reels, each with its background and
// frame, and the amount of the win. When the longest animation has ended, the painter removes everything, including the
// dimmer.
class BasicPainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    BasicPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
        Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals = nullptr);

    void uninstall() override;
    void cancel() override { uninstall(); }

    // ---- Options, to be set before the painter is executed ----
    bool isHidingSymbolOnReelView = true;
    bool isShowingSymbolDisplayObject = true;
    Text symbolFrameAssetRole = "WinningSymbolFrame";
    bool shouldDisplayWinAmountTicker = true;
    // If true, a symbol that covers several cells is painted as a whole, without a frame around each cell.
    bool isPaintingWholeSymbols = false;
    // Where the amount of the win is shown: the distance from the top of its cell, as a share of the symbol's height.
    double winAmountTickerYRelativePosition = 0.85;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

    // ---- The steps ----
    virtual Ref<Container> findPainterParent();
    virtual void onPainterInit();
    virtual void onInit() {}
    virtual void paintWinningSymbols();
    virtual void onPainterCreationComplete() {}
    virtual void executePainterCompleteHelper();
    virtual void painterAnimationCompleted();

    // ---- Which symbols are painted, and where ----
    virtual Ref<List<Ref<SymbolLocation>>> getSymbolLocationsToPaint();
    virtual bool isPaintingSymbol(int /*reel*/, int /*line*/) { return true; }
    // The reels in drawing order from back to front. Reels missing from the list are behind all others.
    virtual Ref<List<int>> createZOrder() = 0;
    virtual Point findWinAmountTickerLocation();

    // ---- Painting one symbol ----
    virtual Ref<Container> createSymbolSprite(int reelNumber, int lineInReel);
    virtual Point computeDisplayObjectLocation(int reelNumber, int lineInReel);
    // The next three functions return the background, the frame and the picture of a symbol. Each may return null.
    virtual Ref<DisplayObject> createSymbolBackground(int reelNumber, int lineInReel);
    virtual Ref<DisplayObject> createSymbolFrame(int reelNumber, int lineInReel);
    virtual Ref<DisplayObject> findSymbolDisplayObject(int reelNumber, int lineInReel);
    virtual bool shouldDisplaySymbolFrame(int reelNumber, int lineInReel);
    virtual Ref<SymbolId> getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel);
    virtual bool isAnimating(int reelNumber, int lineInReel) = 0;
    virtual void processWinClip(Ref<IPlayable>, Ref<SymbolId>) {}
    virtual void addSymbolDisplayDuration(int reelNumber, int lineInReel, Ref<DisplayObject> symbolDisplayObject);
    virtual void onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int lineInReel) = 0;
    // Enlarges the symbol with an animation. It begins `overlap` seconds before the previous symbol's animation ends.
    void grow(Ref<Container> symbolSprite, double amount, double overlap);

    PROPERTY Ref<SlotRoomSignals> slotRoomSignals() const { return _slotRoomSignals; }

    Ref<ISlotReelsManager> slotReelsManager;
    Ref<SpinResult> spinResult;
    Ref<SpinResultFeature> resultSpinFeature;
    // The container of everything that is painted, and the task that waits for the end of all animations. Both are null
    // unless the painter is installed.
    Ref<Container> mainPanel;
    Ref<TaskRace> painterCompletionHelper;
    // How long a symbol without an animation is displayed, in milliseconds.
    int nonAnimatedSymbolDisplayDuration = 1000;
    int betLineNumber = -1;

private:
    void paintWinAmount();

    Ref<SlotRoomSignals> _slotRoomSignals;
    Ref<Timeline> _growing;
};
