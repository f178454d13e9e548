/*
 * Runs a small slot machine inside a fire jackpot's view and builds the tasks that play its win
 * animations. The constructor reads the symbols from the view, builds the reels and connects to
 * the room's signals. When the room starts a spin, the reels start and _awaitsResult is set. The
 * first stop signal from the room clears it, chooses a line and stops the reels on that line one
 * after the other. Start and stop tasks share _sequence, so the old sequence must be ended before
 * a new one replaces it. _line always has to be chosen before the reels are stopped or put to
 * rest, because both read it.
 */
#include "v00/ui/slot/features/firejackpot/dollarBall/DollarBallSlotMachine.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ClipUtils.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "pm/NewTotalBetManager.h"
#include "starpak/ui/RaraClip.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotConfiguration.h"
#include "v00/ui/slot/features/firejackpot/FireJackpotView.h"
#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"

static constinit Log logger(DollarBallSlotMachine::record);

static Value entryOf(const Value& map, const Text& key) { return FireJackpotConfiguration::entryOf(map, key); }

Ref<DollarBallReelSymbolDefinition> DollarBallReelSymbolDefinition::findByProgramName(
    Ref<Definitions> definitions, Text programName)
{
    // A missing name must find nothing. Symbols without a reward have a null or empty name
    // themselves and could otherwise match it.
    return firstIn(definitions,
        [&](DollarBallReelSymbolDefinition& symbol) { return programName && symbol.rewardProgramName == programName; });
}

// ---- A reel ----

DollarBallSlotMachineReelView::DollarBallSlotMachineReelView(
    Ref<RaraClip> clip, Ref<DollarBallReelSymbolDefinition::Definitions> definitions, Value configuration)
{
    // A value that isn't above 0, NaN included, gives way to the default.
    auto setting = [&](const char* key, double otherwise) {
        double value = entryOf(configuration, key).toNumber();
        return value > 0 ? value : otherwise;
    };
    auto ring = make<Container>();
    for (auto definition : definitions) {
        auto symbol = make<RaraClip>();
        symbol->constructRaraClip(clip->pak(), definition->clipDefinition, true);
        symbol->setName(definition->symbolName);
        _symbols->push(symbol);
        ring->addChild(symbol);
    }
    // The defaults are measured after all symbols have been added to the ring. They are at least
    // 1, so an empty ring still gives a usable mask and step.
    double width = setting("width", std::max(ring->width(), 1.));
    _height = setting("height", std::max(ring->height(), 1.));
    _speed = setting("speed", 12);
    _stopSeconds = setting("stopDuration", 0.25);
    clip->addChild(ring);
    // The mask is centred on the clip's origin: a width of 80 and a height of 60 show the area
    // from (-40, -30) to (40, 30). It hides the parts of the symbols that stick out while the reel
    // moves.
    GuiUtils::setMaskByMode(ring, {-width / 2, -_height / 2, width, _height});
}

void DollarBallSlotMachineReelView::setPosition(double position)
{
    _position = position;
    for (int i = 0; i < _symbols->size(); ++i) {
        // The remainder is the shortest signed distance around the ring, so the position can grow
        // without limit. With 5 symbols and position 5.25, symbol 0 gets 0.25 and symbol 1 gets
        // -0.75, so both are partly visible. Symbol 2 gets -1.75 and is hidden.
        double offset = std::remainder(position - i, _symbols->size());
        _symbols[i]->setVisible(std::abs(offset) < 1);
        if (_symbols[i]->visible())
            _symbols[i]->setY(offset * _height);
    }
}

int DollarBallSlotMachineReelView::placeOf(Text symbolName) const
{
    // A name that isn't on the reel leads to place 0, the first symbol.
    return std::max(_symbols->indexOf(firstIn(_symbols, [&](auto& symbol) { return symbol.name() == symbolName; })), 0);
}

void DollarBallSlotMachineReelView::halt()
{
    // The member is cleared before the tween is killed, so it never refers to a dead one. Without
    // a motion, nothing happens.
    if (auto motion = std::exchange(_motion, nullptr))
        motion->kill();
}

