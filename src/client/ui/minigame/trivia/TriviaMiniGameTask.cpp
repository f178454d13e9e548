/*
 * Runs the quiz as a chain of task sequences and callbacks: the views are built, the introduction
 * plays, and a click on the start button opens the first question. Each answer or timeout closes
 * the question, updates level, lives and coins, and starts a server call and an animation side by
 * side; when both are done, the next question or the end panel follows. Coins are only summed up
 * during the quiz, and are credited when the win is granted. Many methods first call notifyAspect,
 * and an aspect that answers replaces the rest of the method.
 */
#include "ui/minigame/trivia/TriviaMiniGameTask.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/GUID.h"
#include "common/utils/ListSearch.h"
#include "data/minigame/TriviaMiniGameData.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "rpc/CallFailure.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/minigame/MiniGameTaskFactory.h"
#include "ui/minigame/trivia/TriviaEndPanel.h"
#include "ui/minigame/trivia/TriviaIntroWheelTask.h"
#include "ui/minigame/trivia/TriviaPowerUps.h"
#include "ui/minigame/trivia/TriviaQuestionView.h"
#include "ui/minigame/trivia/TriviaViews.h"

static constinit Log logger(TriviaMiniGameTask::record);

constexpr double kShakeBelowMs = 5000;

TriviaMiniGameTask::TriviaMiniGameTask() : _sessionId(GUID::create()) {}

void TriviaMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<TriviaMiniGameData>(data); }

void TriviaMiniGameTask::grantImpl()
{
    // This is set first, because an answer can still be confirmed after the payment; onAnswerTaken
    // then credits its coins directly instead of adding them to _wins, which nobody would read
    // again.
    _isPaid = true;
    for (auto& [coins, paidBy] : _wins)
        addCoinsOf(paidBy, coins);
    // The exchange empties _dueGame, so that an awarded mini-game that never started is paid here
    // once and not again.
    payUnseen(std::exchange(_dueGame, nullptr));
}

Ref<MiniGameData> TriviaMiniGameTask::gameData()
{
    return notifyAspect<"TriviaMiniGameTask.gameData", Ref<MiniGameData>>(this).value_or(_data);
}

Text TriviaMiniGameTask::currentQuestion()
{
    return notifyAspect<"TriviaMiniGameTask.currentQuestion", Text>(this).value_or(
        _questions ? _questions->text() : nullptr);
}

void TriviaMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("MiniGame_TriviaPopup");
    // Without a view, _sounds stays null.
    if (_mainView) {
        _pauseGameSounds = _mainView->getClientProperty("pauseGameSounds", true).toBoolean();
        _sounds = make<MiniGameSounds>(_mainView, "");
    }
    notifyAspect<"TriviaMiniGameTask.initImpl">(this);
}

void TriviaMiniGameTask::executeWithoutPopupImpl(Ref<ITask> miniGameExecutor)
{
    if (notifyAspect<"TriviaMiniGameTask.executeWithoutPopupImpl">(this, miniGameExecutor))
        return;
    completeQuietly();
}

void TriviaMiniGameTask::destroy()
{
    if (notifyAspect<"TriviaMiniGameTask.destroy">(this))
        return;
    _sounds = DestroyUtils::destroy(_sounds);
    _countdown = DestroyUtils::destroy(_countdown);
    _coinWinTickup = DestroyUtils::destroy(_coinWinTickup);
    _endPanel = DestroyUtils::destroy(_endPanel);
}

// ---- The start ----

bool TriviaMiniGameTask::isPlayable() const
{
    // The later code takes the first question of the first level, and divides by the number of
    // questions in a level, without checking again. The tests for empty lists are needed because
    // all_of is true for an empty list.
    auto levels = _data->triviaQuestionLevels;
    auto hasAnswers = [](auto& question) { return question && question->answers && !question->answers->isEmpty(); };
    auto hasQuestions = [&](auto& level) {
        return level && level->triviaQuestions && !level->triviaQuestions->isEmpty()
            && std::ranges::all_of(level->triviaQuestions->items(), hasAnswers);
    };
    return _data->lifeCount > 0 && levels && !levels->isEmpty() && std::ranges::all_of(levels->items(), hasQuestions);
}

