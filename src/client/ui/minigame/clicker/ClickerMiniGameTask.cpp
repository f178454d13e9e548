/*
 * Runs a game against the clock in which taps and the buddy's timed hits wear down one enemy after
 * another. Both kinds of hit go through onCharacterHit(), which adds to the score and either
 * replaces the beaten enemy or ends the game, but only taps earn coins. The end plays an
 * animation, reports the totals to the server and, on its answer, grants the coins and runs a
 * prize game if there is one. Hits are ignored while an enemy is being replaced or once the game
 * is finished, and a flag keeps the result from being reported twice. Many steps first ask an
 * aspect hook, which replaces the step by returning true.
 */
#include "ui/minigame/clicker/ClickerMiniGameTask.h"

#include "GameClock.h"
#include "com/kelvark/CoreUtils.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/PercentageProgressBar.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "common/utils/WeightList.h"
#include "data/minigame/TimedMiniGameData.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/clicker/ClickerViews.h"

static constinit Log logger(ClickerMiniGameTask::record);

// The coins for a tap are rounded up to a multiple of this.
constexpr double kCoinsStep = 100;

void ClickerMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<ClickerMiniGameData>(data); }

Ref<MiniGameData> ClickerMiniGameTask::gameData()
{
    // A hook can put other data in place of the game's own, but only for callers of this method:
    // the rest of the class reads _data directly.
    return notifyAspect<"ClickerMiniGameTask.gameData", Ref<MiniGameData>>(this).value_or(_data);
}

void ClickerMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.minigames.ClickerMiniGame");
    notifyAspect<"ClickerMiniGameTask.init">(this);
}

void ClickerMiniGameTask::executeWithoutPopupImpl(Ref<ITask> miniGameExecutor)
{
    // Only a hook can play this game without its popup. If none takes it on, the task completes at
    // once.
    if (!notifyAspect<"ClickerMiniGameTask.executeWithoutPopup">(
            named("task", Ref(this), "miniGameExecutor", miniGameExecutor)))
        completeQuietly();
}

// A game that is ended early still reports its taps.
void ClickerMiniGameTask::grantImpl()
{
    // In a game played to its end the flag is already set, so this sends nothing. The flag is also
    // set when there are no coins, which means that a game ended early without any is not reported
    // at all.
    if (!std::exchange(_isReported, true) && _totalWinningCoins > 0)
        completeClickerMiniGame(_data->sessionId, _currentScore, nullptr);
    // The coins are tied to the report if one was made. There is none if no coins were won or a
    // hook took over the reporting, and then they are tied to the game's data.
    addCoinsOf(_report ? ByCall(_report) : ByCall(_data), _totalWinningCoins);
}

void ClickerMiniGameTask::destroy()
{
    if (notifyAspect<"ClickerMiniGameTask.destroy">(this))
        return;
    // A prize game that has arrived but hasn't been started would be lost with this task, so it is
    // paid out unseen. The exchange makes sure that this happens once.
    payUnseen(std::exchange(_dueGame, nullptr));
    // Both timers call methods of this task, so they must not outlive it.
    TimeoutHelper::clearTimeoutById(_timedHitTimeoutId);
    TimeoutHelper::clearTimeoutById(_hintTimeoutId);
    DestroyUtils::destroyAll(arrayOf(_countdown, _enemies, _clickerButton, _scoreTickup, _scoreBar, _timeTween,
        _coinsTickup, _enemyBeatTickup, _sounds));
    // finishGame() destroys these two as well, so no pointer to a destroyed object may stay
    // behind.
    _countdown = nullptr;
    _timeTween = nullptr;
}

// ---- The start ----

