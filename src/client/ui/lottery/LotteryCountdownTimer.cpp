/*
 * Runs the lottery countdown in the top bar as a cycle. Once a due game's pak is loaded and its
 * clip is placed in a holder, polls refresh the game's data while timer ticks count down to the
 * raffle. At the end both stop, the result is polled for, and the raffle is shown if the player
 * has tickets. The same clip then continues with the next game of the same definition, which is
 * searched for until a time limit destroys the view. The clip's animations share one sequence, so
 * starting another one cancels the one that is running.
 */
#include "ui/lottery/LotteryCountdownTimer.h"

#include "Brand.h"
#include "OrvixEnvironment.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberUtils.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeoutHelper.h"
#include "data/lottery/LotteryGame.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/LotteryPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/common/InputDialog.h"
#include "ui/lottery/LotteryMainViewPopup.h"
#include "ui/lottery/LotteryPopups.h"
#include "ui/lottery/LotteryRaffleViewPopup.h"

static constinit Log logger(LotteryCountdownTimer::record);
static constexpr const char* kHolderName = "lotteryCountdownTimerHolder_";
constexpr int kPollDelayMs = 5000, kResultPollDelayMs = 1000, kMostMatches = 100;

// ---- The prize table ----

TicketMatchEntry::TicketMatchEntry(int matchCount, Ref<RaraClip> row, double win, double prize) : matchCount(matchCount)
{
    bind(row);
    write("matchesLabel", matchCount);
    write("prizeLabel", prize);
    showWin(win);
}

Ref<List<Ref<TicketMatchEntry>>> TicketMatchEntry::createTable(Ref<RaraClip> clip, Ref<LotteryGame> game)
{
    auto rows = make<List<Ref<TicketMatchEntry>>>();
    auto table = clip->fishRaraClip("matchesPanel");
    // Tries each count instead of stopping at the first gap, so a clip may have just the rows
    // matches_3 and matches_5. Without a "matchesPanel" the list is empty, not null. The prize is
    // a share of the pool: a factor of 0.2 and a pool of 10,000 give 2,000. As long as the game
    // has no result the win is 0, which hides the row's "win" part.
    for (int count = 0; table && count <= kMostMatches; ++count)
        if (auto row = table->fishRaraClip(Text("matches_") + count))
            rows->push(make<TicketMatchEntry>(count, row, game->result ? game->result->getWinAmountPerMatch(count) : 0,
                game->getPrizePoolFactorPerMatch(count) * game->prizePool));
    return rows;
}

void TicketMatchEntry::showTickets(int count) { write("ticketsLabel", count); }

void TicketMatchEntry::showWin(double win)
{
    show("win", win > 0);
    write("winLabel", win);
}

// ---- A panel ----

LotteryCountdownTimerPanel::LotteryCountdownTimerPanel(Ref<RaraClip> view) : _view(view)
{
    GuiUtils::putViewManager(view, Ref(this));
    // If an aspect takes over here, _timer stays null and _genericLabels stays empty. onTimerTick
    // and onGameUpdated can both cope with that.
    if (notifyAspect<"LotteryCountdownTimerPanel.init.before">(this))
        return;
    _timer = view->fishRaraClip("timer");
    _genericLabels = ContainerUtils::fishSmartTextFields(view, "genericLabel_*");
    if (auto button = view->fishSmartButton("infoPopupButton"))
        button->clicked()->add(this, &LotteryCountdownTimerPanel::onInfoClicked);
    notifyAspect<"LotteryCountdownTimerPanel.init.after">(this);
}

void LotteryCountdownTimerPanel::onInfoClicked()
{
    if (_game && _game->hasMainPakUrl())
        make<LotteryMainViewPopup>(_game)->show();
}

