/*
 * Runs a game in which prizes are launched one at a time until the countdown ends or none is left.
 * Control goes from the optional introduction through showGame() to startLaunching(). From then on
 * launch() schedules itself, and each tap on a view comes back as a signal that adds to the
 * totals. When the time is up, a chain of steps claims the prizes, logs the game, shows the end
 * panel and plays the mini-games that were won. A hidden objects game skips this chain: it reports
 * completion as soon as it is shown and later closes its own popup.
 */
#include "ui/minigame/flyingPrizes/FlyingPrizesMiniGameTask.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeSpanFormat.h"
#include "common/utils/TimeoutHelper.h"
#include "data/minigame/TimedMiniGameData.h"
#include "data/redshift/RedshiftEvent.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "pm/buddy/MirtazBalances.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/definition/RaraPak.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/minigame/MiniGamePopup.h"
#include "ui/minigame/PrizedMiniGamesHelper.h"

static constinit Log logger(FlyingPrizesMiniGameTask::record);

// Limits the random draws in chooseArea(), which could otherwise go on forever while all areas are
// busy.
constexpr int kMostAreaDraws = 64;

// The phases of a whack-a-rat game. Each lasts until the fraction `until` of the prizes has been launched. It launches
// the fraction `prizes` of them in the fraction `time` of the game's duration.
static constexpr struct {
    double until, prizes, time;
} kPhases[] = {{0.15, 0.15, 0.23}, {0.45, 0.3, 0.3}, {0.53, 0.08, 0.17}, {1, 0.48, 0.3}};

Ref<Map<double, int>> FlyingPrizesMiniGameTask::RunningHiddenObjectGames()
{
    if (!_runningGames)
        _runningGames = make<Map<double, int>>();
    return _runningGames;
}

void FlyingPrizesMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<FlyingPrizesMiniGameData>(data); }
Ref<MiniGameData> FlyingPrizesMiniGameTask::gameData() { return _data; }

void FlyingPrizesMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.minigame.FlyingPrizesMiniGamePopup");
    if (!_mainView)
        return;
    _sounds = make<FlyingPrizesSounds>(_mainView);
    _timeBudgetMs = toInt32(_data->gameDuration * 1000.);
    _prizesLeft = _data->prizes()->size();
    _isHiddenObjectsMode = _mainView->getClientProperty("hidden_objects_mode", false).toBoolean();
    _isWhackARatMode = _mainView->getClientProperty("whack_a_rat_mode", false).toBoolean();
}

void FlyingPrizesMiniGameTask::destroy()
{
    // A game that is destroyed before its time is up still has to give up its place in the shared
    // count. If it has already left, this does nothing.
    leaveRunningGames();
    DestroyUtils::destroyAll(_prizeViews);
    DestroyUtils::destroyAll(_missAreas);
    DestroyUtils::destroyAll(arrayOf(_sounds, _startButton, _totalWinTickup, _countdown, _endPanel));
}

// ---- The introduction ----

void FlyingPrizesMiniGameTask::startGameImpl()
{
    if (_data->runtimeHints->getValue("playAgain", false).toBoolean())
        play(_mainView, "#PlayAgainIntro", {this, &FlyingPrizesMiniGameTask::showIntroduction});
    else
        showIntroduction();
}

void FlyingPrizesMiniGameTask::showIntroduction()
{
    silenceGameSounds(GameSoundMixerSource::FlyingPrizesMiniGame);
    // Going to the label also tests whether the art has an introduction, and it comes before the
    // search for the start button, which may exist only in that part of the clip.
    if (_isHiddenObjectsMode || !_mainView->gotoAndStopIfExists("#ShowIntroduction"))
        return showGame();
    _startButton = _mainView->fishSmartButton("startButton");
    // The button stays off until the introduction has played to its end, where
    // onIntroductionCompleted() turns it on.
    if (_startButton)
        _startButton->setResponsive(false);
    if (_mainView->getClientProperty("shouldPlayIntroSoundInfinitely", false).toBoolean())
        _sounds->loop("Intro");
    else
        _sounds->play("Intro");
    play(_mainView, "#ShowIntroduction", {this, &FlyingPrizesMiniGameTask::onIntroductionCompleted});
}