void ClickerMiniGameTask::startGameImpl()
{
    if (notifyAspect<"ClickerMiniGameTask.startGame">(this))
        return;
    silenceGameSounds(GameSoundMixerSource::ClickerMiniGame);
    _sounds = make<MiniGameSounds>(_mainView, "");
    gotoMiniGameArtByProgramName();
    CustomizedView::create()->numericLabel("gameBetLabel", _data->gameBet)->apply(_mainView);
    _clickerButton = _mainView->fishSmartButton("clickerButton");
    // Taps must not score before the introduction is over and the clock runs.
    _clickerButton->setResponsive(false);
    _enemies = make<ClickerMiniGameEnemiesManager>(_mainView);
    _enemies->init();
    _buddy = make<ClickerCharacter>();
    _buddy->init(_mainView, "buddyObject", "Buddy");
    if (auto holder = _mainView->fishRaraClip("clickAnimations"))
        for (auto clip : holder->fishRaraClips("clickAnimation")) {
            _clickAnimations->push(make<ClickerClickAnimation>(clip));
            _clickAnimations->last()->init();
        }
    // The shortest time between two taps that count. The art can set its own, otherwise it is 150
    // ms.
    _disableClickMs = _mainView->getClientProperty("disable_click_duration_ms", 150).toInt();
    initScoreViews();
    initCoinsViews();
    if (auto bar = _mainView->fishRaraClip("timeProgressBar"))
        _timeBar = make<PercentageProgressBar>(bar);
    // The points of a timed hit are counted on this signal and not when playTimedHit() starts the
    // buddy's move.
    RaraClipSharedSignal::getSignal("Buddy_Hit")->add(this, &ClickerMiniGameTask::onBuddyHit);
    play(_mainView, "#Introduction", {this, &ClickerMiniGameTask::onIntroductionCompleted});
}

void ClickerMiniGameTask::initScoreViews()
{
    if (auto bar = _mainView->fishRaraClip("scorePercentageProgressBar"))
        _scoreBar = make<PercentageProgressBar>(bar);
    ContainerUtils::updateSmartTextField(
        _mainView, "targetScoreLabel", NumberFormatUtils::formatNumber(_data->targetScore));
    _scoreTickup = TickupHelper::fish(_mainView, "currentScoreTickupLabel");
    _enemyBeatPanel = _mainView->fishRaraClip("enemyBeatPanel");
    updateEnemyBeatCountLabel();
    if (_enemyBeatPanel)
        ContainerUtils::updateSmartTextFieldNumber(
            _enemyBeatPanel, "enemyBeatTargetLabel", _data->enemyBeatCountTarget);
}

void ClickerMiniGameTask::initCoinsViews()
{
    _hitCoinsTickupSeconds = _mainView->getClientProperty("hit_winning_coins_tickup_duration_sec", 0).toNumber();
    _winningCoinsPanel = _mainView->fishRaraClip("winningCoinsPanel");
    if (!_winningCoinsPanel)
        return;
    _coinsTickup = TickupHelper::fish(_winningCoinsPanel, "winningCoinsLabel");
    // A duration of 0 hides the running total during play. finishGame() shows the label again for
    // the final count.
    ContainerUtils::setVisible(_winningCoinsPanel, "winningCoinsLabel", _hitCoinsTickupSeconds != 0);
    _coinsOrigin = _winningCoinsPanel->fishRaraClip("coinsOrigin");
    // The clip only marks where the coins start to fly, so the player shouldn't see it.
    if (_coinsOrigin)
        _coinsOrigin->setVisible(false);
}

void ClickerMiniGameTask::onIntroductionCompleted()
{
    if (notifyAspect<"ClickerMiniGameTask.onIntroductionCompleted">(this))
        return;
    _clickerButton->setResponsive(true);
    _clickerButton->clicked()->add(this, &ClickerMiniGameTask::onClickerButtonClicked);
    if (_timeBar) {
        // The value runs evenly to 100 over the length of the game, so the bar stands at 50 at
        // half time. The tween exists only together with the bar, which is why
        // updateTimeProgressBar() doesn't check for it.
        _timeTween = Tween::to(this, _data->duration, {{"_timeSpent", 100}}, {Easing::linear});
        _timeTween->updated->add(this, &ClickerMiniGameTask::updateTimeProgressBar);
    }
    scheduleTimedHit();
    initHint();
    // This comes last because it ends the game at once if there is no time.
    if (auto label = _mainView->fishSmartTextField("timerLabel")) {
        // The duration is in seconds and the clock in milliseconds: 30 sets the end 30000 ms from
        // now. A view without the label gets no countdown.
        _countdown = make<CountdownTimer>(label, GameClock::instance->nowTime() + _data->duration * 1000., false);
        _countdown->completeSignal()->addOnce(this, &ClickerMiniGameTask::onTimeEnded);
        _countdown->tickSignal()->add(this, &ClickerMiniGameTask::onTimerTick);
        _countdown->start();
    }
}

// ---- The time and the hint ----

void ClickerMiniGameTask::updateTimeProgressBar()
{
    if (notifyAspect<"ClickerMiniGameTask.updateTimeProgressBar">(this))
        return;
    _timeBar->setPercentage(_timeSpent);
}

