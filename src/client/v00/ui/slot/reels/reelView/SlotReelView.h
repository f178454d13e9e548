#pragma once

#include "v00/ui/slot/reels/reelView/SlotReelViewBase.h"

class ISpinStartViewAndStripBridgeHelper;
class IViewAndResultBridgeHelper;
class ReelsGroup;
class SymbolLocation;
class TaskSequence;
class TimeoutInfo;

// Reels side by side behind one mask. They start and stop in groups. The delay of the next group begins when the result
// of the previous one has become visible.
class SlotReelView : public SlotReelViewBase {
    CLASS(scriptable)
public:
    // ---- Before init() ----
    // The numbers of the reels, in drawing order from back to front.
    PROPERTY virtual void setReelsOrderOnContainer(Ref<List<int>> order) { _reelsOrderOnContainer = std::move(order); }
    // How far symbols may extend beyond the left and right edge of the reels.
    PROPERTY virtual void setMaskMarginSize(int pixels) { _maskMarginSize = pixels; }

    void init(
        Ref<SlotReelViewLayoutDefinition> definition, Ref<SpinProperties> spinProperties, bool filtersAllowed) override;
    void handleMask() override;
    PROPERTY virtual Ref<SpinProperties> spinProperties() { return _spinProperties; }
    PROPERTY void setSpinProperties(Ref<SpinProperties> spinProperties) override;
    // The groups of reels that start and stop together, in the order in which they stop.
    PROPERTY virtual Ref<List<Ref<ReelsGroup>>> reelGroups() { return _reelGroups; }
    PROPERTY virtual void setReelGroups(Ref<List<Ref<ReelsGroup>>> groups) { _reelGroups = std::move(groups); }

    void drawSymbolsForFirstTime(int lineNumber = -1) override;
    void setResult(Ref<SpinResult> spinResult) override;
    void startSpinAnimation() override;
    void stopReels(Ref<StopReelsContext> context) override;
    bool areAllReelsStopped() override;
    void abandonSpin() override;
    PROPERTY Ref<Signal<int>> bounceStopStarted() override { return _bounceStopStarted; }

    virtual Ref<IReelView> getReel(int reelNumber);
    Ref<ReelSymbol> getReelSymbol(int reelNumber, int lineInReel) override;
    virtual Ref<ReelSymbol> getReelSymbolAt(Ref<SymbolLocation> symbolLocation);
    virtual Point getCenterPoint();
    PROPERTY Ref<Container> maskedLayer() override { return reelsContainer; }

    void destroy() override;

protected:
    virtual int calculateReelCount(Ref<SlotReelViewLayoutDefinition> definition);
    // Lets a machine add its own initialization. Called at the end of init().
    virtual void performExtraActions() {}
    virtual void installMask();
    virtual Ref<List<Ref<ReelsGroup>>> createReelGroups();
    // Returns the group to which the reel belongs, or null if there is none.
    virtual Ref<ReelsGroup> findReelGroup(int reelNumber);

    virtual Ref<List<int>> createDelaysAfterReelStart();
    virtual Ref<ISpinStartViewAndStripBridgeHelper> createSpinStartViewAndStripBridgeHelper(Ref<ReelsGroup> reelGroup);

    virtual void clearStopVars();
    virtual void stopNextSpinningReelGroup(bool withDelay);
    // Lets a hook delay the stop of a group. If this returns true, the hook calls the function with the group when it
    // is time to stop it.
    virtual bool performBeforeStop(Function<void(Ref<ReelsGroup>)> onPreStopDelayTimeout, Ref<ReelsGroup> reelGroup);
    virtual bool singleReelStopRequested();
    virtual void stopSingleReelGroup();
    virtual void stopReelGroup(Ref<ReelsGroup> reelGroup);
    virtual Ref<IViewAndResultBridgeHelper> createViewAndResultBridgeHelper();
    virtual void onBounceStopStarted(Ref<IReelView> reelView);

    Ref<SpinProperties> _spinProperties;
    Ref<List<Ref<ReelsGroup>>> _reelGroups;
    bool _allReelsCompletedStart = false;

    Ref<StopReelsContext> stopReelsContext;
    Ref<SpinResult> spinResult;
    Ref<List<int>> reelsPreStopDelays;
    int nextReelGroupToStop = 0;
    Ref<TimeoutInfo> delayBeforeStoppingNextReelGroup;
    // True from the moment a group begins to stop until its result is visible.
    bool isCurrentlyStoppingReelGroup = false;

private:
    void showReelsInOrder();
    void startGroup(Ref<ReelsGroup> group, Ref<ISpinStartViewAndStripBridgeHelper> bridge);
    void onStartCompleted();
    void onPreStopDelayTimeout(Ref<ReelsGroup> reelGroup);
    void onReelResultBecameVisible(Ref<IReelView> reelView);
    void stopWaitingForResult();
    void slamStop();
    void stopTogether(const Ref<List<Ref<IReelView>>>& reelViews);
    void skipLockedGroup(const Ref<ReelsGroup>& reelGroup);

    Ref<List<int>> _reelsOrderOnContainer;
    int _maskMarginSize = 0;
    Ref<TaskSequence> _startSequence;
    // The reel whose result must become visible before the next group can stop.
    Ref<IReelView> _leadingReel;
    Ref<Signal<int>> _bounceStopStarted = make<Signal<int>>();
};