void TriviaMiniGameTask::startGameImpl()
{
    if (notifyAspect<"TriviaMiniGameTask.startGameImpl">(this))
        return;
    // This check has to come before the views are built, since initQuestionArea already reads the
    // answers of the first question.
    if (!isPlayable()) {
        logger.error("The trivia game lacks lives, questions or answers");
        return dispatchComplete();
    }
    downloadPaksAhead();
    initProperties();
    initQuestionArea();
    initPrizeBar();
    initLife();
    _powerUps = make<TriviaPowerUps>(this);
    _powerUps->initPowerUpButtons(_mainView, _data->triviaPowerUpTiers);
    _powerUps->replaceClicked->add(this, &TriviaMiniGameTask::onReplaceButtonClicked);
    _powerUps->discardClicked->add(this, &TriviaMiniGameTask::onDiscardButtonClicked);
    initTimer();
    initWinPanel();
    _timeUpMessage = _mainView->fishRaraClip("timeUpMessage");
    if (_timeUpMessage)
        _timeUpMessage->setVisible(false);
    // Needs the view from initQuestionArea. The first question is filled in before the
    // introduction starts, but it can't be answered until resetAndStartTimer opens it.
    installQuestionLevel();
    initIntroduction();
    handleStartSounds();
}

void TriviaMiniGameTask::downloadPaksAhead()
{
    if (notifyAspect<"TriviaMiniGameTask.downloadPaksAhead">(this))
        return;
    auto games = make<List<Ref<MiniGameSessionData>>>();
    for (auto level : _data->triviaQuestionLevels)
        games->push(level->miniGame);
    fetchAhead(games);
}

void TriviaMiniGameTask::initProperties()
{
    if (notifyAspect<"TriviaMiniGameTask.initProperties">(this))
        return;
    _coinWinTickupSeconds = _mainView->getClientProperty("coin_win_label_tickup_duration", 0.5).toNumber();
    _discardAnswerCountTarget = _mainView->getClientProperty("discard_answer_count_target", 2).toInt();
}

void TriviaMiniGameTask::initQuestionArea()
{
    _questionArea = _mainView->fishRaraClip("questionArea");
    _questionArea->addEventListener("replace_question", {this, &TriviaMiniGameTask::onReplaceQuestionRequest});
    _questions = make<TriviaQuestionView>(this, _questionArea, findAnswerCount());
    _questions->boxClicked->add(this, &TriviaMiniGameTask::onBoxClicked);
}

int TriviaMiniGameTask::findAnswerCount()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findAnswerCount", int>(this))
        return *replaced;
    // The first question alone decides with how many answers the question view is created.
    return _data->triviaQuestionLevels->first()->triviaQuestions->first()->answers->size();
}

void TriviaMiniGameTask::initPrizeBar()
{
    if (notifyAspect<"TriviaMiniGameTask.initPrizeBar">(this))
        return;
    _prizeBar = make<TriviaPrizeBar>(_mainView, _data->triviaQuestionLevels);
    _prizeBar->init();
}

void TriviaMiniGameTask::initLife()
{
    if (notifyAspect<"TriviaMiniGameTask.initLife">(this))
        return;
    _lifeCount = _data->lifeCount;
    _lifePanel = _mainView->fishRaraClip("lifePanel");
    if (!_lifePanel)
        return;
    // The images are counted from 0, so with 3 lives "lifeImage0" to "lifeImage2" stay visible,
    // and those from "lifeImage3" on are hidden.
    for (auto spare : _lifePanel->fishClipsByIndex("lifeImage", _lifeCount))
        spare->setVisible(false);
    initDevHookOnLife(_lifePanel);
}

void TriviaMiniGameTask::initTimer()
{
    if (notifyAspect<"TriviaMiniGameTask.initTimer">(this))
        return;
    _timerHolder = _mainView->fishRaraClip("timerHolder");
    _timerLabel = _timerHolder->fishSmartTextField("timerLabel");
    // The label stays hidden during the introduction, until resetAndStartTimer shows it with a
    // running countdown.
    ContainerUtils::hideObject(_timerHolder, "timerLabel");
}

void TriviaMiniGameTask::initWinPanel()
{
    if (notifyAspect<"TriviaMiniGameTask.initWinPanel">(this))
        return;
    if (auto panel = _mainView->fishRaraClip("coinWinPanel"))
        _coinWinTickup = TickupHelper::fish(panel, "coinWinLabel");
}

