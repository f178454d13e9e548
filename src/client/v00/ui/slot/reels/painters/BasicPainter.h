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

// Paints the cells of one feature above the reels, each as background, frame and symbol, and what a payout pays. It
// lasts as long as the longest of their animations, and then uninstalls itself and the dimmer.
class BasicPainter : public AbstractTask, public virtual UninstalledTask {
    CLASS()
public:
    BasicPainter(Ref<ISlotReelsManager> slotReelsManager, Ref<SpinResult> spinResult,
        Ref<SpinResultFeature> spinResultFeature, Ref<SlotRoomSignals> slotRoomSignals = nullptr);

    void uninstall() override;
    void cancel() override { uninstall(); }

    // ---- To be set before it runs ----
    bool isHidingSymbolOnReelView = true;
    bool isShowingSymbolDisplayObject = true;
    Text symbolFrameAssetRole = "WinningSymbolFrame";
    bool shouldDisplayWinAmountTicker = true;
    // A symbol of several cells is painted whole, without a frame around each cell.
    bool isPaintingWholeSymbols = false;
    // In heights of a symbol, from the top of its cell.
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

    // ---- Which cells ----
    virtual Ref<List<Ref<SymbolLocation>>> getSymbolLocationsToPaint();
    virtual bool isPaintingSymbol(int /*reel*/, int /*line*/) { return true; }
    // The reels from back to front; those that it leaves out lie behind all others.
    virtual Ref<List<int>> createZOrder() = 0;
    virtual Point findWinAmountTickerLocation();

    // ---- One cell ----
    virtual Ref<Container> createSymbolSprite(int reelNumber, int lineInReel);
    virtual Point computeDisplayObjectLocation(int reelNumber, int lineInReel);
    // These three may be null.
    virtual Ref<DisplayObject> createSymbolBackground(int reelNumber, int lineInReel);
    virtual Ref<DisplayObject> createSymbolFrame(int reelNumber, int lineInReel);
    virtual Ref<DisplayObject> findSymbolDisplayObject(int reelNumber, int lineInReel);
    virtual bool shouldDisplaySymbolFrame(int reelNumber, int lineInReel);
    virtual Ref<SymbolId> getWinPainterSymbolIdAtLocation(int reelNumber, int lineInReel);
    virtual bool isAnimating(int reelNumber, int lineInReel) = 0;
    virtual void processWinClip(Ref<IPlayable>, Ref<SymbolId>) {}
    virtual void addSymbolDisplayDuration(int reelNumber, int lineInReel, Ref<DisplayObject> symbolDisplayObject);
    virtual void onSymbolCreationCompleted(Ref<Container> symbolSprite, int reelNumber, int lineInReel) = 0;
    // Lets it spring up; so many seconds before the one before it has.
    void grow(Ref<Container> symbolSprite, double amount, double overlap);

    PROPERTY Ref<SlotRoomSignals> slotRoomSignals() const { return _slotRoomSignals; }

    Ref<ISlotReelsManager> slotReelsManager;
    Ref<SpinResult> spinResult;
    Ref<SpinResultFeature> resultSpinFeature;
    // Both are null unless it is installed.
    Ref<Container> mainPanel;
    Ref<TaskRace> painterCompletionHelper;
    // Duration in milliseconds.
    int nonAnimatedSymbolDisplayDuration = 1000;
    int betLineNumber = -1;

private:
    void paintWinAmount();

    Ref<SlotRoomSignals> _slotRoomSignals;
    Ref<Timeline> _growing;
};