void DollarBallSlotMachineReelView::spin()
{
    // The spin has no end of its own. It is a linear tween that is far longer than any spin needs,
    // and halt() ends it. At the default speed of 12, its goal lies 43,200 symbols ahead.
    constexpr double kLongestSpinSeconds = 3600;
    halt();
    _motion = Tween::to(
        this, kLongestSpinSeconds, {{"position", _position + _speed * kLongestSpinSeconds}}, {Easing::linear});
}

void DollarBallSlotMachineReelView::stopOn(Ref<Signal<>> stopped, Text symbolName)
{
    halt();
    // The reel moves on by at least one symbol.
    double count = std::max(_symbols->size(), 1), place = placeOf(symbolName);
    // This is the nearest position from _position + 1 onwards at which the symbol is centred. With
    // 5 symbols, place 2 and position 11.3, the quotient 2.06 is rounded up to 3 and the goal is
    // 17. From position 10.9 the goal is 12.
    double goal = place + count * std::ceil((_position + 1 - place) / count);
    // The easing runs a little past the goal and comes back, so the reel seems to snap into place.
    _motion = Tween::to(this, _stopSeconds, {{"position", goal}}, {Easing::backOut});
    _motion->completed->add(stopped, &Signal<>::dispatch);
}

Ref<ITask> DollarBallSlotMachineReelView::createStatTask()
{
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &DollarBallSlotMachineReelView::spin});
    // The delay only holds back the end of the task while the reel keeps turning. In the machine's
    // sequence it also separates the start of one reel from the next.
    tasks->appendFrameDelay(60);
    return tasks;
}

Ref<ITask> DollarBallSlotMachineReelView::createStopTask(Text symbolName)
{
    // The task passes its own signal as the first argument of stopOn() and ends when that signal
    // is dispatched, which happens when the tween completes.
    return MethodTask::createAsync({this, &DollarBallSlotMachineReelView::stopOn}, arrayOf(symbolName));
}

void DollarBallSlotMachineReelView::gotoStoppedOnResult(Text symbolName)
{
    // A tween that is still running would move the reel away from the result again.
    halt();
    setPosition(placeOf(symbolName));
}

// ---- The pay table ----

ReelsPayTable::ReelsPayTable(Ref<RaraClip> view, Ref<FireJackpot> fireJackpot) : _view(view), _fireJackpot(fireJackpot)
{
}

void ReelsPayTable::show()
{
    ClipUtils::gotoVisible(_view, true, true);
    // The amounts are filled in each time the table opens, so they match the bet at that moment.
    process();
}

void ReelsPayTable::hide(bool animate) { ClipUtils::gotoVisible(_view, false, animate); }

void ReelsPayTable::process()
{
    _closeButton = _view->fishSmartButton("closeButton", {this, &ReelsPayTable::close});
    // Only rewards that multiply the bet are listed, and one without a row in the art is skipped.
    // A total bet of 200 and a factor of 50 give 10,000.
    for (auto reward : listOf<BetFactorFireJackpotReward>(_fireJackpot->rewards))
        if (auto row = _view->fishRaraClip("reward_" + reward->programName))
            ContainerUtils::updateSmartTextFieldNumber(
                row, "winAmountLabel", NewTotalBetManager::instance->totalBet() * reward->betFactor);
}

void ReelsPayTable::destroy() { _closeButton = DestroyUtils::destroy(_closeButton); }

// ---- The machine ----

