#pragma once

#include "v00/ui/slot/reels/ISlotReelsManager.h"

class DisplayObject;
class EasingMethod;
class IPaylinesViewBuilder;
class ISlotMainStage;
class ITask;
class ReelStoppingActions;
class ReelStripeCollection;
class ReelsFrameView;
class ReelsGroup;
class SlotMachinePm;
class SlotMachineSpinRequestMessage;
class SlotReelView;
class SlotRoomSignals;
class SpinProperties;
class SpinPropertiesStopDelays;
class SpinSpeedChanger;
class TaskSequence;
class TimeoutInfo;
class VibrationEvent;

// Owns the reels of a slot room, and takes them through a spin: it starts them, waits for the result and for the
// shortest time that a spin may take, and gives each reel its delay. A machine extends it, and at least says what
// happens as each reel stops. Delays are milliseconds, durations seconds, speeds pixels a frame.
class ReelsManagerBase : public Object, public virtual ISlotReelsManager {
    CLASS(scriptable)
public:
    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<SlotRoomSignals> signals;
    INJECT Function<void(Ref<Object>)> dispatcher;

    void initWithContainer(Ref<RaraClip> mainContainer) override;
    // The one before is not destroyed.
    virtual void changeReelFrameView(Ref<IReelsFrameView> reelFrameView);
    ON_DESTROY void destroy() override;

    // ---- A spin ----
    void startSlotSpin() override;
    virtual void startSlotSpinImpl();
    void onSpinResultArrived() override;
    bool isSupportingQuickStop() override { return true; }
    void quickStopReels() override;
    virtual void stopSingleReelGroup();
    void cancelSpin() override;
    virtual int getRegularStopDelay(int reelNumber);
    virtual int getAnticipationStopDelay(int reelNumber);
    PROPERTY bool quickStopping() override { return _phase == Phase::QuickStopping; }
    PROPERTY bool isAnticipationFrameActive() override { return _isAnticipationFrameActive; }
    PROPERTY virtual double reelStopSoundLengthInQuickStop() { return _reelStopSoundLengthInQuickStop; }

    PROPERTY Ref<Signal<>> clearingPreviousWinAnimations() override { return _clearingPreviousWinAnimations; }
    PROPERTY Ref<Signal<>> spinStarted() override { return _spinStarted; }
    PROPERTY Ref<Signal<>> slotSpinTaskStarting() override { return _slotSpinTaskStarting; }
    PROPERTY Ref<Signal<>> beforeStoppingReels() override { return _beforeStoppingReels; }
    PROPERTY Ref<Signal<int>> reelStopping() override { return _reelStopping; }
    PROPERTY Ref<Signal<>> anticipationStarted() override { return _anticipationStarted; }
    PROPERTY Ref<Signal<>> allSlotReelsStopped() override { return _allSlotReelsStopped; }

    // ---- Between spins ----
    void clearPreviousWinAnimations(bool shouldUninstallDimmer = true) override;
    void refreshCurrentSpinResult(Ref<SpinResult> spinResult) override;
    void prepareReelViewForFreeSpins() override;

    // ---- The grid and its symbols ----
    int getReelCount() override;
    int getLineCount() override;
    PROPERTY Ref<SlotReelViewLayoutDefinition> definition() override;
    Ref<SymbolLocation> getCenterMiddleLocation() override;
    Point getSymbolLocation(int reelNumber, int lineNumber) override;
    Rectangle getSymbolBoundsAtLocation(Ref<SymbolLocation> symbolLocation) override;
    Ref<List<Ref<ReelSymbol>>> getReelSymbols() override;
    Ref<ReelSymbol> getReelSymbol(Ref<SymbolLocation> symbolLocation) override;
    Ref<ReelSymbol> getReelSymbolRL(int reelNumber, int lineInReel) override;
    void hideSymbol(int reelNumber, int lineInReel) override;
    void hideSymbolAt(Ref<SymbolLocation> symbolLocation) override;
    void restoreSymbolsVisibility() override;