void ClickerMiniGameTask::onTimerTick(double millisecondsLeft)
{
    if (notifyAspect<"ClickerMiniGameTask.onTimerTick">(this, millisecondsLeft))
        return;
    if (millisecondsLeft < FOUR_SECONDS)
        _sounds->play("ClickerSound_TimerTick");
}

void ClickerMiniGameTask::onTimeEnded()
{
    if (notifyAspect<"ClickerMiniGameTask.onTimeEnded">(this))
        return;
    finishGame();
}

void ClickerMiniGameTask::initHint()
{
    if (notifyAspect<"ClickerMiniGameTask.initHint">(this))
        return;
    _hint = _mainView->fishRaraClip("hint");
    if (!_hint)
        return;
    // The hint would otherwise catch taps meant for the button beneath it.
    _hint->setTouchable(false);
    _hintTimeoutId = TimeoutHelper::invokeLater({this, &ClickerMiniGameTask::showHint},
        _hint->getClientProperty("show_after_non_clicked_duration_ms", 1000).toNumber());
}

void ClickerMiniGameTask::showHint()
{
    if (notifyAspect<"ClickerMiniGameTask.showHint">(this))
        return;
    // The hint can't be null here, because dismissHint() stops the timer before it lets go of the
    // clip.
    _hint->gotoAndPlayIfExists("#Show");
}

// Called on every tap and at the end of the game. The first call takes the clip away, so later
// ones do nothing.
void ClickerMiniGameTask::dismissHint()
{
    TimeoutHelper::clearTimeoutById(_hintTimeoutId);
    if (auto hint = std::exchange(_hint, nullptr))
        hint->gotoAndPlayIfExists("#Hide");
}

// ---- Taps and attacks ----

void ClickerMiniGameTask::onClickerButtonClicked()
{
    if (notifyAspect<"ClickerMiniGameTask.onClickerButtonClicked">(this))
        return;
    dismissHint();
    int now = CoreUtils::getTimer2();
    // With a limit of 150 ms, a tap 100 ms after the last counted one is dropped and one after 150
    // ms counts. Dropped taps don't move the stored time, so fast tapping can't block itself for
    // good. The first tap has nothing to be compared with and passes.
    if (_clickCount > 0 && toInt32(double(now) - _lastClickTime) < _disableClickMs)
        return;
    _lastClickTime = now;
    ++_clickCount;
    if (!_data->playerPointsPerClick)
        return logger.error("Clicker - no pointsPerClick");
    double points = drawPoints(*_data->playerPointsPerClick);
    // The hit must come before the coins, because calculateWinningCoins() looks at the score that
    // the hit leaves behind.
    onCharacterHit(points);
    _lastClickCoins = calculateWinningCoins(points);
    _totalWinningCoins += _lastClickCoins;
    if (_coinsTickup)
        _coinsTickup->tickup(_totalWinningCoins, _hitCoinsTickupSeconds);
    playClickAnimation();
}

double ClickerMiniGameTask::drawPoints(WeightList& values) const
{
    // Fractions are cut off: a bet of 50 and a drawn value of 0.75 give 37 points.
    return std::trunc(_data->gameBet * as<WeightListValue>(values.randomValue())->value().toNumber());
}

double ClickerMiniGameTask::calculateWinningCoins(double points)
{
    if (auto replaced = notifyAspect<"ClickerMiniGameTask.calculateWinningCoins", double>(this, points))
        return *replaced;
    // onCharacterHit() sets the score back to 0 when an enemy is beaten, so a score of 0 selects
    // the factor for the beating tap. With 250 points and a factor of 0.5, the 125 coins are
    // rounded up to 200.
    double factor = _currentScore == 0 ? _data->coinsFactorLastClick : _data->coinsFactor;
    return std::ceil(points * factor / kCoinsStep) * kCoinsStep;
}

void ClickerMiniGameTask::playClickAnimation()
{
    if (notifyAspect<"ClickerMiniGameTask.playClickAnimation">(this) || _lastClickCoins == 0
        || _clickAnimations->isEmpty())
        return;
    // If the button doesn't know where it was tapped, the animation starts from the point (0, 0).
    _clickAnimations[_nextClickAnimation]->playRandomAnimation(
        _clickerButton->clickPoint().value_or(Point{}), _clickerButton->raraClip(), _lastClickCoins);
    // The clips take turns, so that a quick second tap doesn't cut off the animation of the first.
    // Three clips are used in the order 0, 1, 2, 0. The check for an empty list above also keeps
    // this from dividing by zero.
    _nextClickAnimation = (_nextClickAnimation + 1) % _clickAnimations->size();
}

