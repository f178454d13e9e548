/*
 * Runs the machine's own parts of a spin: the two side reels, the title clip, the locked reels,
 * the anticipation frame, and the win and free spins steps built on them. CrazyRoom::init()
 * creates the helpers, and the handlers below reach them through crazy(), so they all share one
 * set of side reel values. The side reels start from values in the room's state; confirm() later
 * adjusts these to the result, and a pre-stop task holds the spin until both reels have stopped.
 * Many methods first call a hook, whose listener can take the place of the rest of the method.
 */
#include "v00/ui/slot/rooms/crazy/CrazyMachine.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/tasks/ITask.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinData.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeatures.h"
#include "data/slot/SymbolId.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/NativeStageMessage.h"
#include "v00/ui/slot/AssetRole.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelStoppingActions.h"
#include "v00/ui/slot/reels/ReelsManagerUtils.h"
#include "v00/ui/slot/reels/reelView/ReelsGroup.h"
#include "v00/ui/slot/reels/reelView/SlotReelView_MechanicalSlot.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/utils/SlotRoomManagerUtils.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

// kSides is indexed by the side number used throughout, 0 for left and 1 for right. The same words
// name the properties of the feature "SideReels" and begin those of the room's state.
constexpr const char *kGuaranteedWin = "GuaranteedWinRespin_WinResult", *kCat = "Cat", *kSides[] = {"left", "right"};

static Ref<CrazyRoom> crazy() { return CrazyRoom::instance(); }

// Builds the property's name from the side and the mode: side 1 in free spins reads
// "right.reel.value_FreeSpins".
static Text sideValue(int side, bool isFreeSpins)
{
    return MachineRoom::state()->getProperty(
        Text(kSides[side]) + ".reel.value_" + (isFreeSpins ? "FreeSpins" : "MainGame"));
}

// ---- The side reels ----

CrazySideReelsManager::CrazySideReelsManager()
    : _reels{MachineRoom::stageClip("sideReel0"), MachineRoom::stageClip("sideReel1")}
{
    // The room may open with a result already there. No side reel turns yet, so confirm() shows
    // its values at once. It uses its argument unchecked, hence the test for null.
    if (auto last = MachineRoom::state()->getCurrentSpinResult())
        confirm(last);
}

// Does nothing while a side reel still turns: a second start would add two more timers to a count
// of two, and the count would pass zero before the last reel had stopped.
void CrazySideReelsManager::onBeforeSpinRequest(bool isFreeSpins)
{
    // They stand still through a respin.
    if (!MachineRoom::state()->wasLastSpinAcknowledged() || _turning > 0)
        return;
    // Counts the reels yet to stop. It is set before the signal is dispatched, so that listeners
    // already see the reels as turning.
    _turning = 2;
    for (int side : {0, 1}) {
        // The delays are 450 for the left reel and 450 + 200 = 650 for the right one. stop() and
        // confirm() both rely on the left one being first.
        invokeLaterInRoom({this, &CrazySideReelsManager::stop, side}, 450 + 200 * side);
        _values[side] = sideValue(side, isFreeSpins);
        _reels[side]->gotoAndPlay("#Spin");
    }
    bothSideReelsSpinStarted->dispatch();
}

// Stores each new value, but redraws only a reel that has already stopped; one that still turns
// picks the value up in stop(). With _turning at 1, the left side passes (1 <= 1) and the right
// one doesn't (1 <= 0). Calling it again with the same result changes nothing, and a result
// without the feature leaves the values as they are.
void CrazySideReelsManager::confirm(Ref<SpinResult> result)
{
    auto told = result->getGenericSpinResultFeature("SideReels");
    for (int side = 0; told && side < 2; ++side) {
        Text value = told->getProperty(kSides[side]);
        // The left one stops first.
        if (std::exchange(_values[side], value) != value && _turning <= 1 - side)
            show(side);
    }
}

void CrazySideReelsManager::show(int side)
{
    // A value for which the clip has no label ends on the blank position, so the reel never stays
    // in its spin animation.
    if (!ClipUtils::gotoAndPlayIfExists(_reels[side], "#Stop_" + _values[side]))
        _reels[side]->gotoAndPlay("#Stop_Blank");
}