void FlyingPrizesMiniGameTask::onIntroductionCompleted()
{
    // Without a start button there is nothing to wait for, so the game begins by itself.
    if (!_startButton)
        return showGame();
    _startButton->setResponsive(true);
    _startButton->mouseOver()->add(_sounds, &MiniGameSounds::play, "StartButtonMouseOver");
    _startButton->clicked()->addOnce(this, &FlyingPrizesMiniGameTask::onStartButtonClicked);
}

void FlyingPrizesMiniGameTask::onStartButtonClicked()
{
    _startButton->setResponsive(false);
    _sounds->play("StartButtonClicked");
    showGame();
}

void FlyingPrizesMiniGameTask::showGame()
{
    _mainView->gotoAndStopIfExists("#ShowGame");
    bool isValid = false;
    turn([&] {
        initGamePanel();
        isValid = validate();
    });
    // Nothing has been launched or counted yet, so the game can complete here without a claim.
    if (!isValid)
        return dispatchComplete();
    _sounds->stop("Intro");
    _sounds->loop("Background");
    _sounds->play("ShowGame");
    if (_isHiddenObjectsMode) {
        _isCountedAsRunning = true;
        // An id that isn't in the map counts as 0, so the first game with this id sets 1.
        // leaveRunningGames() takes the same step back, guarded by the flag set above.
        RunningHiddenObjectGames()->set(_data->id, RunningHiddenObjectGames()->get(_data->id) + 1);
        // This must be set before dispatchComplete() below. The task reports completion while its
        // prizes are still to fly, and the popup that shows them has to stay open until
        // closeHiddenObjectsGame().
        _data->runtimeHints->put(CLOSE_POPUP_ON_COMPLETE, false);
    }
    play(_mainView, "#ShowGame", {this, &FlyingPrizesMiniGameTask::startLaunching});
    if (_isHiddenObjectsMode)
        dispatchComplete();
}

void FlyingPrizesMiniGameTask::initGamePanel()
{
    auto properties = _mainView->fishRaraClip("gamePanel")->getClientProperty("json_properties").to<Ref<MapBase>>();
    // The flags are filled in by position, so their order must match the fields of the struct. The
    // first one ignores case, and any word other than "multiplier" means that amounts are shown.
    _wording = {properties->valueOf("showMultiplierOrAmount").toText().toLower() == "multiplier",
        properties->valueOf("showKMB").toBoolean(), properties->valueOf("showMultiplierSignBefore").toBoolean()};
    auto areas = _mainView->fishRaraClip("launchingAreas");
    // A direction name without a clip of that name under "launchingAreas" throws in the
    // constructor of the area.
    for (Value direction : valuesIn(properties->valueOf("launchingDirectionNames")))
        _areas->push(make<FlyingPrizesMiniGameLaunchingArea>(
            areas, direction.toText(), properties->valueOf("generalMinDurationTillNextLaunching").toNumber()));

    _winPanel = _mainView->fishRaraClip("winPanel");
    if (_winPanel) {
        _totalWinTickup = TickupHelper::fish(_winPanel, "totalWinLabel");
        ContainerUtils::updateSmartTextField(_winPanel, "hitCountLabel", "0");
    }
    initPayTable();
    _scorePanel = FlyingPrizesScorePanel::init(this);
    if (_isWhackARatMode) {
        if (auto label = _mainView->fishSmartTextField("timerLabel"))
            CountdownTimer::formatDuration(label, _data->gameDuration * 1000.);
        for (auto clip : _mainView->fishClipsByIndex("missArea")) {
            // The areas get their buttons now but count misses only after activate() in
            // startLaunching(), so taps during the "#ShowGame" animation aren't misses.
            _missAreas->push(make<FlyingPrizesMissArea>(clip));
            _missAreas->last()->init();
        }
    }
    _lastTickAnimation = _mainView->fishRaraClip("lastTickAnimation");
    if (_lastTickAnimation)
        _lastTickAnimation->setVisible(false);
}