void TriviaMiniGameTask::handleStartSounds()
{
    if (notifyAspect<"TriviaMiniGameTask.handleStartSounds">(this))
        return;
    if (_pauseGameSounds)
        silenceGameSounds(GameSoundMixerSource::TriviaMiniGame);
    _sounds->loop("TriviaSound_Background");
}

// ---- The introduction ----

void TriviaMiniGameTask::initIntroduction()
{
    if (notifyAspect<"TriviaMiniGameTask.initIntroduction">(this))
        return;
    auto steps = createSteps();
    Text type = findIntroType();
    if (type && type.toLower() == "wheel" && _data->categories && !_data->categories->isEmpty()) {
        // This clip isn't part of the sequence, so it plays while the wheel turns, and the
        // sequence waits for the wheel only. In the other case the sequence waits for the clip
        // itself.
        _mainView->gotoAndPlayIfExists("#Introduction");
        steps->appendTask(make<TriviaIntroWheelTask>(_mainView, _data));
    } else {
        steps->appendClipPlay(_mainView, "#Introduction");
    }
    // The button doesn't respond during the introduction, because its click is awaited only from
    // onIntroductionComplete on.
    if (auto button = _mainView->fishSmartButton("startButton"))
        button->setResponsive(false);
    steps->appendMethod({this, &TriviaMiniGameTask::onIntroductionComplete});
    steps->execute();
}

Text TriviaMiniGameTask::findIntroType()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findIntroType", Text>(this))
        return *replaced;
    return _mainView->getClientProperty("intro_type").to<Text>();
}

void TriviaMiniGameTask::onIntroductionComplete()
{
    if (notifyAspect<"TriviaMiniGameTask.onIntroductionComplete">(this))
        return;
    auto steps = createSteps();
    steps->appendTask(clickOn("startButton"));
    steps->appendMethod({this, &TriviaMiniGameTask::playStartGame});
    steps->execute();
}

void TriviaMiniGameTask::playStartGame()
{
    if (notifyAspect<"TriviaMiniGameTask.playStartGame">(this))
        return;
    play(_mainView, "#StartGame", {this, &TriviaMiniGameTask::onStartGameComplete});
}

void TriviaMiniGameTask::onStartGameComplete()
{
    if (notifyAspect<"TriviaMiniGameTask.onStartGameComplete">(this))
        return;
    _questions->setBoxesResponsive(true);
    resetAndStartTimer();
}

// ---- The countdown ----

void TriviaMiniGameTask::resetAndStartTimer()
{
    // This comes before the aspect and the check for the label, so that a question can be answered
    // even if it has no countdown or an aspect provides its own.
    _isQuestionOpen = true;
    if (notifyAspect<"TriviaMiniGameTask.resetAndStartTimer">(this) || !_timerLabel)
        return;
    // The countdown of the previous question has to go first, or it could still report a timeout
    // for the new one.
    DestroyUtils::destroy(_countdown);
    // The countdown takes a point in time in milliseconds, while timePerQuestion is in seconds: 20
    // seconds end at the current time + 20000.
    _countdown =
        make<CountdownTimer>(_timerLabel, GameClock::instance->nowTime() + _data->timePerQuestion * 1000., false);
    _countdown->completeSignal()->addOnce(this, &TriviaMiniGameTask::onTimeEnded);
    _countdown->tickSignal()->add(this, &TriviaMiniGameTask::onTimerTick);
    ContainerUtils::setVisible(_timerHolder, "timerLabel", true);
    _countdown->start();
}

double TriviaMiniGameTask::stopTimer()
{
    _timerHolder->gotoAndPlayIfExists("#Static");
    // The result is NaN if no countdown has been created, and an answer time calculated from it is
    // then NaN too.
    return _countdown ? _countdown->stop().toNumber() : NaN;
}

void TriviaMiniGameTask::onTimerTick(double millisecondsLeft)
{
    if (notifyAspect<"TriviaMiniGameTask.onTimerTick">(this, millisecondsLeft))
        return;
    // The check of the label keeps later ticks from starting the shaking again from its first
    // frame.
    if (millisecondsLeft <= kShakeBelowMs && _timerHolder->currentLabel() != "#Shake")
        _timerHolder->gotoAndPlayIfExists("#Shake");
}

void TriviaMiniGameTask::onTimeEnded()
{
    if (notifyAspect<"TriviaMiniGameTask.onTimeEnded">(this))
        return;
    // A timeout takes the same way as a wrong answer, but with a null box: it is reported as
    // "TimeUp", costs a life, and doesn't reveal the correct answer.
    performOnQuestionAnswered(nullptr);
    if (_sounds)
        _sounds->play("TriviaSound_TimeIsUp");
}