void CrazySideReelsManager::stop(int side)
{
    turn([&] { show(side); });
    // Only the right reel can complete a pair, because the left one has stopped by then. Two cats
    // therefore play "Sound_OneCat" first and "Sound_TwoCats" second; a cat on the right alone
    // plays "Sound_OneCat".
    if (_values[side] == kCat)
        SlotSoundPlayer::instance()->playSound(side == 1 && _values[0] == kCat ? "Sound_TwoCats" : "Sound_OneCat");
    // The second stop brings the count from 1 to 0 and releases whoever waits for the signal, such
    // as CrazyPreStopTask. The count is already 0 when the listeners run.
    if (--_turning == 0)
        allSideReelsStopped->dispatchInTurns();
}

// A cat counts only as one of a pair. With a cat on the left and another value on the right, just
// the right reel is animated; with two cats, both are. The values are read now, so the task must
// be created after they are final.
Ref<ITask> CrazySideReelsManager::getWinTask()
{
    auto both = make<TaskRace>();
    for (int side : {0, 1})
        if (_values[side] != kCat || _values[1 - side] == kCat)
            both->appendClipPlay(_reels[side], "#Win_" + _values[side], false);
    return both;
}

// Skips the wait if both reels stand still. The signal has then been dispatched already, and a
// task that waited for it would hold up the spin.
bool CrazyPreStopTask::wantsToStart(Ref<ExecutionContext>)
{
    return !crazy()->sideReelsManager->areAllSideReelsStopped();
}

void CrazyPreStopTask::executeImpl(Ref<ExecutionContext>)
{
    // Listens for one dispatch only, as the signal returns in later spins, when this task is long
    // over.
    crazy()->sideReelsManager->allSideReelsStopped->addOnce(this, &CrazyPreStopTask::dispatchComplete);
}

CrazyFreeSpinsAnimationOnSideReelsTask::CrazyFreeSpinsAnimationOnSideReelsTask()
{
    // Plays the side reels' win twice in a row. Each pass needs a task of its own, which
    // getWinTask() creates anew.
    for (int times = 0; times < 2; ++times)
        appendTask(crazy()->sideReelsManager->getWinTask());
}

// ---- The rest of the room ----

void CrazyTitleManager::show(Text label)
{
    // Leaves _idle alone, so that the next spin's rest(_idle) ends whatever was shown here.
    ClipUtils::gotoAndPlayIfExists(MachineRoom::stageClip("crazyTitle"), label);
}

void CrazyTitleManager::rest(Text label)
{
    // Also remembers the label, to which onBeforeStartSlotSpin() returns after a big win or a
    // respin notice.
    ClipUtils::gotoAndStopIfExists(MachineRoom::stageClip("crazyTitle"), _idle = label);
}

// Looks at the last spin while the next one is being prepared. Returns null if there has been no
// spin, if it requires no respin, or if its result lacks the feature.
static Ref<GenericSpinResultFeature> featureOfRespinToCome(const Text& name)
{
    auto last = MachineRoom::state()->getCurrentSpinData();
    return last && last->respinRequired ? last->spinResult->getGenericSpinResultFeature(name) : nullptr;
}

void CrazyReelGroupLockManager::lockReelsOnCatRespin()
{
    auto chance = featureOfRespinToCome("CatSecondChance");
    // Writes the lock of every group, not just of those to be held. Without a second chance the
    // condition is false for all of them, which releases the reels locked for an earlier respin.
    for (auto group : as<SlotReelView>(MachineRoom::reels()->getSlotReelView())->reelGroups())
        group->locked = chance && chance->getSymbolLocationAtReel(group->ownerGroupNumber());
}

CrazyReelAnticipationManager::CrazyReelAnticipationManager()
{
    MachineRoom::reels()->reelStopping()->add(this, &CrazyReelAnticipationManager::onReelStopping);
}

// Runs for each reel that stops: the frame around it goes, and the next reel becomes the
// candidate. When reel 1 stops, _nextReel is 2. Clearing _frame keeps the same clip from being
// removed twice.
void CrazyReelAnticipationManager::onReelStopping(int reelNumber)
{
    _nextReel = reelNumber + 1;
    GuiUtils::removeFromParent(std::exchange(_frame, nullptr));
}

void CrazyReelAnticipationManager::playAnticipationOnNextReel()
{
    auto reels = MachineRoom::reels();
    _frame = SlotRoomManager::createClip(AssetRole::BonusAnticipationReelFrame);
    GuiUtils::addChildAtLocation(reels->getReelsOverlayLayer(), _frame, reels->getSymbolLocation(_nextReel, 0));
}