void FlyingPrizesMiniGameTask::initPayTable()
{
    auto table = _mainView->fishRaraClip("payTable");
    if (!table || !_data->allProgramNames)
        return;
    for (Text name : _data->allProgramNames) {
        auto entry = table->fishRaraClip("payTablePrize_" + name);
        auto prize = _data->getPrizeByName(name);
        // Multipliers are shown as the coins they are worth at the current bet: a multiplier of 5
        // at a bet of 2000 is shown as 10000 in short form. Other prizes show their value as it
        // is. Energy prizes keep the text of the art.
        if (entry && prize && !prize->isEnergy())
            ContainerUtils::updateSmartTextField(entry, "prizeAmountLabel",
                NumberFormatUtils::shortenAndFormatNumber(
                    prize->prizeValue * (prize->isMultiplier() ? _data->gameBet : 1)));
    }
}

bool FlyingPrizesMiniGameTask::validate()
{
    // In whack-a-rat mode, a missing animation doesn't end the game. launch() passes over a prize
    // whose view isn't legal.
    if (_isWhackARatMode || !_data->allProgramNames)
        return true;
    // Every pair of area and prize is checked, because launch() draws the area at random and any
    // prize may end up in any of them.
    for (auto area : _areas)
        for (Text name : _data->allProgramNames) {
            Text direction = area->getPrizeViewBaseFqdnName();
            // Variant 0 is enough to look for, since the view counts its variants upwards from 0
            // and finds none if this one is missing.
            if (_mainView->pak()->containsLinkageItem(FlyingPrizesPrizeView::linkageNameOf(name, direction, 0)))
                continue;
            Text message = "There's no flying animation for Prize '" + name + "' and Direction '" + direction + "'";
            logger.error("{0}", message);
            DebugMessagePopup::showSmallPopup(message);
            return false;
        }
    return true;
}

// ---- Launching prizes ----

void FlyingPrizesMiniGameTask::startLaunching()
{
    // The same start time serves the end of the countdown and the time until the first tap in the
    // log, so it is taken before anything can be tapped.
    _startTime = GameClock::instance->nowTime();
    for (auto area : _missAreas)
        area->activate();
    Ref<TimeSpanFormat> format;
    if (!_isWhackARatMode)
        format = TimeSpanFormat::OnlySeconds;
    // The countdown is needed even if the art has no label for it.
    _countdown = make<CountdownTimer>(
        _mainView->fishSmartTextField("timerLabel"), _startTime + _data->gameDuration * 1000., true, format);
    _countdown->tickSignal()->add(this, &FlyingPrizesMiniGameTask::onTimerTick);
    _countdown->completeSignal()->addOnce(this, &FlyingPrizesMiniGameTask::onTimeEnded);
    _countdown->start();
    launch();
}

void FlyingPrizesMiniGameTask::launch()
{
    // Each call of launch() schedules at most one further call, so there is a single chain of
    // launches. Returning without again() ends it for good.
    auto again = [this](int milliseconds) {
        TimeoutHelper::invokeLater({this, &FlyingPrizesMiniGameTask::launch}, milliseconds);
    };
    if (_isTimeUp || _launchIndex >= _data->prizes()->size())
        return;
    // The index isn't advanced while the game is held up or no area is free, so the same prize is
    // tried again after the short wait.
    if (_isHiddenObjectsMode && FlyingPrizesStopper::instance()->isStopped())
        return again(250);
    auto area = chooseArea();
    if (!area)
        return again(50);
    auto view = make<FlyingPrizesPrizeView>(_mainView->pak(), _data->prizes()[_launchIndex],
        area->getPrizeViewBaseFqdnName(), _wording, _data->gameBet, _sounds);
    view->init();
    if (view->isLegal()) {
        view->clickedSignal->addOnce(this, &FlyingPrizesMiniGameTask::onPrizeClicked);
        view->tickupTotalWinAmountSignal->addOnce(this, &FlyingPrizesMiniGameTask::tickupTotalWin);
        _prizeViews->push(view);
        area->addPrize(view);
        view->launch();
        // The pause depends on the index of the prize just launched, so it is computed before the
        // index goes up.
        again(calculateTimeOutDuration());
    } else {
        // The art has no view for this prize in this direction. It is dropped, and the next one
        // follows almost at once.
        again(1);
    }
    ++_launchIndex;
}