// ---- A question ----

void TriviaMiniGameTask::installQuestionLevel()
{
    if (notifyAspect<"TriviaMiniGameTask.installQuestionLevel">(this))
        return;
    // The level index must be below the number of levels here. That holds because the next
    // question is requested only while the game isn't over. The question index grows with each
    // wrong answer and each replacement, and wraps around: in a level with 3 questions, index 4
    // shows question 4 % 3 = 1 again.
    Ref<TriviaQuestionLevel> level = _data->triviaQuestionLevels[_levelIndex];
    _questions->updateTriviaQuestion(
        level->triviaQuestions[_questionIndexInLevel % level->triviaQuestions->size()], level->prize);
}

void TriviaMiniGameTask::onReplaceQuestionRequest(Ref<Event> event)
{
    // Clearing the flag before the aspect is asked tells the last step of appendNextQuestion that
    // the event has come, so that the question isn't installed a second time.
    _isQuestionDue = false;
    if (notifyAspect<"TriviaMiniGameTask.onReplaceQuestionRequest">(this, event))
        return;
    installQuestionLevel();
}

void TriviaMiniGameTask::appendNextQuestion(Ref<TaskSequence> steps)
{
    // The flag must be set before the clip plays, because the clip's "replace_question" event
    // swaps the question in the middle of the animation. The step after the clip swaps it only if
    // the flag is still set.
    _isQuestionDue = true;
    steps->appendClipPlay(_questionArea, "#Replace");
    steps->appendMethod({this, [this] {
                             // In case the art has no event "replace_question".
                             if (std::exchange(_isQuestionDue, false))
                                 installQuestionLevel();
                         }});
}

Ref<List<Text>> TriviaMiniGameTask::splitQuestion(Text text, int lineCount)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.splitQuestion", Ref<List<Text>>>(this, text, lineCount))
        return *replaced;
    // Each round gives the line an equal share of the remaining text, and goes back from there to
    // the nearest blank, which is dropped. "What is the capital of France" has 29 characters; for
    // 2 lines the share is 14, the blank before it is at 11, and the lines are "What is the" and
    // "capital of France". Without a blank the text is cut at the share, and no character is lost.
    // A count of 1 or less gives the whole text as one line.
    auto lines = make<List<Text>>();
    for (; lineCount > 1; --lineCount) {
        int share = text.length() / lineCount, blank = share;
        while (blank >= 0 && text.charAt(blank) != " ")
            --blank;
        lines->push(text.substring(0, blank < 0 ? share : blank));
        text = text.substring(blank < 0 ? share : blank + 1);
    }
    lines->push(text);
    return lines;
}

// ---- An answer ----

void TriviaMiniGameTask::onBoxClicked(Ref<TriviaAnswerBox> box)
{
    // The flag rejects a second click on an answered question, and clicks while a question is
    // being replaced. Once the coins are paid, no answer may change the total any more.
    if (_isQuestionOpen && !_isPaid)
        performOnQuestionAnswered(box);
}

void TriviaMiniGameTask::performOnQuestionAnswered(Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnQuestionAnswered">(this, box))
        return;
    _isQuestionOpen = false;
    // onAnswerTaken uses this amount to find out what the answer has won, and onAnswerLost to take
    // it back, so it must be stored before performOnAnswerCorrect adds the prize.
    _winBeforeAnswer = _totalCoinWin;
    _questions->setBoxesResponsive(false);
    // The request is filled before the power-ups are reset and the level changes, since it reports
    // the state in which the player answered. A correct answer at level index 2 is sent with 2,
    // although _levelIndex is 3 afterwards.
    auto request = prepareQuestionAnsweredRequest(box, stopTimer());
    _powerUps->reset();
    if (box && box->isCorrectAnswer())
        performOnAnswerCorrect(box);
    else
        performOnAnswerWrong(box);
    // This can be known only now, because it depends on the lives and the level after the answer.
    request->gameFinished = isGameOver();
    sendRequestAndShowAnimation(request, box);
}