void ClickerMiniGameTask::scheduleTimedHit()
{
    // Stopping the old timer first keeps a single chain of timed hits, however often this is
    // called.
    TimeoutHelper::clearTimeoutById(_timedHitTimeoutId);
    _timedHitTimeoutId = TimeoutHelper::invokeLater({this, &ClickerMiniGameTask::playTimedHit}, _data->hitIntervalInMs);
}

void ClickerMiniGameTask::playTimedHit()
{
    // Returning here breaks the chain, since the next hit isn't scheduled. After a replacement
    // onReplaceEnemyComplete() starts it again.
    if (notifyAspect<"ClickerMiniGameTask.playTimedHit">(this) || _isReplacingEnemy || _isGameFinished)
        return;
    if (!_data->timedHitPointsPerHit)
        return logger.debug("Clicker - no timedHitPointsPerHit");
    // The next hit is scheduled before the buddy moves, so the length of the move doesn't stretch
    // the interval.
    scheduleTimedHit();
    _buddy->onHit();
}

void ClickerMiniGameTask::onBuddyHit(Value clip)
{
    if (notifyAspect<"ClickerMiniGameTask.onBuddyHit">(this, clip))
        return;
    // The buddy's hits raise the score but add nothing to the coins.
    if (_data->timedHitPointsPerHit)
        onCharacterHit(drawPoints(*_data->timedHitPointsPerHit));
}

void ClickerMiniGameTask::onCharacterHit(double points)
{
    // A hit that arrives during a replacement is dropped, not saved for the next enemy.
    if (notifyAspect<"ClickerMiniGameTask.onCharacterHit">(this, points) || _isReplacingEnemy || _isGameFinished)
        return;
    _enemies->onHit();
    _currentScore += points;
    // The bar is updated before the score is set back, so it shows the enemy as fully beaten until
    // the next one appears.
    updateScoreProgressBar();
    if (_scoreTickup)
        _scoreTickup->tickup(_currentScore, 0.5);
    // Points beyond the target are lost: with a target of 1000, a hit of 300 at a score of 900
    // beats the enemy, and the next one starts at 0, not at 200.
    if (_currentScore < _data->targetScore)
        return;
    ++_enemyBeatCount;
    _currentScore = 0;
    updateEnemyBeatCountLabel();
    if (_enemyBeatCount == _data->enemyBeatCountTarget)
        finishGame();
    else
        replaceEnemy();
}

void ClickerMiniGameTask::updateScoreProgressBar()
{
    if (notifyAspect<"ClickerMiniGameTask.updateScoreProgressBar">(this))
        return;
    // A score of 250 out of 1000 sets the bar to 25. The cap keeps a hit beyond the target at 100.
    if (_scoreBar)
        _scoreBar->createUpdateTask(toInt32(std::min(_currentScore / _data->targetScore, 1.) * 100))->execute();
}

void ClickerMiniGameTask::updateEnemyBeatCountLabel()
{
    if (notifyAspect<"ClickerMiniGameTask.updateEnemyBeatCountLabel">(this))
        return;
    if (_enemyBeatPanel)
        ContainerUtils::updateSmartTextFieldNumber(_enemyBeatPanel, "enemyBeatCountLabel", _enemyBeatCount);
}

void ClickerMiniGameTask::replaceEnemy()
{
    if (notifyAspect<"ClickerMiniGameTask.replaceEnemy">(this))
        return;
    _isReplacingEnemy = true;
    _clickerButton->setResponsive(false);
    TimeoutHelper::clearTimeoutById(_timedHitTimeoutId);
    // Both handlers are connected before the replacement starts, so that a signal sent right away
    // isn't missed.
    _enemies->putNewEnemySignal->addOnce(this, &ClickerMiniGameTask::onPutNewEnemy);
    _enemies->replaceCompleteSignal->addOnce(this, &ClickerMiniGameTask::onReplaceEnemyComplete);
    _enemies->replaceEnemy();
}

void ClickerMiniGameTask::onPutNewEnemy()
{
    if (notifyAspect<"ClickerMiniGameTask.onPutNewEnemy">(this))
        return;
    // The score has been 0 since the last enemy was beaten, but the bar and the label show it only
    // now that the new enemy is there. The label jumps to 0 instead of counting down.
    updateScoreProgressBar();
    if (_scoreTickup)
        _scoreTickup->clearAndSetValue(0);
}