void CrazyRoom::init()
{
    // The base class goes first because the helpers' constructors already use the room: the side
    // reels fetch their clips and the last result, and the anticipation manager subscribes to the
    // reels.
    MachineRoom::init();
    sideReelsManager = make<CrazySideReelsManager>();
    titleManager = make<CrazyTitleManager>();
    reelGroupLockManager = make<CrazyReelGroupLockManager>();
    reelAnticipationManager = make<CrazyReelAnticipationManager>();
}

bool CrazyRoom::hasFeature(Text name)
{
    auto result = state()->getCurrentSpinResult();
    return result && result->getGenericSpinResultFeature(name);
}

// The 500 is a default, which the stage clip can override with its own property. Callers treat 0
// as no step at all.
int CrazyRoom::delayBeforeWin()
{
    if (!hasFeature(kGuaranteedWin))
        return 0;
    auto stage = SlotRoomManager::instance->getMainStageClip();
    return stage->getClientProperty("delay_duration_before_guaranteed_win_win_sequence", 500).toInt();
}

Ref<Signal<>> CrazyBeforeGuaranteedRespinStartsTask::GUARANTEED_RESPIN_STARTS_SIGNAL()
{
    // The signal is created on first use and never destroyed, so the task that dispatches it and
    // its listeners share the same one at any time.
    static auto& signal = *new Ref(make<Signal<>>());
    return signal;
}

Ref<Signal<>> CrazyBeforeCatSecondChanceStartsTask::CAT_SECOND_CHANCE_STARTS_SIGNAL()
{
    static auto& signal = *new Ref(make<Signal<>>());
    return signal;
}

// Decides in the constructor, when the last spin's data is still the current one. If the respin
// isn't of this kind, the sequence stays empty. Otherwise the signal goes first, then the title
// plays the label named after the feature, such as "#CatSecondChance", and the delay leaves time
// to see it.
CrazyRespinNoticeTask::CrazyRespinNoticeTask(Text featureName, Ref<Signal<>> starts)
{
    if (!featureOfRespinToCome(featureName))
        return;
    appendMethod({starts, [starts] { starts->dispatch(); }});
    appendMethod({crazy()->titleManager, &CrazyTitleManager::show, "#" + featureName});
    appendFrameDelay(900);
}

Ref<QuickStopStatus> SlotRoomManagerCrazy::getQuickStopStatus()
{
    if (auto replaced = notifyAspect<Ref<QuickStopStatus>>(machine.hook("getQuickStopStatus")))
        return *replaced;
    // A quick stop is refused until both side reels stand still; after that the base class
    // decides.
    if (!crazy()->sideReelsManager->areAllSideReelsStopped())
        return QuickStopStatus::NotAllowed;
    return MechanicRoomManager::getQuickStopStatus();
}

void SlotRoomManagerCrazy::beforeDispatchingSpinRequest(
    Ref<SlotMachineSpinRequestMessage> message, bool isFreeSpins, bool newSpinSession)
{
    if (notifyAspect(machine.hook("beforeDispatchingSpinRequest"), message, isFreeSpins, newSpinSession))
        return;
    NativeStageMessage::showNotification(
        "leftReelMainGame: " + sideValue(0, false) + " -- rightReelMainGame: " + sideValue(1, false));
    crazy()->sideReelsManager->onBeforeSpinRequest(isFreeSpins);
}

// ---- The reels ----

Ref<ISlotReelView> ReelsManagerCrazy::createDefaultSlotReelView()
{
    if (auto replaced = notifyAspect<Ref<ISlotReelView>>(machine.hook("createDefaultSlotReelView")))
        return *replaced;
    return make<SlotReelView_MechanicalSlot_StopReelButtons>();
}

void ReelsManagerCrazy::refreshCurrentSpinResult(Ref<SpinResult> spinResult)
{
    // The base class takes over the result first; then the side reels are adjusted to it.
    MechanicReelsManager::refreshCurrentSpinResult(spinResult);
    crazy()->sideReelsManager->confirm(spinResult);
}

void ReelsManagerCrazy::beforeSpin() { crazy()->reelGroupLockManager->lockReelsOnCatRespin(); }