DollarBallSlotMachine::DollarBallSlotMachine(Ref<FireJackpotView> fireJackpotView, Ref<RaraClip> view)
    : _view(view), _fireJackpotView(fireJackpotView), _fireJackpotId(fireJackpotView->fireJackpot()->id),
      _configuration(view->getClientProperty("json_configuration"))
{
    // Must come before the reels are built, because each reel creates its clips from these
    // definitions.
    readSymbols();
    // Without symbols there are no reels and _numReels stays 0, so the loops over the reels do
    // nothing. Otherwise at most 100 reels are built, and their settings are counted from 0 in the
    // order of the clips: the first one reads "reel_0".
    if (!_symbolDefinitions->isEmpty())
        for (auto clip : view->fishClipsByIndex("reel_")->slice(0, 100))
            _reels->push(make<DollarBallSlotMachineReelView>(
                clip, _symbolDefinitions, entryOf(_configuration, Text("reel_") + _numReels++)));
    // The reels need a line before they can rest on it, and coming to rest also gives the symbols
    // their first positions.
    chooseLine(nullptr);
    comeToRest();
    if ((_payTableButton = view->fishSmartButton("payTableButton"))) {
        _payTable = make<ReelsPayTable>(view->fishRaraClip("payTable"), fireJackpotView->fireJackpot());
        _payTable->hide(false);
        _payTableButton->clicked()->add(_payTable, &ReelsPayTable::show);
    }
    SlotRoomSignals::instance->gameStateChanged()->add(this, &DollarBallSlotMachine::onGameStateChanged);
    NewTotalBetManager::instance->betChanged()->add(this, &DollarBallSlotMachine::onBetChanged);
    // The signal reports only later changes, so the current bet is applied by hand. This also
    // connects the spin signals if the bet qualifies.
    onBetChanged(NewTotalBetManager::instance->totalBet());
}

void DollarBallSlotMachine::readSymbols()
{
    constexpr std::string_view kPrefix = "symbol_";
    auto holder = _view->fishRaraClip("symbolDefinitions");
    if (!holder)
        return;
    for (int i = 0; i < holder->numChildren(); ++i) {
        auto child = as<RaraClip>(holder->getChildAt(i));
        if (!child || !child->name() || !child->name().startsWith(kPrefix))
            continue;
        auto symbol = make<DollarBallReelSymbolDefinition>();
        // A child named "symbol_Seven" becomes the symbol "Seven", and its reward is the
        // "rewardName" under "symbols" and "Seven" in the configuration.
        symbol->symbolName = child->name().substring(kPrefix.size());
        symbol->rewardProgramName =
            entryOf(entryOf(entryOf(_configuration, "symbols"), symbol->symbolName), "rewardName").to<Text>();
        // The definition is kept instead of the clip, because every reel needs a clip of its own.
        symbol->clipDefinition = child->definition();
        _symbolDefinitions->push(symbol);
    }
    // The children serve only as templates. They are removed after the loop, since removing them
    // inside it would shift the indices.
    holder->removeAll();
    holder->setVisible(false);
}

void DollarBallSlotMachine::destroy()
{
    // Callbacks end first, because a signal that arrived later would work with reels that are
    // already destroyed.
    endCallbacks(this);
    endSequence();
    DestroyUtils::destroyAll(_reels);
    _winAmount = DestroyUtils::destroy(_winAmount);
    _payTable = DestroyUtils::destroy(_payTable);
    _payTableButton = DestroyUtils::destroy(_payTableButton);
}

bool DollarBallSlotMachine::isRewardSupportedInView(Text rewardProgramName)
{
    return bool(DollarBallReelSymbolDefinition::findByProgramName(_symbolDefinitions, rewardProgramName));
}

bool DollarBallSlotMachine::isQualified(double totalBet) const
{
    // Looks for a symbol that speaks against the bet: its reward is unknown to the jackpot or
    // needs a higher bet. With minimum bets of 100 and 500, a total bet of 200 doesn't qualify.
    // Symbols without a reward don't count, so a machine that has no others qualifies at every
    // bet.
    return !firstIn(_symbolDefinitions, [&](DollarBallReelSymbolDefinition& symbol) {
        if (isBlank(symbol.rewardProgramName))
            return false;
        auto reward = _fireJackpotView->fireJackpot()->getRewardByProgramName(symbol.rewardProgramName);
        return !reward || totalBet < reward->minBetToQualify;
    });
}