Ref<FlyingPrizesMiniGameLaunchingArea> FlyingPrizesMiniGameTask::chooseArea()
{
    // Draws are repeated until a free area turns up. If one of 8 areas is free and all are equally
    // likely, 64 draws miss it about once in 5000 times. The caller then just tries again 50 ms
    // later.
    for (int draws = 0; draws < kMostAreaDraws && !_areas->isEmpty(); ++draws) {
        Ref<FlyingPrizesMiniGameLaunchingArea> area = _areas[CollectionUtils::randomIndex(_areas->size())];
        if (area->isAvailable(_isWhackARatMode))
            return area;
    }
    return nullptr;
}

int FlyingPrizesMiniGameTask::calculateTimeOutDuration()
{
    double count = _data->prizes()->size(), interval;
    if (_isWhackARatMode) {
        // The search always finds a phase: launch() has checked that the index is below the count,
        // so the fraction is below 1, which is where the last phase ends.
        auto phase = std::ranges::find_if(kPhases, [&](auto& phase) { return _launchIndex / count < phase.until; });
        // The time of the phase is divided by its number of prizes. With 100 prizes in 60 seconds,
        // the first phase gives 13800 / 15 = 920 ms between launches, the third 10200 / 8 = 1275
        // ms and the last 18000 / 48 = 375 ms.
        interval = _data->gameDuration * 1000. * phase->time / (count * phase->prizes);
    } else {
        // The even share of the remaining time is varied at random. With 20000 ms for 10 prizes
        // the share is 2000 ms, and a draw of 0.5 makes it 1500 ms, which leaves 18500 ms for the
        // other 9. The divisor is at least 1, because each prize comes here at most once and
        // before it is subtracted.
        interval = double(_timeBudgetMs) / _prizesLeft * Clock::the().random() * 1.5;
    }
    _timeBudgetMs -= toInt32(interval);
    --_prizesLeft;
    return toInt32(interval);
}

void FlyingPrizesMiniGameTask::onPrizeClicked(Ref<FlyingPrizesPrize> prize)
{
    // Zero stands for "not tapped yet", here and in calculateTimeTillFirstClick().
    if (_firstClickTime == 0)
        _firstClickTime = GameClock::instance->nowTime();
    // The totals must be complete when this method returns, because the view dispatches the signal
    // for tickupTotalWin() right after this one.
    double amount = prize->computeAmount(_data->gameBet);
    (prize->isEnergy() ? _totalEnergy : _totalWin) += amount;
    if (_isHiddenObjectsMode)
        claimSinglePrize(*prize, amount);
    int taps = _taps->get(prize->programName) + 1;
    _taps->set(prize->programName, taps);
    ++_hitCount;
    if (_scorePanel)
        _scorePanel->update(prize->programName, taps);
    if (_winPanel)
        ContainerUtils::updateSmartTextField(_winPanel, "hitCountLabel", NumberFormatUtils::formatNumber(_hitCount));
}

void FlyingPrizesMiniGameTask::claimSinglePrize(const FlyingPrizesPrize& prize, double amount)
{
    auto claim = make<GenericData>()
                     ->add("prizeType", prize.prizeType)
                     ->add("prizeAmount", amount)
                     ->add("sessionId", _data->sessionId)
                     ->add("winningPrizeProgramName", prize.programName);
    // The call has no callback. The player is credited right away, without waiting for an answer.
    make<OrvixRPC>("flyingPrizesFacade", "claimSinglePrize", claim)->call();
    if (prize.isEnergy())
        creditMirtaz(toInt32(amount), 0, claim);
    else
        addCoinsOf(claim, amount);
}

void FlyingPrizesMiniGameTask::tickupTotalWin()
{
    if (!_totalWinTickup)
        return;
    // A tickup exists only if there is a win panel, as initGamePanel() takes it from there.
    _totalWinTickup->tickup(_totalWin, _winPanel->getClientProperty("tickupDuration", 0).toNumber());
    _sounds->play("TickUp");
}

void FlyingPrizesMiniGameTask::onTimerTick(double millisecondsLeft)
{
    // With the default of 5, the limit is 5999 ms, so the sound starts with the first tick that
    // has five whole seconds or less left.
    if (millisecondsLeft >= (_mainView->getClientProperty("tickSoundWhenSecondsAre", 5).toNumber() + 1) * 1000 - 1)
        return;
    if (_lastTickAnimation) {
        _lastTickAnimation->setVisible(true);
        _lastTickAnimation->gotoAndPlayIfExists("#Play");
    }
    _sounds->play("TimerTick");
}