Ref<ITask> ReelsManagerCrazy::createBeforeStartSlotSpinTask()
{
    auto tasks = make<TaskSequence>("ReelsManagerCrazy.createBeforeStartSlotSpinTask.tasks");
    tasks->appendMethod({this, &ReelsManagerCrazy::handleTitles});
    // Before the first spin there is no data and nothing to announce. Both notices can be added
    // without a check, since the one that doesn't apply is empty.
    if (MachineRoom::state()->getCurrentSpinData()) {
        tasks->appendTask(make<CrazyBeforeGuaranteedRespinStartsTask>());
        tasks->appendTask(make<CrazyBeforeCatSecondChanceStartsTask>());
    }
    return tasks;
}

void ReelsManagerCrazy::handleTitles()
{
    if (!notifyAspect(machine.hook("handleTitles")))
        crazy()->titleManager->onBeforeStartSlotSpin();
}

Ref<ITask> ReelsManagerCrazy::createPreStopTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("createPreStopTask")))
        return *replaced;
    // Settles the values before the wait, so that reels still turning stop on those of the result.
    crazy()->sideReelsManager->confirm(MachineRoom::state()->getCurrentSpinResult());
    return make<CrazyPreStopTask>();
}

int ReelsManagerCrazy::getSingleReelStopDelays(int reelNumber)
{
    if (auto replaced = notifyAspect<int>(machine.hook("getSingleReelStopDelays"), reelNumber))
        return *replaced;
    // A listener can replace the delay of one reel above, or the whole list in
    // computeSingleReelStopDelays().
    return (*computeSingleReelStopDelays())[reelNumber];
}

Ref<List<int>> ReelsManagerCrazy::computeSingleReelStopDelays()
{
    if (auto replaced = notifyAspect<Ref<List<int>>>(machine.hook("computeSingleReelStopDelays")))
        return *replaced;
    // The parentheses matter: they give four entries of 2500, while braces would give the two
    // entries 4 and 2500.
    return make<List<int>>(std::vector(4, 2500));
}

Ref<ReelStoppingActions> ReelsManagerCrazy::specialStop(int reelNumber)
{
    if (!isSpinHasAnticipation())
        return nullptr;
    auto actions = make<ReelStoppingActions>(reelNumber, "StoppingSpecialReel");
    // Both lists are empty, so this stop names no cells to animate or highlight.
    actions->stopAnimationSymbolLocations = make<Cells>();
    actions->anticipationHighlightSymbolLocations = make<Cells>();
    return actions;
}

// Here the suspense depends on the guaranteed win alone, not on the symbols.
bool ReelsManagerCrazy::hasAnticipation() { return CrazyRoom::hasFeature(kGuaranteedWin); }

bool ReelsManagerCrazy::isAnticipationFrameDisplayed(int reelNumber)
{
    // False unless a listener answers; the machine shows its own frame in
    // performExtraAnticipationHighlight().
    return notifyAspect<bool>(machine.hook("isAnticipationFrameDisplayed"), reelNumber).value_or(false);
}

void ReelsManagerCrazy::performExtraAnticipationHighlight(int reelNumber, Ref<ReelStoppingActions> actions)
{
    if (!notifyAspect(machine.hook("performExtraAnticipationHighlight"), reelNumber, actions))
        crazy()->reelAnticipationManager->playAnticipationOnNextReel();
}

// ---- A win in the main game ----

void RegularSpinHandlerCrazy::appendOwnWinSteps(Ref<TaskSequence> tasks)
{
    // The pause is added only for a guaranteed win; a delay of 0 adds no step.
    if (int delay = CrazyRoom::delayBeforeWin())
        tasks->appendFrameDelay(delay);
}

// Fills the two steps that belong to the machine, the title for Own and the control panel for
// OwnEnd, and leaves all others to the base class.
void RegularSpinHandlerCrazy::appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step)
{
    if (step == MachineSpec::Own)
        tasks->appendMethod({this, &RegularSpinHandlerCrazy::playBigWinTitleAnimation});
    else if (step == MachineSpec::OwnEnd)
        tasks->appendMethod({this, &RegularSpinHandlerCrazy::playControlPanelAnimation});
    else
        MechanicSpinHandler::appendWinStep(tasks, step);
}

Ref<ITask> RegularSpinHandlerCrazy::createBigWin() { return make<CrazyWinAnimationTask>(); }

Ref<ITask> RegularSpinHandlerCrazy::createShowcase(ExtraTaskSource)
{
    // Ignores the source passed in and hands over getWinTask() as a method, not as a finished
    // task.
    return make<GenericSymbolsShowcaseTask_Mechanic>(
        ExtraTaskSource(crazy()->sideReelsManager, &CrazySideReelsManager::getWinTask));
}

