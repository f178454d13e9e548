/*
 * Plays the win of one fire jackpot reward. When the task executes, it builds a sequence of steps
 * from the type of the reward data, runs it, and reports its own completion when the sequence
 * completes. The sub-tasks are created while the sequence is being built, so symbols and views are
 * looked up before the first step runs. Two flags record what is still owed if the task is
 * cancelled: removing the dimmer and paying the reward. Many methods first raise a named hook
 * through which a script can replace them, and a value returned by the hook takes the place of the
 * method's result.
 */
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardWinTask.h"

#include "common/gui/IPlayable.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/RoomState.h"
#include "data/promotion/RewardPayloads.h"
#include "data/slot/SpinResult.h"
#include "data/slot/SymbolId.h"
#include "data/slot/WinScale.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/hiddenobjects/HiddenObjectsManager.h"
#include "ui/hiddenobjects/HiddenObjectsObjectOnScreenTask.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotView.h"
#include "v00/ui/slot/controls/FreeSpinsMessageAreaAbstract.h"
#include "v00/ui/slot/controls/LedPanelView.h"
#include "v00/ui/slot/controls/SlotMessageArea.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotRewardView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotViewManager.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotWinPopup.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotWinTask.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/features/firejackpot/dollarBall/DollarBallSlotMachine.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/WinPaintLayer.h"

static Ref<SlotRoomFireJackpotPm> model() { return SlotRoomFireJackpotPm::instance; }

static Ref<FireJackpotViewManager> views()
{
    return SlotRoomManager::instance->slotMainStage()->fireJackpotViewManager();
}

// ---- One reward ----

FireJackpotRewardWinTask::FireJackpotRewardWinTask(Ref<FireJackpotRewardData> data)
    : _fireJackpotRewardData(data), slotReelsManager(SlotRoomManager::instance->slotReelsManager()),
      _slotMainStage(SlotRoomManager::instance->slotMainStage())
{
}

// Looks the view up on each call instead of keeping it. Callers have to handle null.
Ref<FireJackpotView> FireJackpotRewardWinTask::jackpotView() const
{
    return views()->findJackpotViewById(_fireJackpotRewardData->fireJackpotId);
}

Ref<FireJackpotConfiguration> FireJackpotRewardWinTask::getConfiguration()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.getConfiguration", Ref<FireJackpotConfiguration>>(this))
        return *replaced;
    return model()->findJackpotConfigurationById(_fireJackpotRewardData->fireJackpotId);
}

// Only a configuration can hold the task back. If the jackpot has none, the task wants to start.
bool FireJackpotRewardWinTask::wantsToStart(Ref<ExecutionContext> context)
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.wantsToStart", bool>(this, context))
        return *replaced;
    auto configuration = views()->findJackpotConfigurationById(_fireJackpotRewardData->fireJackpotId);
    return !configuration || configuration->wantsToStartOnFireJackpotRewardWinTask();
}

// Builds the whole sequence before running any of it. The start and completion notifications
// enclose all other steps, and the title is off from before the small slot machine's task until
// after the part that depends on the reward's type.
void FireJackpotRewardWinTask::executeImpl(Ref<ExecutionContext> context)
{
    if (notifyAspect<"FireJackpotRewardWinTask.executeImpl">(this, context))
        return;
    // The member lets dispose() destroy the sequence when the task is cancelled.
    auto tasks = _tasks = FireJackpotWinTask::createSequence("FireJackpotRewardWinTask.executeImpl.tasks");
    tasks->appendMethod({this, &FireJackpotRewardWinTask::notifyTaskStarted});
    tasks->appendMethod({this, &FireJackpotRewardWinTask::disableTitle});
    tasks->appendTask(createDollarBallWinTask());
    // Data of a type that matches none of these branches adds no step, so the sequence goes
    // straight from the small slot machine to enabling the title again.
    if (as<BetFactorFireJackpotRewardData>(_fireJackpotRewardData))
        tasks->appendTask(createBetFactorTask());
    else if (as<MiniGameFireJackpotRewardData>(_fireJackpotRewardData))
        tasks->appendTask(createMiniGameTask());
    else if (as<PlayerProgressiveJackpotFireJackpotRewardData>(_fireJackpotRewardData))
        tasks->appendTask(createPlayerProgressiveJackpotTask());
    else if (as<BetProgressiveJackpotFireJackpotRewardData>(_fireJackpotRewardData))
        tasks->appendTask(createBetProgressiveJackpotTask());
    tasks->appendMethod({this, &FireJackpotRewardWinTask::enableTitle});
    tasks->appendMethod({this, &FireJackpotRewardWinTask::notifyTaskCompleted});
    // The listener is added before the sequence is executed, so that it also catches a sequence
    // that completes at once.
    tasks->getCompleteSignal()->addOnce(this, &FireJackpotRewardWinTask::onComplete);
    // By now the sequence is complete and stored in _tasks. If a script handles this hook, the
    // sequence is not started here.
    if (!notifyAspect<"FireJackpotRewardWinTask.before">(this))
        tasks->execute();
}