void ClickerMiniGameTask::onReplaceEnemyComplete()
{
    if (notifyAspect<"ClickerMiniGameTask.onReplaceEnemyComplete">(this))
        return;
    // The time may have run out during the replacement, and then the button has to stay locked.
    // The timed hit scheduled next does no harm, because playTimedHit() checks for the end itself.
    _clickerButton->setResponsive(!_isGameFinished);
    scheduleTimedHit();
    _isReplacingEnemy = false;
}

// ---- The end ----

void ClickerMiniGameTask::finishGame()
{
    // Both the clock and the last enemy can end the game, and only the first of them gets past
    // this point.
    if (notifyAspect<"ClickerMiniGameTask.finishGame">(this) || std::exchange(_isGameFinished, true))
        return;
    TimeoutHelper::clearTimeoutById(_timedHitTimeoutId);
    _clickerButton->setResponsive(false);
    dismissHint();
    if (_winningCoinsPanel)
        ContainerUtils::setVisible(_winningCoinsPanel, "winningCoinsLabel", true);
    // The clock is stopped for good, also when the last enemy was beaten before the time ran out.
    _countdown = DestroyUtils::destroy(_countdown);
    _timeTween = DestroyUtils::destroy(_timeTween);
    _mainView->addEventListener("fly_coins", {this, &ClickerMiniGameTask::onFlyCoins});

    // A player who has neither tapped nor beaten an enemy gets the ending without a win, and one
    // who has beaten all enemies gets the ending for the target. Everyone else gets the plain
    // result: five taps and one enemy out of three lead there. It also stands in for either of the
    // other two if the art lacks their label.
    Text label = "#GameOver_NoWin";
    if (_enemyBeatCount > 0 || _clickCount > 0 || !_mainView->hasLabel(label)) {
        _mainView->addEventListener(
            "start_winning_coins_tickup", {this, &ClickerMiniGameTask::onStartWinningCoinsTickup});
        label = "#GameOver_WinTarget";
        if (_enemyBeatCount < _data->enemyBeatCountTarget || !_mainView->hasLabel(label)) {
            _mainView->addEventListener(
                "start_enemy_beat_tickup", {this, &ClickerMiniGameTask::onStartEnemyBeatTickup});
            label = "#GameOver_Result";
        }
    }
    if (_mainView->hasLabel(label))
        play(_mainView, label, {this, &ClickerMiniGameTask::onGameOverCompleted});
    else // The tap that has ended the game has yet to earn its coins.
        TimeoutHelper::invokeLater({this, &ClickerMiniGameTask::onGameOverCompleted}, 0);
}

void ClickerMiniGameTask::onFlyCoins(Ref<Event> event)
{
    if (notifyAspect<"ClickerMiniGameTask.onFlyCoins">(this, event))
        return;
    flyCoins();
}

void ClickerMiniGameTask::flyCoins()
{
    if (notifyAspect<"ClickerMiniGameTask.flyCoins">(this))
        return;
    if (!_coinsOrigin)
        logger.error("There's no coins origin on winningCoinsPanel");
    else if (_totalWinningCoins > 0)
        CoinsLauncherHelper::moveCoinsToTopBar(_coinsOrigin);
}

void ClickerMiniGameTask::onStartWinningCoinsTickup(Ref<Event> event)
{
    if (notifyAspect<"ClickerMiniGameTask.onStartWinningCoinsTickup">(this, event) || !_coinsTickup)
        return;
    // The total may already have been counted up during play, so it starts again from 0 for the
    // final show.
    _coinsTickup->clearAndSetValue(0);
    _coinsTickup->tickup(_totalWinningCoins,
        _winningCoinsPanel->getClientProperty("end_winning_coins_tickup_duration_sec", 1).toNumber());
}

void ClickerMiniGameTask::onStartEnemyBeatTickup(Ref<Event> event)
{
    if (notifyAspect<"ClickerMiniGameTask.onStartEnemyBeatTickup">(this, event) || !_enemyBeatPanel)
        return;
    // During play the number is written straight to the label. A helper is needed only for this
    // count at the end.
    _enemyBeatTickup = TickupHelper::fish(_enemyBeatPanel, "enemyBeatCountLabel");
    if (_enemyBeatTickup)
        _enemyBeatTickup->tickup(
            _enemyBeatCount, _enemyBeatPanel->getClientProperty("end_beat_count_tickup_duration_sec", 1).toNumber());
}