// ---- The end ----

void FlyingPrizesMiniGameTask::onTimeEnded()
{
    // Ends the chain of launches: the call of launch() that is still scheduled returns without
    // doing anything.
    _isTimeUp = true;
    if (_isHiddenObjectsMode) {
        // Prizes that are still flying aren't removed here. They can be tapped during this delay,
        // and each tap is claimed as usual.
        TimeoutHelper::invokeLater({this, &FlyingPrizesMiniGameTask::closeHiddenObjectsGame},
            _mainView->getClientProperty("hidden_objects_complete_delay_seconds", 15).toNumber() * 1000);
        return;
    }
    auto steps = createSteps();
    if (_isWhackARatMode) {
        // Taps still count during the pause that follows, since the views stay active until
        // concludePrizes().
        ContainerUtils::updateSmartTextField(_mainView, "timerLabel", "00:00");
        steps->appendFrameDelay(1500);
    }
    steps->appendMethod({this, &FlyingPrizesMiniGameTask::concludePrizes});
    steps->appendMethod({this, &FlyingPrizesMiniGameTask::logToRedshift});
    steps->appendClipPlay(_mainView, "#HideGame");
    steps->appendMethod({this, &FlyingPrizesMiniGameTask::showEndPanel});
    steps->execute();
}

void FlyingPrizesMiniGameTask::closeHiddenObjectsGame()
{
    // The popup must know whether to release the art before it is closed.
    leaveRunningGames();
    closeHost();
}

void FlyingPrizesMiniGameTask::leaveRunningGames()
{
    // Both closeHiddenObjectsGame() and destroy() come here, and the flag makes sure that the game
    // is subtracted once.
    if (!std::exchange(_isCountedAsRunning, false))
        return;
    // With two games of the same id, the first to leave finds 2, stores 1 and keeps the art for
    // the other. The second finds 1, removes the entry and lets its popup release the art.
    int others = _runningGames->get(_data->id) - 1;
    if (others > 0)
        _runningGames->set(_data->id, others);
    else
        _runningGames->remove(_data->id);
    if (auto popup = getMiniGamePopup())
        popup->setIsDisposingRaraPakMedia(others == 0);
}

void FlyingPrizesMiniGameTask::concludePrizes()
{
    // The views lose their buttons before the grant. A tap after it would add to the totals
    // without being in the claim.
    for (auto view : _prizeViews)
        view->onTimeEnded();
    for (auto area : _missAreas)
        area->destroy();
    grantUnseen();
}

// A game that is ended early claims what was tapped until then.
void FlyingPrizesMiniGameTask::grantImpl()
{
    // Hidden objects have been claimed one by one, so a claim here would count them twice. Once
    // the time is up, the claim is sent even if nothing was tapped.
    if (_isHiddenObjectsMode || (!_isTimeUp && _hitCount == 0))
        return;
    auto names = make<List<Text>>();
    // A program name is listed once for each tapped view, so three taps on prizes of the same kind
    // give three entries. Views that have left the screen are still in the list and still know
    // their prize.
    for (auto view : _prizeViews)
        if (view->wasClicked())
            names->push(view->programName());
    auto claim = make<FlyingPrizesClaimRequest>(_data->sessionId, names);
    auto call = make<OrvixRPC>("flyingPrizesFacade", "claimPrizesMessage", claim,
        OrvixRPC::Callback{lasting(this), &FlyingPrizesMiniGameTask::onClaimed});
    alsoOnFailure(call, {lasting(this), &FlyingPrizesMiniGameTask::onClaimLost})->call();
    addCoinsOf(claim, _totalWin);
    creditMirtaz(toInt32(_totalEnergy), 0, claim);
}

void FlyingPrizesMiniGameTask::onClaimed(Ref<FlyingPrizesClaimResponse> response)
{
    _prizedSessions = allIn(response->prizedMiniGameSessionDatas, [](auto&) { return true; });
    // If the game is already over, nobody is going to play these mini-games, so they are settled
    // now. Otherwise processPrizedMiniGames() picks them up.
    if (hasEnded() || _isOver)
        settle();
}