Ref<TriviaQuestionAnsweredRequest> TriviaMiniGameTask::prepareQuestionAnsweredRequest(
    Ref<TriviaAnswerBox> box, double startTime)
{
    if (auto replaced =
            notifyAspect<"TriviaMiniGameTask.prepareQuestionAnsweredRequest", Ref<TriviaQuestionAnsweredRequest>>(
                this, box, startTime))
        return *replaced;
    auto request = make<TriviaQuestionAnsweredRequest>();
    request->miniGameId = _data->miniGameId;
    request->levelIndex = _levelIndex;
    request->answerType = findAnswerType(box);
    if (auto powerUp = _powerUps->determinePowerUp()) {
        request->powerUp = powerUp->first().to<Text>();
        request->powerUpPoints = powerUp->last().toNumber();
    }
    request->answerTimeMillis = GameClock::instance->nowTime() - startTime;
    request->sessionId = _sessionId;
    request->question = currentQuestion();
    request->answer = box ? box->answerText() : "";
    return request;
}

Text TriviaMiniGameTask::findAnswerType(Ref<TriviaAnswerBox> box)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findAnswerType", Text>(this, box))
        return *replaced;
    return !box ? "TimeUp" : box->isCorrectAnswer() ? "Correct" : "Wrong";
}

void TriviaMiniGameTask::performOnAnswerCorrect(Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnAnswerCorrect">(this, box))
        return;
    // The prize bar needs the index of the level that has just been solved, so it is told before
    // the index moves on.
    if (_prizeBar)
        _prizeBar->onCorrectAnswer(_levelIndex);
    ++_levelIndex;
    _questionIndexInLevel = 0;
    addCoins(box->prize());
}

void TriviaMiniGameTask::performOnAnswerWrong(Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnAnswerWrong">(this, box))
        return;
    if (shouldShowCorrectAnswer(box))
        _questions->markCorrectAnswerBox();
    // The level stays the same, and only the question within it changes.
    ++_questionIndexInLevel;
    // The life is taken off first, because the images are counted from 0: going from 3 lives to 2
    // turns off "lifeImage2".
    --_lifeCount;
    if (auto image = _lifePanel ? _lifePanel->fishRaraClip(Text("lifeImage") + _lifeCount) : nullptr)
        image->gotoAndPlayIfExists("#TurnOff");
}

bool TriviaMiniGameTask::shouldShowCorrectAnswer(Ref<TriviaAnswerBox> box)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.shouldShowCorrectAnswer", bool>(this, box))
        return *replaced;
    // After a timeout the correct answer stays hidden.
    return bool(box);
}

bool TriviaMiniGameTask::isGameOver() const
{
    // The level index equals the number of levels once the last level is solved.
    return _isBrokenOff || _lifeCount <= 0 || _levelIndex >= _data->triviaQuestionLevels->size();
}

void TriviaMiniGameTask::addCoins(double coins)
{
    if (notifyAspect<"TriviaMiniGameTask.addCoins">(this, coins))
        return;
    // Fractions are dropped with each addition: 10 + 2.7 gives 12.
    _totalCoinWin = std::trunc(_totalCoinWin + coins);
    tickupCoinWin();
}

void TriviaMiniGameTask::tickupCoinWin()
{
    if (notifyAspect<"TriviaMiniGameTask.tickupCoinWin">(this))
        return;
    if (_coinWinTickup)
        _coinWinTickup->tickup(_totalCoinWin, _coinWinTickupSeconds);
}

void TriviaMiniGameTask::sendRequestAndShowAnimation(
    Ref<TriviaQuestionAnsweredRequest> request, Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.sendRequestAndShowAnimation">(this, request, box))
        return;
    // Both values are reset before the call starts. They let the server's response and the
    // animation wait for each other, and a value left from the previous question would continue
    // the quiz too early.
    _lastResponse = nullptr;
    _isAnswerAnimationCompleted = false;
    _powerUps->setEnabledPowerUpButtons(false);
    // onAnswerTaken comes first, because onResponseArrived can go straight on to
    // appendAwardedGame, which clears the _dueGame that onAnswerTaken has set. The lasting
    // callbacks also run after the game has been closed, so that a late answer is still paid,
    // while onResponseArrived only concerns the visible game.
    auto call = make<OrvixRPC>("triviaFacade", "processQuestionAnswered", request)
                    ->addCallback({lasting(this), &TriviaMiniGameTask::onAnswerTaken})
                    ->addCallback({this, &TriviaMiniGameTask::onResponseArrived});
    // The failure handler gets the level index from the request, since _levelIndex may already
    // have moved on.
    alsoOnFailure(call, {lasting(this), &TriviaMiniGameTask::onAnswerLost, request->levelIndex})->call();

    auto steps = createSteps();
    if (box) {
        steps->appendTask(box->getPerformOnQuestionAnsweredTask(false));
    } else if (_timeUpMessage) {
        _timeUpMessage->setVisible(true);
        steps->appendClipPlay(_timeUpMessage, "#Play");
    }
    steps->appendMethod({this, &TriviaMiniGameTask::onQuestionAnsweredCompleted});
    steps->execute();
}