void DollarBallSlotMachine::onBetChanged(double totalBet)
{
    auto reels = SlotRoomManager::instance->slotReelsManager();
    bool qualifies = isQualified(totalBet);
    if (qualifies) {
        reels->slotSpinTaskStarting()->add(this, &DollarBallSlotMachine::onSpinStarted);
        reels->reelStopping()->add(this, &DollarBallSlotMachine::onReelStopping);
        reels->allSlotReelsStopped()->add(this, &DollarBallSlotMachine::onFireJackpotUpdated);
    } else {
        reels->slotSpinTaskStarting()->remove(this, &DollarBallSlotMachine::onSpinStarted);
        reels->reelStopping()->remove(this, &DollarBallSlotMachine::onReelStopping);
        reels->allSlotReelsStopped()->remove(this, &DollarBallSlotMachine::onFireJackpotUpdated);
    }
    // The room waits for the end of the win animation, so it must not be interrupted.
    if (Text label = _view->currentHashFrameLabel(); _view->isPlaying() && label && label.startsWith("#Win_"))
        return;
    // A spin that is under way goes on if the new bet still qualifies. If it doesn't, the stop
    // signals were disconnected above, so the reels have to be stopped here.
    if (!qualifies || !_awaitsResult)
        comeToRest();
    // comeToRest() has cleared the flag if the bet doesn't qualify, so "#Disabled" is shown even
    // in the middle of a spin.
    if (!_awaitsResult)
        _view->gotoAndStopIfExists(qualifies ? "#Ready" : "#Disabled");
}

// ---- The machine's spins ----

void DollarBallSlotMachine::onSpinStarted()
{
    _winningReward = nullptr;
    _awaitsResult = true;
    endSequence();
    auto tasks = _sequence = make<TaskSequence>();
    tasks->appendClipPlay(_view, "#Spin");
    for (auto reel : _reels)
        tasks->appendTask(reel->createStatTask());
    // If the hook returns true, starting the tasks is left to it.
    if (!notifyAspect<"ReelsDollarBallView.onSpinStarted">(this, tasks))
        tasks->execute();
}

void DollarBallSlotMachine::onReelStopping(int reelNumber)
{
    // The whole machine stops with the room's first reel, and the signals for the other reels are
    // ignored.
    if (reelNumber == 0)
        onFireJackpotUpdated();
}

// Also called when all reels have stopped, because the first reel may not spin in a respin.
void DollarBallSlotMachine::onFireJackpotUpdated()
{
    // The first reel and the end of all reels both lead here. Clearing the flag at once lets only
    // the first of these calls choose a result.
    if (!std::exchange(_awaitsResult, false))
        return;
    auto data = SlotRoomFireJackpotPm::instance->fireJackpotSpinData();
    if (notifyAspect<"ReelsDollarBallView.onFireJackpotUpdated">(this, data))
        return;
    // Rewards that were already presented count as no win, so the machine stops on a mixed line.
    auto wins = data && !data->wasPresented ? data->winningRewards : nullptr;
    // Only the first matching reward decides the line. Wins of other jackpots, or without a symbol
    // on these reels, are passed over.
    stopOnReward(firstIn(wins,
        [&](auto& win) { return win.fireJackpotId == _fireJackpotId && isRewardSupportedInView(win.programName); }));
}

void DollarBallSlotMachine::stopOnReward(Ref<FireJackpotRewardData> reward)
{
    // The line must be chosen first, because each stop task below is created with its symbol name.
    chooseLine(_winningReward = reward);
    logger.debug("RESULT: {0}", CollectionUtils::join(_line));
    // Otherwise a reel that hasn't started yet would start after it was stopped.
    endSequence();
    auto tasks = _sequence = make<TaskSequence>();
    // The tasks run in sequence, so a reel keeps turning until the one before it has stopped. With
    // the default of 0.25 seconds, three reels take about 0.75 seconds.
    for (int reel = 0; reel < _numReels; ++reel)
        tasks->appendTask(_reels[reel]->createStopTask(_line[reel]));
    tasks->appendClipPlay(_view, reward ? "#Stopped_For_Win" : "#Stopped_For_NoWin");
    if (!notifyAspect<"ReelsDollarBallView.stopOnReward">(this, tasks))
        tasks->execute();
}