void FireJackpotRewardWinTask::notifyTaskStarted()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.notifyTaskStarted">(this))
        model()->rewardWinTaskStartedSignal()->dispatch(_fireJackpotRewardData);
}

void FireJackpotRewardWinTask::disableTitle()
{
    // The hook comes first in the condition, so a script is asked even if there is no title.
    if (!notifyAspect<"FireJackpotRewardWinTask.disableTitle">(this) && views()->indicationTitle)
        views()->indicationTitle->enabled = false;
}

void FireJackpotRewardWinTask::enableTitle()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.enableTitle">(this) && views()->indicationTitle)
        views()->indicationTitle->enabled = true;
}

void FireJackpotRewardWinTask::notifyTaskCompleted()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.notifyTaskCompleted">(this))
        model()->rewardWinTaskCompletedSignal()->dispatch(_fireJackpotRewardData);
}

void FireJackpotRewardWinTask::onComplete()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.onComplete">(this))
        dispatchComplete();
}

// Cancelling cleans up but does not dispatch completion. That happens only in onComplete().
void FireJackpotRewardWinTask::cancel()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.cancel">(this))
        dispose();
}

// Settles whatever the interrupted sequence still owed. Each member is reset before it is acted
// on, so a second call finds nothing left to do. For example, a bet factor reward that is
// cancelled during its win sound is paid here, but once addToUserBalanceModel() has run, _pays is
// false and this function pays nothing.
void FireJackpotRewardWinTask::dispose()
{
    if (notifyAspect<"FireJackpotRewardWinTask.dispose">(this))
        return;
    DestroyUtils::destroy(std::exchange(_tasks, nullptr));
    if (std::exchange(_isDimming, false))
        slotReelsManager->uninstallDimmer();
    if (std::exchange(_pays, false))
        _fireJackpotRewardData->credit();
}

// ---- Tasks for each type of reward ----

Ref<ITask> FireJackpotRewardWinTask::createDollarBallWinTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.createDollarBallWinTask", Ref<ITask>>(this))
        return *replaced;
    // Machines are matched by the reward's program name. Without a matching one, the sequence
    // receives a task that does nothing, so the caller needs no null check.
    if (auto machine = findDollarBallView(jackpotView()))
        return machine->createWinTask(_fireJackpotRewardData);
    return make<NoOpTask>();
}

Ref<IDollarBallView> FireJackpotRewardWinTask::findDollarBallView(Ref<FireJackpotView> fireJackpotView)
{
    if (auto replaced =
            notifyAspect<"FireJackpotRewardWinTask.findDollarBallView", Ref<IDollarBallView>>(this, fireJackpotView))
        return *replaced;
    return fireJackpotView ? fireJackpotView->findDollarBallView(_fireJackpotRewardData->programName) : nullptr;
}