void LotteryCountdownTimerPanel::onGameUpdated(Ref<LotteryGame> game)
{
    _game = game;
    // The keys are the names by which the label texts in the clip refer to these numbers, so they
    // must match what the clips use.
    auto numbers = make<Record>(std::initializer_list<Record::Entry>{{"player_ticket_count", game->playerTicketCount},
        {"total_ticket_count", game->totalTicketsCount}, {"first_prize", game->firstPrize},
        {"total_players", game->totalPlayers}, {"prize_pool", game->prizePool}});
    for (auto label : _genericLabels)
        ContainerUtils::updateTextFieldWithVelocityParams(label.as<ITextField>(), numbers);
    // Sets the flag while testing it, so the rows are created on the first update only. Later
    // updates reach the generic labels.
    if (!std::exchange(_hasPrizeTable, true))
        TicketMatchEntry::createTable(_view, game);
}

void LotteryCountdownTimerPanel::onTimerTick()
{
    // Without a timer clip, a game or any time left, the labels keep their last text.
    auto parts = _timer && _game ? TimeSpan::findTimeLeftUntilDate_DayHourMinuteSecond(_game->raffleDate) : nullptr;
    if (!parts)
        return;
    // The parts have the same order as the names. With 1 day, 2 hours, 3 minutes and 4 seconds
    // left, the labels get 1, 2, 3 and 4.
    for (int index = 0; auto* name : {"timeLeftDays", "timeLeftHours", "timeLeftMinutes", "timeLeftSeconds"})
        ContainerUtils::updateSmartTextField(_timer, name, Text::of(parts[index++]));
    Text whole = TimeSpan::formatTimeLeftUntilDate(_game->raffleDate);
    ContainerUtils::updateSmartTextField(_timer, "timeLeftHMS", whole ? whole : "00:00:00");
}

// ---- The clip ----

static bool isDue(const LotteryGame& game) { return game.isRunning() && game.isTimeToShowCountdownTimer(); }

void LotteryCountdownTimer::processTopBar(Ref<RaraClip> topBar)
{
    if (notifyAspect<"LotteryCountdownTimer.processTopBar">())
        return;
    // Holders are emptied and hidden before a game is chosen, so that nothing remains in the top
    // bar if no game is due. onLoadComplete shows the chosen one again.
    auto holders = topBar->fishRaraClips(kHolderName + Text("*"));
    for (auto holder : holders) {
        holder->removeAll();
        holder->setVisible(false);
    }
    // Without holders _game becomes null too. The code after loading can therefore rely on at
    // least one holder.
    _game = holders->isEmpty() ? nullptr : firstIn(lotteryPm->games(), isDue);
    if (!_game)
        return;
    // The choice between the holders has to wait for the clip, because the clip's own properties
    // name the one it wants.
    _holders = holders;
    logger.debug("Starting view for game {0}", _game->gameId);
    _topBarPakTask = ClipView::load(_game->topBarPakUrl, {this, &LotteryCountdownTimer::onLoadComplete});
}

void LotteryCountdownTimer::onLoadComplete()
{
    if (notifyAspect<"LotteryCountdownTimer.onLoadComplete">()
        || notifyAspect<"LotteryCountdownTimer.onLoadComplete.before">(this))
        return;
    _view = ClipView::createClip(_game->topBarPakUrl, "com.orvanta.lottery.timer.CountdownTimer");
    GuiUtils::putViewManager(_view, Ref(this));
    _holder = chooseHolder();
    _holder->setVisible(true);
    _holder->addChild(_view);
    StageHelper::adjustScaleToOptimalScreenSize(_view);
    _minutesOverride = -1;
    initTestButton();
    // Panels of an earlier clip must go first, or they would still receive updates and ticks.
    _panels->clear();
    findDataPanels();
    auto scheduler = _view->getClientProperty("json_animationScheduler").toObject();
    _schedule = scheduler ? scheduler->getReflectedProperty("scheduling") : nullptr;
    // The tick handler is registered with the application's timer and not with the clip, so it has
    // to be removed when the clip leaves the stage.
    StageHelper::onRemovedFromStage(_view, {this, &LotteryCountdownTimer::stopTicking});
    if (_game->rafflePakUrl) {
        // Fetches the raffle's pak to disk during the countdown, so that the raffle popup needn't
        // wait for the download. The signal is connected before execute(), as a pak that is
        // already there may complete the task at once, and _rafflePakTask would then keep a
        // finished task.
        auto download = make<RaraPakAvailabilityTask>(_game->rafflePakUrl, AvailabilityLevel::Disk);
        _rafflePakTask = download;
        download->getCompleteSignal()->addOnce(this, [this] { _rafflePakTask = nullptr; });
        download->execute();
    }
    showGame(_game);
    notifyAspect<"LotteryCountdownTimer.onLoadComplete.after">(this);
}