// Needed for a spin that the server has refused, because the room's reels dispatch no signal then.
void DollarBallSlotMachine::onGameStateChanged()
{
    if (_awaitsResult && SlotRoomManager::instance->isMainGameStateIdle()) {
        // This path doesn't go through onFireJackpotUpdated(), so it has to clear the flag itself.
        // Otherwise a later signal would stop the reels a second time.
        _awaitsResult = false;
        stopOnReward(nullptr);
    }
}

void DollarBallSlotMachine::chooseLine(Ref<FireJackpotRewardData> reward)
{
    auto& line = _line->items();
    line.resize(size_t(_numReels));
    if (reward) {
        // The reward must have a symbol here, since the search result is dereferenced. Both
        // callers that pass a reward check this with isRewardSupportedInView().
        std::ranges::fill(line,
            DollarBallReelSymbolDefinition::findByProgramName(_symbolDefinitions, reward->programName)->symbolName);
        return;
    }
    // Equal symbols would look like a win, so the line is drawn again until it is mixed. With a
    // single reel or a single symbol that can't happen, so the loop gives up after 100 attempts
    // and keeps the last line.
    for (int attempt = 0; attempt < 100; ++attempt) {
        for (auto& name : line)
            name = _symbolDefinitions[CollectionUtils::randomIndex(_symbolDefinitions->size())]->symbolName;
        if (std::ranges::any_of(line, [&](auto& name) { return name != line[0]; }))
            return;
    }
}

// Reels that are already turning aren't stopped by this. The stop tasks or comeToRest() do that.
void DollarBallSlotMachine::endSequence() { DestroyUtils::destroy(std::exchange(_sequence, nullptr)); }

void DollarBallSlotMachine::comeToRest()
{
    _awaitsResult = false;
    // Must come before the reels are placed, or a start task that is still waiting could set a
    // reel in motion again.
    endSequence();
    for (int reel = 0; reel < _numReels; ++reel)
        _reels[reel]->gotoStoppedOnResult(_line[reel]);
}

Ref<ITask> DollarBallSlotMachine::createWinTask(Ref<FireJackpotRewardData> rewardData)
{
    Text label = "#Win_" + rewardData->programName;
    // A clip that isn't on the stage doesn't play, so the task would never end.
    if (!_view->hasLabel(label) || !_view->stage())
        return make<NoOpTask>();
    // After a quick stop, the reels may still be spinning. If two rewards were won, they show the first one.
    if (isRewardSupportedInView(rewardData->programName))
        chooseLine(rewardData);
    // Uses the line chosen just above, or keeps the current one if the reward has no symbol here.
    comeToRest();
    _view->gotoAndStop(label);
    auto tasks = make<TaskSequence>();
    // Searched after the jump to the label, so that the children of that frame are found.
    auto message = _view->fishRaraClip("winMessage");
    DestroyUtils::destroy(_winAmount);
    if (auto counter = _winAmount = message ? TickupHelper::fish(message, "winAmountLabel") : nullptr) {
        // The duration for this reward comes first, then the general one, then 1 second. A reward
        // named "Mini" reads "tickupDuration_Mini", and -1 stands for a missing value.
        double seconds = _view->getClientProperty("tickupDuration_" + rewardData->programName, -1).toNumber();
        if (seconds == -1)
            seconds = _view->getClientProperty("tickupDuration", 1).toNumber();
        // The counter is captured by value, so the task keeps the one created here even if
        // _winAmount is replaced before it runs. Counting starts before the animation is played,
        // so both run together.
        tasks->appendMethod(
            {this, [counter, rewardData, seconds] { counter->tickup(rewardData->winAmount, seconds); }});
    }
    tasks->appendClipPlay(_view, label);
    return tasks;
}