// Creates the steps for a reward that multiplies the bet: the sound, the payment, the count-up of
// the win and the symbol animations, in this order.
Ref<ITask> FireJackpotRewardWinTask::createBetFactorTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.createBetFactorTask", Ref<ITask>>(this))
        return *replaced;
    // _pays stays false on this path, so that cancelling does not pay a reward which the machine
    // pays itself.
    if (!jackpotView())
        return make<NoOpTask>();
    // Set while the sequence is being built, not when it pays. A cancellation at any moment before
    // addToUserBalanceModel() therefore still credits the reward.
    _pays = true;
    auto tasks = FireJackpotWinTask::createSequence("FireJackpotRewardWinTask.createBetFactorTask.tasks");
    tasks->appendMethod({this, &FireJackpotRewardWinTask::playBetFactorWinSound});
    tasks->appendMethod({this, &FireJackpotRewardWinTask::addToUserBalanceModel});
    tasks->appendMethod({this, &FireJackpotRewardWinTask::tickupWinAmount});
    // The symbols are collected now, from what the reels show at this moment. Those without the
    // specific label play the general "#Win".
    tasks->appendTask(createSymbolsRace("createBetFactorTask", "#Win_BetFactor", "#Win", false));
    markResultIfWholeWin();
    return tasks;
}

// If the reward is the whole win of the spin, the display of that win shows the same coins a second time.
void FireJackpotRewardWinTask::markResultIfWholeWin()
{
    // Compares the whole win of the spin with this reward. If both are 500, the result is marked.
    // If the spin won 800 and the reward is 500, other wins contributed 300, and the result stays
    // as it is.
    auto result = SlotMachinePm::instance->roomState()->getCurrentSpinResult();
    if (result->winAmount != _fireJackpotRewardData->winAmount)
        return;
    auto configuration = getConfiguration();
    // Muting is up to the art's configuration, which decides by reward and win scale. Without a
    // configuration the sound stays on.
    if (configuration && configuration->shouldMuteWinScale(_fireJackpotRewardData->programName, result->getWinScale()))
        result->putLocalProperty("muteSoundByWinScale", "true");
    if (result->getWinScale()->isBigOrAbove())
        result->putLocalProperty("shouldResetTickupBeforeStarting", "true");
}

// Creates the steps that lead into the mini-game. It leaves _pays false, so dispose() credits
// nothing for this type.
Ref<ITask> FireJackpotRewardWinTask::createMiniGameTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.createMiniGameTask", Ref<ITask>>(this))
        return *replaced;
    auto data = as<MiniGameFireJackpotRewardData>(_fireJackpotRewardData)->miniGameData;
    // Hidden objects are revealed by their own manager's queue. This sequence neither waits for
    // them nor plays a sound or symbol animation for them.
    if (auto hidden = as<HiddenObjectsMiniGameData>(data)) {
        HiddenObjectsManager::instance->enqueueRevealTask(hidden);
        return make<NoOpTask>();
    }
    auto game = data ? MiniGameTaskFactory::createMiniGamePopupOrTask("FireJackpot", data) : nullptr;
    // Without a playable game, the sound and the symbol animations are left out too, since they
    // only introduce the game.
    if (!game || as<NoOpTask>(game))
        return make<NoOpTask>();
    auto tasks = FireJackpotWinTask::createSequence("FireJackpotRewardWinTask.createMiniGameTask.tasks");
    tasks->appendMethod({this, &FireJackpotRewardWinTask::playMiniGameWinSound});
    tasks->appendTask(createSymbolsRace("createMiniGameTask", "#Win_MiniGame", "#Win", false));
    tasks->appendTask(game);
    return tasks;
}

Ref<ITask> FireJackpotRewardWinTask::createPlayerProgressiveJackpotTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.createPlayerProgressiveJackpotTask", Ref<ITask>>(this))
        return *replaced;
    return createProgressiveTask("createPlayerProgressiveJackpotTask", "#Win_Jackpot");
}

Ref<ITask> FireJackpotRewardWinTask::createBetProgressiveJackpotTask()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.createBetProgressiveJackpotTask", Ref<ITask>>(this))
        return *replaced;
    return createProgressiveTask("createBetProgressiveJackpotTask", "#Win_BetProgressiveJackpot");
}