std::vector<Ref<MiniGameSessionData>> FlyingPrizesMiniGameTask::wonSessions() { return presentIn(_prizedSessions); }

void FlyingPrizesMiniGameTask::onClaimLost()
{
    logger.warn("The claim for the flying prizes couldn't be sent to the server");
    // An empty list means "answered, nothing won", unlike null. So the end panel isn't followed by
    // a wait for an answer that won't come.
    _prizedSessions = make<List<Ref<MiniGameSessionData>>>();
}

void FlyingPrizesMiniGameTask::showEndPanel()
{
    if (!_mainView->gotoAndStopIfExists("#ShowEndPanel")) {
        // Without an end panel no coins fly to the top bar, so the visible balance is set
        // directly.
        UserPm::instance->updateVisualBalanceFromModel();
        return complete();
    }
    _sounds->stop("Background");
    _sounds->play("EndGame");
    _endPanel = make<FlyingPrizesEndPanel>(_mainView, _taps, _sounds);
    _endPanel->init();
    // The end is reported from one place: by the claim button if the panel waits for it, otherwise
    // by the end of the animation. In the second case show() gets no callback.
    if (_endPanel->shouldWaitForClaimButton()) {
        _mainView->gotoAndPlay("#ShowEndPanel");
        _endPanel->show(_totalWin, _totalEnergy, {this, &FlyingPrizesMiniGameTask::onEndPanelCompleted});
    } else {
        play(_mainView, "#ShowEndPanel", {this, &FlyingPrizesMiniGameTask::onEndPanelCompleted});
        _endPanel->show(_totalWin, _totalEnergy);
    }
}

void FlyingPrizesMiniGameTask::onEndPanelCompleted()
{
    if (_prizedSessions)
        return processPrizedMiniGames();
    // The answer is given one more chance. The delay runs its full length even if the answer comes
    // in meanwhile.
    TimeoutHelper::invokeLater({this, &FlyingPrizesMiniGameTask::processPrizedMiniGames},
        _mainView->getClientProperty("delay_before_process_prized_mini_game", 5000).toNumber());
}

void FlyingPrizesMiniGameTask::processPrizedMiniGames()
{
    if (!_prizedSessions)
        logger.error("No response from server after 5 seconds, for game: {0}", _data->id);
    auto steps = createSteps();
    if (_prizedSessions && !_prizedSessions->isEmpty())
        steps->appendTask(PrizedMiniGamesHelper::createTaskForPrizes(_prizedSessions));
    steps->appendMethod({this, &FlyingPrizesMiniGameTask::complete});
    steps->execute();
}

// Mini-games that were won but couldn't be played are paid now, or when the claim is answered.
void FlyingPrizesMiniGameTask::complete()
{
    // Set before settling, so that an answer to the claim that comes later is settled by
    // onClaimed().
    _isOver = true;
    settle();
    dispatchComplete();
}

void FlyingPrizesMiniGameTask::logToRedshift()
{
    int missCount = 0;
    // The areas have been destroyed by now, but that only removes their buttons and keeps the
    // counts.
    for (auto area : _missAreas)
        missCount += area->missCount();
    auto event = RedshiftEvent::create("flying_prizes_mini_game")
                     ->logCoins(_totalWin)
                     ->logString(_isWhackARatMode ? "Whack-A-Rat Mode" : "Regular Mode")
                     ->logString(_data->source);
    // The numbers are logged without names, so their order is all that tells them apart.
    for (double number : std::initializer_list<double>{double(_data->gameDuration), double(_data->prizes()->size()),
             double(_prizeViews->size()), double(_hitCount), double(missCount), _totalEnergy,
             calculateTimeTillFirstClick(), _data->id})
        event->logNumber(number);
    RedshiftEventPm::instance->logEvent(event);
}

double FlyingPrizesMiniGameTask::calculateTimeTillFirstClick() const
{
    double first = _firstClickTime;
    // A miss counts as a first tap too. If the game starts at 1000, the first prize is tapped at
    // 4000 and the first miss is at 2500, the result is 1500. It is 0 if nothing was touched.
    for (auto area : _missAreas)
        if (double time = area->firstMissTime(); time != 0 && (first == 0 || time < first))
            first = time;
    return first == 0 ? 0 : first - _startTime;
}