    // ---- The layers ----
    PROPERTY virtual Ref<Container> component();
    Ref<ISlotReelView> getSlotReelView() override { return slotReelView(); }
    PROPERTY Ref<IReelsFrameView> reelsFrameView() override { return _reelsFrameView; }
    Ref<Container> getReelsOverlayLayer() override;
    Ref<WinPaintLayer> getWinPaintLayer() override;
    void installDimmer(double durationSeconds = 0) override;
    void uninstallDimmer(double durationSeconds = 0) override;

protected:
    // ---- Building the reels ----
    virtual Ref<ISlotReelView> createDefaultSlotReelView();
    virtual void applyOnSRVBeforeInit(Ref<ISlotReelView> slotReelView);
    // Numbers of reels, the one at the back first.
    virtual Ref<List<int>> getReelsZOrderOnContainer();
    virtual int getMarginSize();
    virtual Ref<ReelsFrameView> createReelsFrameView(Ref<RaraClip> comp, Ref<ISlotReelView> slotReelView);
    virtual Ref<IPaylinesViewBuilder> getPaylinesViewBuilder();
    virtual void uninstallReelsFrameView();
    virtual void installReelsFrameView(Ref<IReelsFrameView> reelFrameView);
    virtual void applyOnSRVAfterInit(Ref<ISlotReelView> slotReelView);
    // Null leaves each reel a group of its own.
    virtual Ref<List<Ref<ReelsGroup>>> getOverriddenReelGroups(Ref<SlotReelView> srv);
    PROPERTY virtual Ref<ISlotReelView> slotReelView();
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage();

    // ---- Their strips ----
    virtual void onFullyInit();
    virtual Ref<ReelStripeCollection> getReelStripeOnFullyInit();
    virtual Text getReelStripeIdOnFullyInit();
    // Whether the room's state says before each spin which set of strips each reel shows.
    PROPERTY virtual bool hasSwappableReels();
    virtual Ref<ReelStripeCollection> updateStripsFromRoomStateSwappableReelsData();

    // ---- The start ----
    virtual void onSpinStarting() {}
    virtual Ref<ITask> createBeforeStartSlotSpinTask();
    virtual Ref<ITask> createAfterStartSlotSpinTask();
    virtual void onStartSlotSpinTaskCompleted();
    // Those of fast play while that is on.
    virtual Ref<SpinProperties> getSpinPropertiesForNextSpin();

    // ---- The stop; the tasks before and after it may be null ----
    virtual Ref<ITask> createPreStopTask() { return nullptr; }
    virtual void processSpinResult();
    virtual void stopReelsWithDelays();
    virtual int computeMinimalSpinTimeBeforeStop();
    virtual void stopReelsImpl();
    virtual Ref<List<int>> computeReelStopDelays();
    Ref<SpinPropertiesStopDelays> getStopDelays();
    virtual int getQuickStopStopDelay(int reelNumber);
    // An error, unless the machine has such stops.
    virtual int getSingleReelStopDelays(int reelNumber);
    virtual bool getShouldLockedGroupStopNextWithDelay() { return false; }
    virtual Ref<ITask> createPostStopTask() { return nullptr; }
    virtual void performOnAllReelsStopped(bool stoppedOnQuickStop);

    // ---- As one reel stops ----
    // An error: each machine has its own.
    virtual Ref<ReelStoppingActions> computeReelStoppingActions(int reelNumber);
    virtual void playReelSymbolStopAnimation(Ref<List<Ref<SymbolLocation>>> locations);