void TriviaMiniGameTask::onQuestionAnsweredCompleted()
{
    if (notifyAspect<"TriviaMiniGameTask.onQuestionAnsweredCompleted">(this))
        return;
    if (_timeUpMessage)
        _timeUpMessage->setVisible(false);
    // Whichever comes second, the end of the animation or the response, continues the quiz. If the
    // response is still missing, onResponseArrived finds this flag and takes over.
    _isAnswerAnimationCompleted = true;
    if (_lastResponse)
        performOnResponseArrivedAndAnimationCompleted(_lastResponse);
}

void TriviaMiniGameTask::onResponseArrived(Ref<TriviaQuestionAnsweredResponse> response)
{
    if (notifyAspect<"TriviaMiniGameTask.onResponseArrived">(this, response))
        return;
    _lastResponse = response;
    if (_isAnswerAnimationCompleted)
        performOnResponseArrivedAndAnimationCompleted(response);
}

// Called even if the game has been closed in the meantime.
void TriviaMiniGameTask::onAnswerTaken(Ref<TriviaQuestionAnsweredResponse> response)
{
    // The difference is what this answer has won: with 300 coins before it and 500 now, it is 200.
    // It is 0 for a wrong answer, which therefore leaves no entry in _wins.
    double coins = _totalCoinWin - _winBeforeAnswer;
    // The coins were paid out while the call was under way, so this answer isn't in _wins and
    // grantImpl has missed it. Its coins and its mini-game are credited here instead.
    if (_isPaid) {
        addCoinsOf(response, coins);
        payUnseen(response->miniGameData);
        return;
    }
    if (coins != 0)
        _wins.push_back({coins, response});
    // Remembered until the mini-game's task has been created. If the popup closes before that,
    // grantImpl pays the mini-game without showing it.
    _dueGame = response->miniGameData;
}

// Ends the game. The player keeps what the server has confirmed.
void TriviaMiniGameTask::onAnswerLost(int levelIndex)
{
    // After the payment there is nothing to take back, because an unconfirmed answer never gets
    // into _wins.
    if (_isPaid)
        return;
    logger.warn("The trivia game ends, because an answer couldn't be sent to the server");
    // The level and the total return to their values before the lost answer. The lives don't, but
    // this flag alone makes isGameOver true.
    _isBrokenOff = true;
    _levelIndex = levelIndex;
    _totalCoinWin = _winBeforeAnswer;
    tickupCoinWin();
    // An empty response sends the game along the usual path: it waits for the animation, finds no
    // mini-game, and goes on to the end panel.
    onResponseArrived(make<TriviaQuestionAnsweredResponse>());
}

void TriviaMiniGameTask::performOnResponseArrivedAndAnimationCompleted(Ref<TriviaQuestionAnsweredResponse> response)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnResponseArrivedAndAnimationCompleted">(this, response) || _isPaid)
        return;
    auto steps = createSteps("TriviaMiniGameTask.performOnQuestionAnswered.tasks");
    steps->appendMethod({_powerUps, &TriviaPowerUps::setButtonsEnabled, false});
    // If the factory can't create a task for the mini-game, the quiz must continue.
    if (response->miniGameData)
        turn([&] { appendAwardedGame(steps, response->miniGameData); });
    if (isGameOver()) {
        // The panel is prepared at once, before the queued steps run. An awarded mini-game still
        // comes before the "#EndPanel" clip, and its coins are part of the count, because
        // onStartEndPanelTickup reads the total only when the clip sends its event.
        turn([this] { gotoEndPanelFrameLabel(); });
        steps->appendClipPlay(_mainView, "#EndPanel");
        steps->appendMethod({this, &TriviaMiniGameTask::onEndPanelShown});
    } else {
        appendNextQuestion(steps);
        steps->appendMethod({this, &TriviaMiniGameTask::onReplaceCompleted});
    }
    steps->execute();
}