// Tries the property for the current brand, then the general one, and finally takes the first
// holder. If "topBarHolder" is "left", for example, the holder must be named
// "lotteryCountdownTimerHolder_left". A property that is missing reads as "none", which normally
// matches no holder and leads to the next attempt.
Ref<RaraClip> LotteryCountdownTimer::chooseHolder() const
{
    for (Text property : {"topBarHolder_" + Brand::current->name(), Text("topBarHolder")}) {
        Text name = kHolderName + _view->getClientProperty(property, "none").toText();
        if (auto holder = firstIn(_holders, [&](auto& each) { return each.name() == name; }))
            return holder;
    }
    return _holders->first();
}

void LotteryCountdownTimer::initTestButton()
{
    auto button = _view->fishSmartButton("testButton");
    if (!button)
        return;
    button->raraClip()->setAlpha(0);
    // Production removes the button altogether. Elsewhere it stays in the clip, but is fully
    // transparent.
    if (OrvixEnvironment::isProduction())
        return GuiUtils::removeFromParent(button->raraClip());
    // Input that isn't a number becomes -1 and so turns the override off. The override affects
    // only the choice of the schedule entry: the time labels and the start of the raffle keep to
    // the real date.
    Function<void(Text)> take{this, [this](Text minutes) { _minutesOverride = NumberUtils::parseInt(minutes, -1); }};
    button->clicked()->add(this, [this, take] {
        InputDialog::showDialog("Minutes to Raffle (-1 to disable)", Text::of(_minutesOverride), take);
    });
}

// Called whenever the clip moves to another part of its timeline, as new panels may appear there.
// Clips that already have a panel are skipped. A new panel gets the game and the time at once, so
// it doesn't stay unfilled until the next poll or tick.
void LotteryCountdownTimer::findDataPanels()
{
    for (auto clip : _view->fishRaraClips("dataPanel_*")) {
        if (firstIn(_panels, [&](auto& known) { return known.view() == clip; }))
            continue;
        auto panel = make<LotteryCountdownTimerPanel>(clip);
        _panels->push(panel);
        panel->onGameUpdated(_game);
        panel->onTimerTick();
        // A panel leaves the list together with its clip. Loops that call the panels therefore run
        // over a copy of the list, which such a removal can't disturb.
        StageHelper::onRemovedFromStage(clip, {this, [this, panel] { _panels->remove(panel); }});
    }
}

// Two sequences at once would both move the same clip, so each new animation has to get its
// sequence from here.
Ref<TaskSequence> LotteryCountdownTimer::newSteps()
{
    if (_steps && _steps->isRunning())
        _steps->cancel();
    return _steps = make<TaskSequence>();
}

// Links the stages of the cycle: "#Show" leads to onViewShown, "#Raffle" to showRaffle, and
// "#Hide" to startSearch.
void LotteryCountdownTimer::play(Text label, Function<void()> then)
{
    auto steps = newSteps();
    steps->appendClipPlay(_view, label);
    steps->getCompleteSignal()->addOnce(then);
    steps->execute();
}