void ClickerMiniGameTask::onGameOverCompleted()
{
    // If the game was granted early, grantImpl() has already dealt with the report.
    if (notifyAspect<"ClickerMiniGameTask.onGameOverCompleted">(this) || _isReported)
        return;
    // The score covers only the enemy that is still standing. Beaten enemies are reported by their
    // count, and after the last one the score is 0.
    completeClickerMiniGame(_data->sessionId, _currentScore, {this, &ClickerMiniGameTask::onResultClaimed});
}

void ClickerMiniGameTask::completeClickerMiniGame(Text sessionId, double score, OrvixRPC::Callback onAnswer)
{
    // Set before the hook is asked, so that a report sent by a hook also counts as made.
    _isReported = true;
    if (notifyAspect<"MiniGamePm.instance.notifyClickerMiniGameCompleted">(sessionId, score, onAnswer))
        return;
    _report = make<GenericData>()
                  ->add("sessionId", sessionId)
                  ->add("enemyBeatCount", _enemyBeatCount)
                  ->add("score", score)
                  ->add("totalWinningCoins", _totalWinningCoins)
                  ->add("clickCount", _clickCount);
    // This handler and the one for failure must still run after the game has closed, so they are
    // bound with lasting().
    auto call = make<OrvixRPC>("miniGameFacade", "completeClickerMiniGame", _report)
                    ->addCallback({lasting(this), &ClickerMiniGameTask::onReportTaken});
    if (onAnswer)
        call->addCallback(onAnswer);
    alsoOnFailure(call, {lasting(this), &ClickerMiniGameTask::onReportLost})->call();
}

// Called even if the game has been closed in the meantime.
void ClickerMiniGameTask::onReportTaken(Ref<ClickerMiniGameClaimResponse> response)
{
    // A closed game can't show its prize, so the prize is paid at once. An open game keeps it as
    // due, and destroy() pays it if the game closes before the prize game gets its turn.
    if (hasEnded())
        payUnseen(response->miniGameData);
    else
        _dueGame = response->miniGameData;
}

void ClickerMiniGameTask::onReportLost()
{
    logger.warn("The result of the clicker game couldn't be sent to the server");
    // Without its report the server doesn't know of these coins, so a later grant must not add
    // them.
    _totalWinningCoins = 0;
    if (!hasEnded())
        dispatchComplete();
}

void ClickerMiniGameTask::onResultClaimed(Ref<ClickerMiniGameClaimResponse> response)
{
    if (notifyAspect<"ClickerMiniGameTask.onResultClaimed">(this, response))
        return;
    _prizedGame = response->miniGameData;
    // The report has been made by now, so this only adds the coins.
    grant();
    play(_mainView, "#PrizedMiniGameArrived", {this, &ClickerMiniGameTask::onPrizedMiniGameArrivedComplete});
}

void ClickerMiniGameTask::onPrizedMiniGameArrivedComplete()
{
    // From here on the prize is played as a game, and destroy() must not pay it as well. This
    // comes before the hook so that it also holds if the hook takes over.
    _dueGame = nullptr;
    if (notifyAspect<"ClickerMiniGameTask.onPrizedMiniGameArrivedComplete">(this))
        return;
    auto steps = createSteps();
    // The prize game is created only when its step is reached. Without one, the sequence goes
    // straight on to the closing animation.
    if (_prizedGame)
        steps->appendTask(madeLater({this, [this] {
                                         return MiniGameTaskFactory::createMiniGamePopupOrTask(
                                             "ClickerMiniGameTask", _prizedGame, _mainView);
                                     }}));
    steps->appendMethod({this, &ClickerMiniGameTask::onPrizedMiniGameCompleted});
    steps->execute();
}

void ClickerMiniGameTask::onPrizedMiniGameCompleted()
{
    if (notifyAspect<"ClickerMiniGameTask.onPrizedMiniGameCompleted">(this))
        return;
    play(_mainView, "#PrizedMiniGameCompleted", {this, &ClickerMiniGameTask::onPrizedMiniGameCompleted_Animation});
}

void ClickerMiniGameTask::onPrizedMiniGameCompleted_Animation()
{
    if (notifyAspect<"ClickerMiniGameTask.onPrizedMiniGameCompleted_Animation">(this))
        return;
    dispatchComplete();
}

void ClickerMiniGameTask::onHidden()
{
    if (notifyAspect<"ClickerMiniGameTask.onHidden">(this))
        return;
    dispatchComplete();
}