// Shared by both progressive types, which differ in the symbol label. The operation only serves to
// name the sequence and the race.
Ref<ITask> FireJackpotRewardWinTask::createProgressiveTask(Text operation, Text symbolLabel)
{
    auto tasks = FireJackpotWinTask::createSequence("FireJackpotRewardWinTask." + operation + ".tasks");
    auto view = as<ProgressiveFireJackpotRewardView>(views()->findRewardViewByRewardProgramNameAndFireJackpotId(
        _fireJackpotRewardData->programName, _fireJackpotRewardData->fireJackpotId));
    // The empty sequence lets the outer one continue. _pays is still false here, so this task does
    // not pay a reward that it has no view for.
    if (!view)
        return tasks;
    _pays = true;
    // The same label is passed twice, so there is no fallback: symbols without it are left out of
    // the race.
    auto win = createSymbolsRace(operation, symbolLabel, symbolLabel, view->shouldInstallDimmerSymbolsWinAnimation());
    // The reward view's own win animation runs in the same race as the symbols.
    win->appendTask(view->getWinTask());
    // The LED panel plays its jackpot animation until the popup and the reset are over. Only then
    // is the win counted up in the message area.
    tasks->appendMethod({this, &FireJackpotRewardWinTask::updateLedPanel});
    appendProgressiveSteps(tasks, view, win);
    tasks->appendMethod({this, &FireJackpotRewardWinTask::idleLedPanel});
    tasks->appendMethod({this, &FireJackpotRewardWinTask::tickupWinAmount});
    return tasks;
}

// The order matters: the amount is counted up first, the dimmer encloses only the win animation,
// and the reset comes after the payment. With the dimmer this appends seven steps, without it
// five.
void FireJackpotRewardWinTask::appendProgressiveSteps(
    Ref<TaskSequence> tasks, Ref<ProgressiveFireJackpotRewardView> view, Ref<ITask> win)
{
    // createProgressiveTask() asks the view the same question when it decides whether to raise the
    // symbols. Both answers have to agree, or raised symbols and dimmer would not go together.
    bool dims = view->shouldInstallDimmerSymbolsWinAnimation();
    tasks->appendMethod({view, &ProgressiveFireJackpotRewardView::fastTickup, _fireJackpotRewardData->winAmount});
    if (dims)
        tasks->appendMethod({this, &FireJackpotRewardWinTask::installDimmer});
    tasks->appendTask(win);
    if (dims)
        tasks->appendMethod({this, &FireJackpotRewardWinTask::uninstallDimmer});
    tasks->appendTask(make<FireJackpotWinPopup>(_fireJackpotRewardData, view->sounds()));
    // Pays the reward if no popup has done so.
    tasks->appendMethod({_fireJackpotRewardData, &FireJackpotRewardData::credit});
    tasks->appendTask(view->getResetTask());
}

// ---- Steps ----

Ref<List<Ref<ReelSymbol>>> FireJackpotRewardWinTask::findZedSymbols()
{
    if (auto replaced = notifyAspect<"FireJackpotRewardWinTask.findZedSymbols", Value>(this))
        return listOf<ReelSymbol>(*replaced);
    // The underscore at the end keeps ids apart that begin alike: the name for id 1 ends in "_1_",
    // which does not occur in a symbol name that contains "_12_".
    Text name = SymbolId::FireJackpotZed->symbolName + "_" + _fireJackpotRewardData->fireJackpotId + "_";
    auto found = make<List<Ref<ReelSymbol>>>();
    for (int reel = 0; reel < slotReelsManager->getReelCount(); ++reel)
        for (int line = 0; line < slotReelsManager->getLineCount(); ++line) {
            auto symbol = slotReelsManager->getReelSymbolRL(reel, line);
            if (!symbol)
                continue;
            // Stored for each symbol present, matching or not, and overwritten on each call,
            // because a symbol may have moved since the last one. createSymbolsRace() reads it to
            // find the symbol's cell.
            symbol->properties()->put(LOCATION_PROPERTY_KEY, make<SymbolLocation>(reel, line));
            auto id = symbol->symbolId;
            // A matrix symbol is compared by the name of its root symbol, because its own name is
            // that of a part.
            if ((id->isMatrixSymbol() ? id->matrixRootSymbol() : id->symbolName).contains(name))
                found->push(symbol);
        }
    return found;
}

