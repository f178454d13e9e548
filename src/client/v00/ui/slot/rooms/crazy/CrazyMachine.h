#pragma once

#include "common/tasks/AbstractTask.h"
#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/flow/FreeSpinsHandlerBase.h"
#include "v00/ui/slot/flow/FreeSpinsHandlerDefault.h"
#include "v00/ui/slot/flow/IFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/mechanic/MechanicReelsManager.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineFreeSpinsHandler.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/rooms/shared/MachineRoom.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"
#include "v00/ui/slot/win/BigWinAnimationTask.h"

class SpinResult;
class SlotMachineSpinRequestMessage;
class ReelStoppingActions;
class QuickStopStatus;
class MachineSoundManager;
class ISlotReelView;

// A slot machine with a small reel on each side of the usual three. It can show a multiplier for the win, or a cat: two
// cats win the free spins, and one gives a losing spin a second chance. "Guarantee" gives a respin that wins. The
// properties of the room's state tell before each spin what the side reels will show.

// Controls the small reels on both sides of the usual ones: the stage's clips "sideReel0" and "sideReel1". They have
// the labels "#Spin", and "#Stop_" and "#Win_" followed by each value.
class CrazySideReelsManager : public Object {
    CLASS()
public:
    CrazySideReelsManager();

    void onBeforeSpinRequest(bool isFreeSpins);
    // Corrects the values of the side reels, if the result's feature "SideReels" has others.
    void confirm(Ref<SpinResult> result);
    PROPERTY bool areAllSideReelsStopped() const { return _turning == 0; }
    // Returns a task that animates the side reels that have contributed to the win.
    Ref<ITask> getWinTask();

    const Ref<Signal<>> bothSideReelsSpinStarted = make<Signal<>>(), allSideReelsStopped = make<Signal<>>();

private:
    void stop(int side);
    void show(int side);

    std::array<Ref<RaraClip>, 2> _reels;
    std::array<Text, 2> _values;
    int _turning = 0;
};

// Controls the stage's clip "crazyTitle", which tells what the side reels have given.
class CrazyTitleManager : public Object {
    CLASS()
public:
    void onBeforeStartSlotSpin() { rest(_idle); }
    void playOnBigWin() { show("#BigWin"); }
    void prepareForFreeSpins() { rest("#FreeSpins"); }
    void prepareForMainGame() { rest("#MainGame"); }
    void show(Text label);

private:
    void rest(Text label);

    Text _idle = "#MainGame";
};

class CrazyReelGroupLockManager : public Object {
    CLASS()
public:
    // Locks the reels of the feature "CatSecondChance", which keep their symbols in the respin, and unlocks all others.
    void lockReelsOnCatRespin();
};

// Marks the reel that spins longer to raise the suspense (anticipation) with a frame, which moves from reel to reel.
class CrazyReelAnticipationManager : public Object {
    CLASS()
public:
    CrazyReelAnticipationManager();
    void playAnticipationOnNextReel();

private:
    void onReelStopping(int reelNumber);

    Ref<RaraClip> _frame;
    int _nextReel = 0;
};

class CrazyRoom : public MachineRoom {
    CLASS()
public:
    PROPERTY static Ref<CrazyRoom> instance() { return as<CrazyRoom>(MachineRoom::instance); }
    void init() override;
    // Returns true if the result of the current spin has a feature with this name.
    static bool hasFeature(Text name);
    // Returns how many milliseconds to wait before showing a guaranteed win; 0 for any other win.
    static int delayBeforeWin();

    Ref<CrazySideReelsManager> sideReelsManager;
    Ref<CrazyTitleManager> titleManager;
    Ref<CrazyReelGroupLockManager> reelGroupLockManager;
    Ref<CrazyReelAnticipationManager> reelAnticipationManager;
};

// Announces a respin before its reels start. Does nothing if the last spin hasn't given a respin of that kind.
class CrazyRespinNoticeTask : public TaskSequence {
    CLASS()
public:
    CrazyRespinNoticeTask(Text featureName, Ref<Signal<>> starts);
};