// An open popup may still create clips from a pak that it shares with the countdown, so destroy()
// keeps such a pak registered.
static bool isUsedByPopup(const Text& pakUrl)
{
    return bool(firstIn(BaseMessagePopup::getOpenedModalWindows(),
        [&](auto& popup) { return popup.getPopupPakNames()->contains(pakUrl); }));
}

void LotteryCountdownTimer::destroy()
{
    // The rest is expensive, and the top bar calls this each time the device is rotated.
    if (!_game)
        return;
    // Has to come before the fields are cleared, since a late tick or poll would use _game and
    // _view, which are null afterwards.
    endCallbacks(this);
    // Called just to cancel the running steps; the new sequence stays empty.
    newSteps();
    _topBarPakTask = DestroyUtils::destroy(_topBarPakTask);
    _rafflePakTask = DestroyUtils::destroy(_rafflePakTask);
    if (_holder)
        _holder->removeAll();
    _holder = _view = nullptr;
    _holders = nullptr;
    _panels->clear();
    _currentEntry = nullptr;
    // Clearing _game makes a second call return at once. The local reference keeps the game long
    // enough to read its pak URLs.
    auto game = std::exchange(_game, nullptr);
    for (Text pakUrl : {game->topBarPakUrl, game->rafflePakUrl})
        if (pakUrl && !isUsedByPopup(pakUrl))
            RaraPakLibrary::unregisterLibrary(pakUrl);
}

// ---- Counting ----

void LotteryCountdownTimer::showGame(Ref<LotteryGame> game)
{
    _game = game;
    // Makes followSchedule start afresh: it plays the new game's intro even if the schedule entry
    // is the same as before, and plays no outro first.
    _currentEntry = nullptr;
    logger.debug("Showing game on screen, id: {0}, definition: {1}", game->gameId, game->definitionId);
    play("#Show", {this, &LotteryCountdownTimer::onViewShown});
}

void LotteryCountdownTimer::onViewShown()
{
    if (notifyAspect<"LotteryCountdownTimer.onViewShown">())
        return;
    // Schedule, polls and ticks start only after "#Show" has ended, because each of them can begin
    // an animation that would cancel it.
    followSchedule();
    pollLater({this, &LotteryCountdownTimer::pollGameData}, kPollDelayMs);
    GameTimer::instance()->application()->add(this, &LotteryCountdownTimer::onTick);
}

static Text textIn(const Value& entry, const char* key)
{
    auto object = entry.toObject();
    return object ? object->getReflectedProperty(key).to<Text>() : nullptr;
}

// Returns whether the window contains this number of minutes. A window is written as "5-30", and includes both ends.
static bool holds(const Text& window, int minutes)
{
    int dash = window ? window.indexOf("-") : -1;
    if (dash < 0)
        return false;
    // Both ends are rounded down, so "5.9-30" contains 5. An end that isn't a number becomes NaN,
    // and since comparisons with NaN are false, such a window contains nothing.
    auto end = [](const Text& side) { return std::floor(NumberUtils::parseNumber(side.trim(), NaN)); };
    return end(window.substring(0, dash)) <= minutes && minutes <= end(window.substring(dash + 1));
}

Value LotteryCountdownTimer::currentScheduleEntry() const
{
    // Without any time left there is no entry, even if a tester has set the minutes.
    auto timeLeft = TimeSpan::computeTimeLeftUntilDate(_game->raffleDate);
    if (!timeLeft)
        return nullptr;
    // The first match wins, so the order matters where windows overlap: if "5-30" comes before
    // "0-5", 5 minutes select "5-30".
    for (auto entry : valuesIn(_schedule))
        if (holds(
                textIn(entry, "minutesToRaffle"), _minutesOverride == -1 ? timeLeft->totalMinutes() : _minutesOverride))
            return entry;
    return nullptr;
}