// Collects the symbols and builds the race immediately. If no symbol can play either label, the
// race is returned without any playables.
Ref<TaskRace> FireJackpotRewardWinTask::createSymbolsRace(Text operation, Text label, Text otherLabel, bool aboveDimmer)
{
    auto race = make<TaskRace>("FireJackpotRewardWinTask." + operation + ".race");
    for (auto symbol : findZedSymbols()) {
        auto playable = symbol->getPlayable();
        Text played = playable->hasLabel(label) ? label : otherLabel;
        // A machine may have removed the symbol from the stage, where its animation would never end.
        if (!playable->hasLabel(played) || !playable->displayObject()->stage())
            continue;
        race->appendPlayable(playable, played);
        // Moves the symbol's animation to the win paint layer, at the symbol's own cell, so that
        // the dimmer does not cover it. This happens when the race is created, which is before the
        // dimmer is installed.
        if (auto cell = symbol->properties()->getValue(LOCATION_PROPERTY_KEY).as<SymbolLocation>(); cell && aboveDimmer)
            slotReelsManager->getWinPaintLayer()->getReelSymbolSprite(cell)->addAttachedChild(
                playable->displayObject());
    }
    return race;
}

void FireJackpotRewardWinTask::installDimmer()
{
    if (notifyAspect<"FireJackpotRewardWinTask.installDimmer">(this))
        return;
    // Set only if this task installs the dimmer itself. If a script does it instead, dispose()
    // leaves that dimmer alone.
    _isDimming = true;
    slotReelsManager->installDimmer(0.3);
}

void FireJackpotRewardWinTask::uninstallDimmer()
{
    if (notifyAspect<"FireJackpotRewardWinTask.uninstallDimmer">(this))
        return;
    // Cleared so that a later dispose() does not uninstall the dimmer a second time.
    _isDimming = false;
    slotReelsManager->uninstallDimmer(0.1);
}

void FireJackpotRewardWinTask::updateLedPanel()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.updateLedPanel">(this))
        _slotMainStage->ledPanelView()->playJackpotAnimation();
}

void FireJackpotRewardWinTask::idleLedPanel()
{
    if (!notifyAspect<"FireJackpotRewardWinTask.idleLedPanel">(this))
        _slotMainStage->ledPanelView()->startIdle();
}

void FireJackpotRewardWinTask::playBetFactorWinSound()
{
    if (notifyAspect<"FireJackpotRewardWinTask.playBetFactorWinSound">(this))
        return;
    // A jackpot view has no sounds until its package is loaded, so both the view and its sounds
    // are checked.
    if (auto view = jackpotView(); view && view->sounds())
        view->sounds()->BetFactorWin->play();
}

void FireJackpotRewardWinTask::playMiniGameWinSound()
{
    if (notifyAspect<"FireJackpotRewardWinTask.playMiniGameWinSound">(this))
        return;
    if (auto view = jackpotView(); view && view->sounds())
        view->sounds()->MiniGameWin->play();
}

void FireJackpotRewardWinTask::addToUserBalanceModel()
{
    // A script that replaces this step decides itself how to pay.
    _pays = false;
    if (!notifyAspect<"FireJackpotRewardWinTask.addToUserBalanceModel">(this))
        _fireJackpotRewardData->credit();
}

// Used for bet factor and progressive rewards alike, although the setting for the duration is
// named after the former.
void FireJackpotRewardWinTask::tickupWinAmount()
{
    if (notifyAspect<"FireJackpotRewardWinTask.tickupWinAmount">(this))
        return;
    auto configuration = getConfiguration();
    double duration = configuration ? configuration->getBetFactorWinTickupDuration()
                                    : FireJackpotConfiguration::DEFAULT_TICKUP_DURATION;
    // Adds the reward to what the message area already shows, so that earlier wins of the spin are
    // kept. With 200 on display and a reward of 300, the amount is 500.
    double amount = _fireJackpotRewardData->winAmount + _slotMainStage->slotMessageArea()->currentWinAmount();
    if (SlotView::currentView() == SlotView::Main)
        _slotMainStage->slotMessageArea()->tickupWinAmount(amount, duration);
    else
        _slotMainStage->freeSpinsMessageArea()->tickupByAmount(amount, duration);
}