class CrazyBeforeGuaranteedRespinStartsTask : public CrazyRespinNoticeTask {
    CLASS()
public:
    PROPERTY static Ref<Signal<>> GUARANTEED_RESPIN_STARTS_SIGNAL();
    CrazyBeforeGuaranteedRespinStartsTask()
        : CrazyRespinNoticeTask("GuaranteedWinRespin", GUARANTEED_RESPIN_STARTS_SIGNAL())
    {
    }
};

class CrazyBeforeCatSecondChanceStartsTask : public CrazyRespinNoticeTask {
    CLASS()
public:
    PROPERTY static Ref<Signal<>> CAT_SECOND_CHANCE_STARTS_SIGNAL();
    CrazyBeforeCatSecondChanceStartsTask() : CrazyRespinNoticeTask("CatSecondChance", CAT_SECOND_CHANCE_STARTS_SIGNAL())
    {
    }
};

// Waits until the small reels on both sides have stopped.
class CrazyPreStopTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

class CrazyFreeSpinsAnimationOnSideReelsTask : public TaskSequence {
    CLASS()
public:
    CrazyFreeSpinsAnimationOnSideReelsTask();
};

class CrazyWinAnimationTask : public BigWinAnimationTask {
    CLASS()
public:
    CrazyWinAnimationTask() : BigWinAnimationTask("com.orvanta.wins.BigWinCrazy", -1) {}
};

class SlotRoomManagerCrazy : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerCrazy() : MechanicRoomManager(MachineSpec::named("Crazy")) {}
    Ref<QuickStopStatus> getQuickStopStatus() override;

    INJECT Ref<MachineSoundManager> soundManager;

protected:
    void beforeDispatchingSpinRequest(
        Ref<SlotMachineSpinRequestMessage> message, bool isFreeSpins, bool newSpinSession) override;
};

class ReelsManagerCrazy : public MechanicReelsManager {
    CLASS()
public:
    ReelsManagerCrazy() : MechanicReelsManager(MachineSpec::named("Crazy")) {}
    void refreshCurrentSpinResult(Ref<SpinResult> spinResult) override;

protected:
    Ref<ISlotReelView> createDefaultSlotReelView() override;
    void beforeSpin() override;
    Ref<ITask> createBeforeStartSlotSpinTask() override;
    Ref<ITask> createPreStopTask() override;
    int getSingleReelStopDelays(int reelNumber) override;
    Ref<ReelStoppingActions> specialStop(int reelNumber) override;
    bool hasAnticipation() override;
    bool isAnticipationFrameDisplayed(int reelNumber) override;
    void performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions) override;

private:
    void handleTitles();
    Ref<List<int>> computeSingleReelStopDelays();
};

class RegularSpinHandlerCrazy : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerCrazy() : MechanicSpinHandler(MachineSpec::named("Crazy")) {}

protected:
    void appendOwnWinSteps(Ref<TaskSequence> tasks) override;
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;
    Ref<ITask> createBigWin() override;
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    ExtraTaskSource extraTaskSource() override { return {this, &RegularSpinHandlerCrazy::getShoggleExtraTask}; }

private:
    void playBigWinTitleAnimation();
    void playControlPanelAnimation();
    Ref<ITask> getShoggleExtraTask();
    void playFrameAnimationOnBigWin();
};

class FreeSpinsHandlerCrazy : public DrumFreeSpinsHandler {
    CLASS()
public:
    FreeSpinsHandlerCrazy() : DrumFreeSpinsHandler(MachineSpec::named("Crazy")) {}

protected:
    void prepareGameForFreeSpins(bool onIntroduction = true) override;
    void playFreeSpinsIntroMusicIfPossible() override;
    Ref<TaskSequence> createTriggerAnimation() override;
    void onFreeSpinsIntroductionComplete() override;
    void restoreFreeSpinsViewState() override { FreeSpinsHandlerDefault::restoreFreeSpinsViewState(); }
    void addWinTasks(Ref<TaskSequence> tasks, bool isBig) override;
    void prepareGameForMainGame() override;
};