    // ---- Anticipation: the suspense while the reels that decide still spin ----
    PROPERTY virtual bool isSpinHasAnticipation();
    // -1 is none.
    PROPERTY virtual int firstAnticipationReel();
    PROPERTY virtual int lastAnticipationReel();
    virtual bool isPartOfAnticipationReels(int reelNumber);
    virtual void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions);
    virtual bool shouldPlaySoundFromStartOnEveryAnticipatedReel() { return false; }
    virtual void installAnticipationOnFirstTime(int reelNumber);
    virtual void changeSpinSpeedOnAnticipation();
    // Both are -1 when the spin properties say nothing of it.
    virtual double getAnticipationTargetSpeed();
    virtual double getAnticipationDuration();
    virtual bool shouldClearAnticipationWithLastReelStopping();
    virtual void clearAnticipationEffects();
    virtual void stopHighlightSymbols();

    // ---- Its frame, which stands over the reel after the one given ----
    virtual bool isAnticipationFrameDisplayed(int reelNumber);
    virtual void installAnticipationFrame(int reelNumber);
    // Null when the machine has none.
    virtual Ref<DisplayObject> createAnticipationFrame(int reelNumber);
    virtual void addAnticipationFrameOnScreen(int reelNumber);
    virtual void removeAnticipationFrameIfVisible();

    Ref<IReelsFrameView> _reelsFrameView;
    // Of the running spin, once it has come.
    Ref<SpinResult> _spinResult;
    bool _resultArrived = false;
    double _reelStopSoundLengthInQuickStop = 0;
    Ref<DisplayObject> anticipationReelFrame;
    Ref<DisplayObject> anticipationBackground;
    bool _isAnticipationFrameActive = false;

private:
    // What the reels do now. They start to turn in startSlotSpinImpl(), which can be some time after startSlotSpin().
    enum class Phase {
        Resting,
        // The reels turn, or stop one after the other with the usual delays.
        Turning,
        SingleReelStopping,
        QuickStopping,
    };

    void beforeDispatchingSpinRequest(Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession);
    Ref<SpinProperties> chosenSpinProperties();
    // Goes on also when there is no task, or it fails.
    void runThen(const Ref<ITask>& task, Function<void()> next);
    void onTaskFailed(Text failure);
    void onTaskEnded();
    // Answers what was to follow the task.
    Function<void()> stopAwaitingTask();
    void abandonTask();
    void forgetSpin();
    void onStartFailed(Text failure);
    void stopAtOnce(Phase kindOfStop);
    void requestStop();
    void onAllReelsStopped();

    void onReelStopping(int reelNumber);
    void anticipateAfter(int reelNumber);
    void onFirstAnticipationDue();
    void showAnticipationHighlight(Ref<List<Ref<SymbolLocation>>> locations);
    void vibrateOnAnticipation();
    static void vibrate(Ref<VibrationEvent> event);
    void addAnticipationBackgroundIfExists(Point location);
    void dropAnticipationFrame();
    Ref<SpinSpeedChanger> getDefaultAnticipationChanger();
    Ref<EasingMethod> getAnticipationEaseMethod();
    Ref<List<double>> getAnticipationEaseParams();

    Phase _phase = Phase::Resting;
    int spinStartTime = 0;
    Ref<SpinProperties> _lastSpinProperties;
    Ref<TimeoutInfo> _minimalTimeBeforeStop_Timeout;
    Ref<TimeoutInfo> installAnticipationOnFirstTimeTimeout;
    // The last reel that asked for anticipation during that wait.
    int _reelBeforeAnticipation = 0;
    Ref<TaskSequence> startSlotSpinTask;
    Ref<ITask> preStopTask;
    Ref<ITask> postStopTask;
    // Whichever of these two runs, and what follows it.
    Ref<ITask> _awaitedTask;
    Function<void()> _afterTask;

    Ref<Signal<>> _clearingPreviousWinAnimations = make<Signal<>>();
    Ref<Signal<>> _spinStarted = make<Signal<>>();
    Ref<Signal<>> _slotSpinTaskStarting = make<Signal<>>();
    Ref<Signal<>> _beforeStoppingReels = make<Signal<>>();
    Ref<Signal<int>> _reelStopping = make<Signal<int>>();
    Ref<Signal<>> _anticipationStarted = make<Signal<>>();
    Ref<Signal<>> _allSlotReelsStopped = make<Signal<>>();
};
