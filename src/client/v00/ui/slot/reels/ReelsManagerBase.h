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

// Owns the reels of a slot room and runs their spins: starts the reels, waits for the result and for the minimum
// duration of a spin, and stops each reel after its delay. Subclasses at least define what happens when a reel stops.
// Delays are in milliseconds, durations in seconds, speeds in pixels per frame.
class ReelsManagerBase : public Object, public virtual ISlotReelsManager {
    CLASS(scriptable)
public:
    ReelsManagerBase();
    ~ReelsManagerBase() override;

    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Ref<SlotRoomSignals> signals;
    INJECT Function<void(Ref<Object>)> dispatcher;

    void initWithContainer(Ref<RaraClip> mainContainer) override;
    // Replaces the current frame, together with its reels, by this one. The previous frame isn't destroyed.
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
    // The numbers of the reels, in drawing order from back to front.
    virtual Ref<List<int>> getReelsZOrderOnContainer();
    virtual int getMarginSize();
    virtual Ref<ReelsFrameView> createReelsFrameView(Ref<RaraClip> comp, Ref<ISlotReelView> slotReelView);
    virtual Ref<IPaylinesViewBuilder> getPaylinesViewBuilder();
    virtual void uninstallReelsFrameView();
    virtual void installReelsFrameView(Ref<IReelsFrameView> reelFrameView);
    virtual void applyOnSRVAfterInit(Ref<ISlotReelView> slotReelView);
    // Returns the groups of reels that start and stop together, or null if each reel is independent.
    virtual Ref<List<Ref<ReelsGroup>>> getOverriddenReelGroups(Ref<SlotReelView> srv);
    PROPERTY virtual Ref<ISlotReelView> slotReelView();
    PROPERTY virtual Ref<ISlotMainStage> slotMainStage();

    // ---- The strips ----
    virtual void onFullyInit();
    virtual Ref<ReelStripeCollection> getReelStripeOnFullyInit();
    virtual Text getReelStripeIdOnFullyInit();
    // Whether the room's state decides before each spin which set of strips each reel shows.
    PROPERTY virtual bool hasSwappableReels();
    virtual Ref<ReelStripeCollection> updateStripsFromRoomStateSwappableReelsData();

    // ---- The start ----
    virtual void onSpinStarting() {}
    virtual Ref<ITask> createBeforeStartSlotSpinTask();
    virtual Ref<ITask> createAfterStartSlotSpinTask();
    virtual void onStartSlotSpinTaskCompleted();
    // Returns the properties that say how the reels move: "Fast" while fast play is on, otherwise "Default".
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
    // Returns the delay of a reel on machines whose reels can be stopped one by one. These machines must override it;
    // by default, it throws an error.
    virtual int getSingleReelStopDelays(int reelNumber);
    virtual bool getShouldLockedGroupStopNextWithDelay() { return false; }
    virtual Ref<ITask> createPostStopTask() { return nullptr; }
    virtual void performOnAllReelsStopped(bool stoppedOnQuickStop);

    // ---- When one reel stops ----
    // Returns the effects for the moment in which the reel stops. Each machine must override it; by default, it throws
    // an error.
    virtual Ref<ReelStoppingActions> computeReelStoppingActions(int reelNumber);
    virtual void playReelSymbolStopAnimation(Ref<List<Ref<SymbolLocation>>> locations);

    // ---- Anticipation: effects that raise the suspense while the deciding reels still spin ----
    PROPERTY virtual bool isSpinHasAnticipation();
    // The first and the last reel that spin longer than usual to raise the suspense (anticipation). -1 if there are
    // none in the current spin.
    PROPERTY virtual int firstAnticipationReel();
    PROPERTY virtual int lastAnticipationReel();
    virtual bool isPartOfAnticipationReels(int reelNumber);
    virtual void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions);
    virtual bool shouldPlaySoundFromStartOnEveryAnticipatedReel() { return false; }
    virtual void installAnticipationOnFirstTime(int reelNumber);
    virtual void changeSpinSpeedOnAnticipation();
    // The speed of the reels that spin longer to raise the suspense (anticipation), and how long they take to reach it.
    // Each is -1 if the spin properties don't define it.
    virtual double getAnticipationTargetSpeed();
    virtual double getAnticipationDuration();
    virtual bool shouldClearAnticipationWithLastReelStopping();
    virtual void clearAnticipationEffects();
    virtual void stopHighlightSymbols();

    // ---- The anticipation frame, which is displayed over the reel after `reelNumber` ----
    virtual bool isAnticipationFrameDisplayed(int reelNumber);
    virtual void installAnticipationFrame(int reelNumber);
    // Creates the frame that is shown around a reel while it spins longer than usual (anticipation). Returns null if
    // the machine has no such frame.
    virtual Ref<DisplayObject> createAnticipationFrame(int reelNumber);
    virtual void addAnticipationFrameOnScreen(int reelNumber);
    virtual void removeAnticipationFrameIfVisible();

    Ref<IReelsFrameView> _reelsFrameView;
    // The result of the current spin, or null until it has arrived.
    Ref<SpinResult> _spinResult;
    bool _resultArrived = false;
    double _reelStopSoundLengthInQuickStop = 0;
    Ref<DisplayObject> anticipationReelFrame;
    Ref<DisplayObject> anticipationBackground;
    bool _isAnticipationFrameActive = false;

private:
    // What the reels are doing. They begin to spin in startSlotSpinImpl(), which can be called some time after
    // startSlotSpin().
    enum class Phase {
        Resting,
        // During a spin, the reels turn, then stop one after the other, or all at once if the player is in a hurry.
        Turning,
        SingleReelStopping,
        QuickStopping,
    };

    void beforeDispatchingSpinRequest(Ref<SlotMachineSpinRequestMessage> message, bool freeSpins, bool newSpinSession);
    Ref<SpinProperties> chosenSpinProperties();
    // Runs the task, then calls `next`. Calls `next` even if the task is null or fails.
    void runThen(const Ref<ITask>& task, Function<void()> next);
    void onTaskFailed(Text failure);
    void onTaskEnded();
    // Stops waiting for the running task, and returns the function that would have been called after it.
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
    // The early stop that the player has asked for while the tasks at the start of the spin were running. Resting if
    // there is none.
    Phase _stopAfterStart = Phase::Resting;
    int spinStartTime = 0;
    Ref<SpinProperties> _lastSpinProperties;
    Ref<TimeoutInfo> _minimalTimeBeforeStop_Timeout;
    Ref<TimeoutInfo> installAnticipationOnFirstTimeTimeout;
    // The reel after which the others begin to spin longer to raise the suspense (anticipation), when
    // installAnticipationOnFirstTimeTimeout has elapsed.
    int _reelBeforeAnticipation = 0;
    Ref<TaskSequence> startSlotSpinTask;
    Ref<ITask> preStopTask;
    Ref<ITask> postStopTask;
    // `preStopTask` or `postStopTask` while it is running, and the function to call after it.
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