void LotteryCountdownTimer::followSchedule()
{
    Value entry = currentScheduleEntry();
    // This runs after each poll, and would restart the intro every few seconds if an unchanged
    // entry weren't skipped. In a gap between two windows the old entry stays current, and its
    // outro plays when the next window begins.
    if (entry.isNull() || entry.toObject() == _currentEntry.toObject())
        return;
    auto steps = newSteps();
    // A change from the label "#Day" to "#Hour" plays "#Day_Outro" and then "#Hour_Intro".
    if (Value previous = std::exchange(_currentEntry, entry); !previous.isNull())
        steps->appendClipPlay(_view, textIn(previous, "frameLabel") + "_Outro");
    Text intro = textIn(entry, "frameLabel") + "_Intro";
    // Stopping at the intro first makes its panels available to findDataPanels, so they are
    // already filled when the intro starts to play.
    steps->appendClipStop(_view, intro);
    steps->appendMethod({this, &LotteryCountdownTimer::findDataPanels});
    steps->appendClipPlay(_view, intro);
    steps->execute();
}

// Keeps at most one poll waiting, as a new one replaces the one before. If the clip is off the
// stage when the time is up, the poll is dropped and not scheduled again, which ends the chain.
void LotteryCountdownTimer::pollLater(Function<void()> poll, int delayMs)
{
    TimeoutHelper::clearTimeoutById(_pendingPoll);
    _pendingPoll = TimeoutHelper::invokeLater({this,
                                                  [this, poll] {
                                                      if (_view->stage())
                                                          poll();
                                                  }},
        delayMs);
}

void LotteryCountdownTimer::pollGameData()
{
    // If the call fails, continue as if nothing had changed.
    auto known = _game;
    // Both outcomes lead to onGameUpdated because it schedules the next poll.
    lotteryPm->pollGameData(known->gameId, {this, &LotteryCountdownTimer::onGameUpdated},
        {this, &LotteryCountdownTimer::onGameUpdated, known});
}

void LotteryCountdownTimer::onGameUpdated(Ref<LotteryGame> game)
{
    if (notifyAspect<"LotteryCountdownTimer.onGameUpdated">())
        return;
    // A request that was under way when the countdown ended can still be answered. Without this
    // check the answer would cancel the raffle's steps and replace the pending poll for the
    // result.
    if (_raffleModeGameIds->contains(game->gameId))
        return logger.debug("Game id on raffle mode, aborting {0}", game->gameId);
    _game = game;
    for (auto panel : _panels->copy())
        panel->onGameUpdated(game);
    followSchedule();
    // Once the result is known there is nothing more to poll for, but the ticks go on until the
    // raffle.
    if (game->hasResult())
        return;
    logger.debug("Game {0} yet has result, polling again in {1} millis", game->gameId, kPollDelayMs);
    pollLater({this, &LotteryCountdownTimer::pollGameData}, kPollDelayMs);
}

void LotteryCountdownTimer::onTick()
{
    if (notifyAspect<"LotteryCountdownTimer.onTick">())
        return;
    for (auto panel : _panels->copy())
        panel->onTimerTick();
    auto timeLeft = TimeSpan::computeTimeLeftUntilDate(_game->raffleDate);
    // The last tick sound comes with one full second left. Anything below that counts as the end
    // of the countdown.
    if (timeLeft && timeLeft->totalSeconds() >= 1)
        return timeLeft->playTickSound(_view);
    logger.debug("Switching to 'raffle' view Game {0}", _game->gameId);
    // Has two effects: onGameUpdated ignores late answers for this game, and nextGame doesn't
    // choose it again.
    _raffleModeGameIds->push(_game->gameId);
    enterRaffleMode();
}

void LotteryCountdownTimer::stopTicking()
{
    GameTimer::instance()->application()->remove(this, &LotteryCountdownTimer::onTick);
}

// ---- The raffle ----