// The mini-game credits its own coins. They are subtracted again, because they are paid with the total of the quiz.
void TriviaMiniGameTask::appendAwardedGame(Ref<TaskSequence> steps, Ref<MiniGameData> game)
{
    // The balance is read before the mini-game runs, so that the step after it can see how much
    // has really been added.
    double balanceBefore = UserPm::instance->userBalanceModel();
    steps->appendTask(
        MiniGameTaskFactory::createMiniGamePopupOrTask("TriviaMiniGameTask.createMiniGameOnQuestionAnswered", game));
    // Cleared only after the task has been created. If the creation throws, _dueGame is still set,
    // and grantImpl pays the mini-game.
    _dueGame = nullptr;
    steps->appendMethod({this, [=, this] {
                             // If both games were closed, each has paid its own coins.
                             if (_isPaid)
                                 return;
                             double win = MiniGameTaskUtils::winAmountOf(game);
                             // The entry must be added before the subtraction, because
                             // subtractFromBalance takes the call of the last entry as its source.
                             _wins.push_back({win, game});
                             addCoins(win);
                             // No more is taken off than the balance has grown. If the win is 500
                             // and the balance rose from 1000 to 1500, 500 are subtracted; if it
                             // rose by 200 only, 200 are; if it didn't rise, nothing is.
                             subtractFromBalance(
                                 std::min(win, std::max(UserPm::instance->userBalanceModel() - balanceBefore, 0.)));
                         }});
}

void TriviaMiniGameTask::subtractFromBalance(double amount)
{
    if (notifyAspect<"TriviaMiniGameTask.subtractFromBalance">(this, amount))
        return;
    CoinLedger::credit(-amount, _wins.back().second, CoinLedger::Show::Later);
}

void TriviaMiniGameTask::onReplaceCompleted()
{
    if (notifyAspect<"TriviaMiniGameTask.onReplaceCompleted">(this))
        return;
    // Undoes what was switched off when the question was answered and when the response was
    // handled. The countdown starts last, after the new question has appeared.
    _questions->setBoxesResponsive(true);
    _powerUps->setEnabledPowerUpButtons(true);
    _powerUps->setButtonsEnabled(true);
    resetAndStartTimer();
}

// ---- Power-ups ----

void TriviaMiniGameTask::onReplaceButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask.onReplaceButtonClicked">(this) || !_isQuestionOpen)
        return;
    stopTimer();
    if (!_powerUps->useReplace())
        return;
    // The answer boxes aren't switched off here, so this flag is what makes onBoxClicked ignore
    // them until resetAndStartTimer opens the new question.
    _isQuestionOpen = false;
    // Moves on to another question of the same level. No life is lost, and nothing is sent to the
    // server as an answer.
    ++_questionIndexInLevel;
    auto steps = createSteps("TriviaMiniGameTask.onReplaceButtonClicked.tasks");
    appendNextQuestion(steps);
    steps->appendMethod({this, &TriviaMiniGameTask::resetAndStartTimer});
    steps->execute();
}

void TriviaMiniGameTask::onDiscardButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask.onDiscardButtonClicked">(this) || !_isQuestionOpen)
        return;
    // The question stays open and the countdown keeps running, since only some of the answers are
    // removed.
    if (_powerUps->useDiscard())
        _questions->discardAnswers(_discardAnswerCountTarget);
}

// ---- The end panel ----

Text TriviaMiniGameTask::findGameOverState()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findGameOverState", Text>(this))
        return *replaced;
    // This is asked only when the game is over, so lives that are left mean that all levels were
    // solved, unless the game was broken off. A game that breaks off at level index 2 gives
    // "Some", and one that ends at index 0 gives "None".
    return _lifeCount > 0 && !_isBrokenOff ? "All" : _levelIndex == 0 ? "None" : "Some";
}

void TriviaMiniGameTask::gotoEndPanelFrameLabel()
{
    if (notifyAspect<"TriviaMiniGameTask.gotoEndPanelFrameLabel">(this))
        return;
    _mainView->gotoAndStopIfExists("#EndPanel");
    _endPanel = make<TriviaEndPanel>(this, _mainView->fishRaraClip("endPanel"));
    _endPanel->show(findGameOverState(), _levelIndex, _sounds);
    // The event is needed only if there is a label in which the coins can be counted up.
    if (_endPanel->hasWinLabel())
        _mainView->addEventListener("start_end_panel_tickup", {this, &TriviaMiniGameTask::onStartEndPanelTickup});
}