void RegularSpinHandlerCrazy::playBigWinTitleAnimation()
{
    if (!notifyAspect(machine.hook("playBigWinTitleAnimation")))
        crazy()->titleManager->playOnBigWin();
}

void RegularSpinHandlerCrazy::playControlPanelAnimation()
{
    if (notifyAspect(machine.hook("playControlPanelAnimation")))
        return;
    // The panel is optional: without the clip, nothing is played.
    if (auto panel = SlotRoomManager::instance->getMainStageClip()->fishRaraClip("controlPanel"))
        ClipUtils::gotoAndPlayIfExists(panel, "#BigWin");
}

Ref<ITask> RegularSpinHandlerCrazy::getShoggleExtraTask()
{
    if (auto replaced = notifyAspect<Ref<ITask>>(machine.hook("getShoggleExtraTask")))
        return *replaced;
    // Puts the frame's animation and the side reels' win into one race, instead of a sequence.
    auto both = make<TaskRace>("RegularSpinHandlerCrazy.getShoggleExtraTask.race");
    both->appendMethod({this, &RegularSpinHandlerCrazy::playFrameAnimationOnBigWin});
    both->appendTask(crazy()->sideReelsManager->getWinTask());
    return both;
}

void RegularSpinHandlerCrazy::playFrameAnimationOnBigWin()
{
    if (!notifyAspect(machine.hook("playFrameAnimationOnBigWin")))
        crazy()->frameAnimationManager->playBigWinAnimation();
}

// ---- The free spins ----

void FreeSpinsHandlerCrazy::prepareGameForFreeSpins(bool onIntroduction)
{
    if (notifyAspect(machine.hook("prepareGameForFreeSpins"), onIntroduction))
        return;
    DrumFreeSpinsHandler::prepareGameForFreeSpins(onIntroduction);
    crazy()->titleManager->prepareForFreeSpins();
    // The transition sound belongs to the introduction only; onFreeSpinsIntroductionComplete()
    // stops it.
    if (onIntroduction)
        SlotSoundPlayer::instance()->playSound("Sound_FreeSpinsTransition");
}

// Plays no music of its own, but silences the background for the introduction.
void FreeSpinsHandlerCrazy::playFreeSpinsIntroMusicIfPossible()
{
    if (!notifyAspect<"FreeSpinsHandler.playFreeSpinsIntroMusicIfPossible">())
        SlotRoomManagerUtils::forceStopGameBackgroundSounds();
}

Ref<TaskSequence> FreeSpinsHandlerCrazy::createTriggerAnimation()
{
    return make<CrazyFreeSpinsAnimationOnSideReelsTask>();
}

void FreeSpinsHandlerCrazy::onFreeSpinsIntroductionComplete()
{
    if (notifyAspect(machine.hook("onFreeSpinsIntroductionComplete")))
        return;
    SlotSoundPlayer::instance()->stopSound("Sound_FreeSpinsTransition", 0.5);
    playFreeSpinsBackgroundSound();
}

// A big win gets its sound and animation before the amount counts up; a smaller one gets the
// symbols' showcase afterwards, here without the side reels. The spin button is enabled ahead of
// both, so the player needn't wait for them.
void FreeSpinsHandlerCrazy::addWinTasks(Ref<TaskSequence> tasks, bool isBig)
{
    if (int delay = CrazyRoom::delayBeforeWin())
        tasks->appendFrameDelay(delay);
    tasks->appendMethod({this, &FreeSpinsHandlerCrazy::enableSpinButton});
    if (isBig) {
        tasks->appendMethod({this, &FreeSpinsHandlerCrazy::playSoundByWinScale, true});
        tasks->appendTask(make<CrazyWinAnimationTask>());
    }
    addTickup(tasks, true);
    if (!isBig)
        tasks->appendTask(make<GenericSymbolsShowcaseTask_Mechanic>());
}

void FreeSpinsHandlerCrazy::prepareGameForMainGame()
{
    if (notifyAspect(machine.hook("prepareGameForMainGame")))
        return;
    DrumFreeSpinsHandler::prepareGameForMainGame();
    // Makes "#MainGame" the resting label again, which would otherwise stay "#FreeSpins" in the
    // spins that follow.
    crazy()->titleManager->prepareForMainGame();
}