void LotteryCountdownTimer::enterRaffleMode()
{
    // If the ticks went on, the next one would find the countdown at its end again and restart
    // these steps.
    stopTicking();
    TimeoutHelper::clearTimeoutById(_pendingPoll);
    auto steps = newSteps();
    if (!_currentEntry.isNull())
        steps->appendClipPlay(_view, textIn(_currentEntry, "frameLabel") + "_Outro");
    steps->appendMethod({this, &LotteryCountdownTimer::findDataPanels});
    steps->appendClipPlay(_view, "#RaffleLoading");
    steps->appendMethod({this, &LotteryCountdownTimer::pollResult});
    steps->execute();
}

void LotteryCountdownTimer::pollResult()
{
    // A failed call is repeated after 5 seconds, while an answer without a result is followed up
    // after 1 second in onResult.
    lotteryPm->pollGameData(_game->gameId, {this, &LotteryCountdownTimer::onResult},
        {this, [this] { pollLater({this, &LotteryCountdownTimer::pollResult}, kPollDelayMs); }});
}

void LotteryCountdownTimer::onResult(Ref<LotteryGame> game)
{
    _game = game;
    if (!game->hasResult()) {
        logger.debug("Game {0} has yet received result, polling again", game->gameId);
        return pollLater({this, &LotteryCountdownTimer::pollResult}, kResultPollDelayMs);
    }
    logger.debug("Game {0} has result with {1} ticket(s)", game->gameId, game->playerTicketCount);
    // Without tickets there is no raffle to show, so the search for the next game follows
    // directly.
    if (game->playerTicketCount > 0)
        play("#Raffle", {this, &LotteryCountdownTimer::showRaffle});
    else
        play("#PlayerHasNoTickets", {this, &LotteryCountdownTimer::startSearch});
}

void LotteryCountdownTimer::showRaffle()
{
    logger.debug("Showing Raffle for game {0}", _game->gameId);
    auto raffle = make<LotteryRaffleViewPopup>(_game);
    raffle->getCompleteSignal()->addOnce(this, &LotteryCountdownTimer::onRaffleCompleted);
    raffle->show();
}

// ---- The next game ----

void LotteryCountdownTimer::onRaffleCompleted()
{
    logger.debug("Raffle completed for game {0}, searching for next game", _game->gameId);
    // A game that is already known is shown in the present clip right away. "#Hide" is played only
    // if the next game has to be searched for.
    if (auto next = nextGame()) {
        logger.debug("Showing next game with id {0}", next->gameId);
        return showGame(next);
    }
    logger.debug("There's no next game for game {0} of definition {1}", _game->gameId, _game->definitionId);
    play("#Hide", {this, &LotteryCountdownTimer::startSearch});
}

Ref<LotteryGame> LotteryCountdownTimer::nextGame() const
{
    return firstIn(lotteryPm->games(), [&](auto& game) {
        return isDue(game) && game.definitionId == _game->definitionId && !_raffleModeGameIds->contains(game.gameId);
    });
}

void LotteryCountdownTimer::startSearch()
{
    // Set once per search and not on each poll, so that repeated polls don't extend the time
    // limit.
    _searchStart = CoreUtils::getTimer2();
    pollRunningGames();
}

void LotteryCountdownTimer::pollRunningGames()
{
    logger.debug("Polling next running lottery games");
    // Success and failure share a callback, so a failed call costs just one round: the known games
    // are checked again, and the time limit still applies.
    lotteryPm->pollRunningGames(
        {this, &LotteryCountdownTimer::onRunningGames}, {this, &LotteryCountdownTimer::onRunningGames});
}

void LotteryCountdownTimer::onRunningGames()
{
    // With 5,000 ms between polls and a limit of 1,800,000 ms, a search has about 360 rounds at
    // most, and fewer if the calls themselves take long.
    if (auto next = nextGame())
        showGame(next);
    else if (CoreUtils::getTimer2() - _searchStart < THIRTY_MINUTES)
        TimeoutHelper::invokeLater({this, &LotteryCountdownTimer::pollRunningGames}, kPollDelayMs);
    else
        destroy();
}