void TriviaMiniGameTask::onStartEndPanelTickup(Ref<Event> event)
{
    if (notifyAspect<"TriviaMiniGameTask.onStartEndPanelTickup">(this, event))
        return;
    _endPanel->startTickup(_totalCoinWin);
}

void TriviaMiniGameTask::onEndPanelShown()
{
    if (notifyAspect<"TriviaMiniGameTask.onEndPanelShown">(this))
        return;
    // The panel is null if an aspect has replaced its creation. The coins are then collected
    // without a click, so that the game can still end.
    if (_endPanel)
        _endPanel->waitForCollect({this, &TriviaMiniGameTask::endPanelCollectButtonClicked});
    else
        endPanelCollectButtonClicked();
}

void TriviaMiniGameTask::endPanelCollectButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask.endPanelCollectButtonClicked">(this))
        return;
    if (_endPanel)
        _endPanel->endTickup(_totalCoinWin);
    // With "None" no level was solved, so there are no quiz prizes to fly to the top bar, and the
    // win is granted without the animation.
    if (_mainView->getClientProperty("fly_coins_to_top_bar", true).toBoolean() && findGameOverState() != "None")
        payWithFlight("coinsSource");
    else
        grant();
    // The task completes only after the popup has been hidden or the delay has passed.
    auto steps = createSteps();
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    steps->appendMethod({this, &TriviaMiniGameTask::dispatchComplete});
    steps->execute();
}

// ---- Testers browse through all questions ----

void TriviaMiniGameTask::initDevHookOnLife(Ref<RaraClip> lifePanel)
{
    if (notifyAspect<"TriviaMiniGameTask.initDevHookOnLife">(this, lifePanel))
        return;
    _allQuestionsButton = lifePanel->fishSmartButton("_devHook_BringAllQuestionsButton");
    if (!_allQuestionsButton)
        return;
    _allQuestionsButton->setVisible(ApplicationPm::isDevModeOrTestPlayer());
    // The long touch is connected only if the button is shown, so other players can't start the
    // browsing.
    if (_allQuestionsButton->visible())
        _allQuestionsButton->longTouchHelper()->longTouched()->add(this, &TriviaMiniGameTask::onLongTouch);
}

void TriviaMiniGameTask::onLongTouch()
{
    if (notifyAspect<"TriviaMiniGameTask.onLongTouch">(this))
        return;
    // Removed before the call, so that another long touch doesn't request the questions again.
    _allQuestionsButton->longTouchHelper()->longTouched()->removeAll();
    make<OrvixRPC>("triviaFacade", "_devHook_getAllQuestions",
        make<GenericData>()->add("miniGameId", _data->miniGameId),
        OrvixRPC::Callback{this, &TriviaMiniGameTask::_devHook_onAllQuestionsResponseArrived})
        ->call();
}

void TriviaMiniGameTask::_devHook_onAllQuestionsResponseArrived(Value response)
{
    if (notifyAspect<"TriviaMiniGameTask._devHook_onAllQuestionsResponseArrived">(this, response))
        return;
    // Otherwise the countdown would end while the tester is reading, and count as a timeout.
    stopTimer();
    _allQuestions = listOf<TriviaQuestion>(response);
    _browseIndex = 0;
    // From now on a simple click shows the next question. The first one is shown right away,
    // without waiting for a click.
    _allQuestionsButton->clicked()->add(this, &TriviaMiniGameTask::_devHook_onBringAllQuestionsButtonClicked);
    _devHook_onBringAllQuestionsButtonClicked();
}

void TriviaMiniGameTask::_devHook_onBringAllQuestionsButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask._devHook_onBringAllQuestionsButtonClicked">(this) || !_allQuestions
        || _allQuestions->isEmpty())
        return;
    // After the last question the browsing starts again: with 40 questions, index 40 becomes 0 and
    // the label shows "1 / 40". The check for an empty list above also prevents a division by zero
    // here.
    _browseIndex %= _allQuestions->size();
    ContainerUtils::updateSmartTextField(
        _timerHolder, "timerLabel", Text::of(_browseIndex + 1) + " / " + _allQuestions->size());
    // The questions are shown with a prize of 0, and the index moves on for the next click.
    _questions->updateTriviaQuestion(_allQuestions[_browseIndex++], 0);
}
