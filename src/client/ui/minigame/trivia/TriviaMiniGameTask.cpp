#include "ui/minigame/trivia/TriviaMiniGameTask.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/CountdownTimer.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/LongTouchHelper.h"
#include "common/gui/SmartButton.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/gui/TickupHelper.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/CollectionUtils.h"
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
#include "ui/minigame/trivia/TriviaIntroWheelTask.h"
#include "ui/minigame/trivia/TriviaViews.h"

static constinit Log logger(TriviaMiniGameTask::record);

using Task = TriviaMiniGameTask;

constexpr double kShakeBelowMilliseconds = 5000;
constexpr int kMostLines = 3;
constexpr double kSmallestFontSize = 8;

static constexpr struct {
    const char *state, *label, *sound;
} kEndings[] = {{"All", "#GameOver_AllQuestionsCorrect", "TriviaSound_GameOver_AllQuestionsCorrect"},
    {"Some", "#GameOver", "TriviaSound_GameOver"},
    {"None", "#GameOver_BetterLuckNextTime", "TriviaSound_GameOver_BetterLuckNextTime"}};

Task::TriviaMiniGameTask() : _sessionId(GUID::create()) {}

void Task::setMiniGameData(Ref<MiniGameData> data) { _data = as<TriviaMiniGameData>(data); }

void Task::grantImpl()
{
    _isPaid = true;
    for (auto& [coins, paidBy] : _wins)
        addCoinsOf(paidBy, coins);
    payUnseen(std::exchange(_dueGame, nullptr));
}

Ref<MiniGameData> Task::gameData()
{
    return notifyAspect<"TriviaMiniGameTask.gameData", Ref<MiniGameData>>(this).value_or(_data);
}

Text Task::currentQuestion()
{
    return notifyAspect<"TriviaMiniGameTask.currentQuestion", Text>(this).value_or(_currentQuestion);
}

void Task::initImpl()
{
    _mainView = createMiniGameView("MiniGame_TriviaPopup");
    if (_mainView) {
        _pauseGameSounds = _mainView->getClientProperty("pauseGameSounds", true).toBoolean();
        _sounds = make<MiniGameSounds>(_mainView, "");
    }
    notifyAspect<"TriviaMiniGameTask.initImpl">(this);
}

void Task::executeWithoutPopupImpl(Ref<ITask> miniGameExecutor)
{
    if (notifyAspect<"TriviaMiniGameTask.executeWithoutPopupImpl">(this, miniGameExecutor))
        return;
    completeQuietly();
}

void Task::destroy()
{
    if (notifyAspect<"TriviaMiniGameTask.destroy">(this))
        return;
    _sounds = DestroyUtils::destroy(_sounds);
    _countdown = DestroyUtils::destroy(_countdown);
    _coinWinTickup = DestroyUtils::destroy(_coinWinTickup);
    _endPanelTickup = DestroyUtils::destroy(_endPanelTickup);
}

// ---- The start ----

bool Task::isPlayable() const
{
    auto levels = _data->triviaQuestionLevels;
    auto hasAnswers = [](auto& question) { return question && question->answers && !question->answers->isEmpty(); };
    auto hasQuestions = [&](auto& level) {
        return level && level->triviaQuestions && !level->triviaQuestions->isEmpty()
            && std::ranges::all_of(level->triviaQuestions->items(), hasAnswers);
    };
    return _data->lifeCount > 0 && levels && !levels->isEmpty() && std::ranges::all_of(levels->items(), hasQuestions);
}

void Task::startGameImpl()
{
    if (notifyAspect<"TriviaMiniGameTask.startGameImpl">(this))
        return;
    if (!isPlayable()) {
        logger.error("The trivia game lacks lives, questions or answers");
        return dispatchComplete();
    }
    downloadPaksAhead();
    initProperties();
    initQuestionArea();
    initPrizeBar();
    initLife();
    initPowerUpButtons();
    initTimer();
    initWinPanel();
    _timeUpMessage = _mainView->fishRaraClip("timeUpMessage");
    if (_timeUpMessage)
        _timeUpMessage->setVisible(false);
    installQuestionLevel();
    initIntroduction();
    handleStartSounds();
}

void Task::downloadPaksAhead()
{
    if (notifyAspect<"TriviaMiniGameTask.downloadPaksAhead">(this))
        return;
    auto games = make<List<Ref<MiniGameSessionData>>>();
    for (auto level : _data->triviaQuestionLevels)
        games->push(level->miniGame);
    fetchAhead(games);
}

void Task::initProperties()
{
    if (notifyAspect<"TriviaMiniGameTask.initProperties">(this))
        return;
    _coinWinTickupDuration = _mainView->getClientProperty("coin_win_label_tickup_duration", 0.5).toNumber();
    _discardAnswerCountTarget = _mainView->getClientProperty("discard_answer_count_target", 2).toInt();
}

void Task::initQuestionArea()
{
    _questionArea = _mainView->fishRaraClip("questionArea");
    _questionArea->addEventListener("replace_question", {this, &Task::onReplaceQuestionRequest});
    auto box = _questionArea->fishRaraClip("questionLevelHolder")->fishRaraClip("questionBox");
    _questionTextHolder = box->fishRaraClip("questionTextHolder");
    _questionCategory = box->fishRaraClip("questionCategory");
    _minCharactersToSplitLines = std::max(box->getClientProperty("min_characters_to_split_lines", 30).toInt(), 1);
    if (auto bounds = box->getChildByName("bounds")) {
        _questionBoxWidth = bounds->width();
        bounds->removeFromParent();
    }
    for (int i = 0, count = findAnswerCount(); i < count; ++i) {
        auto answerBox = make<TriviaAnswerBox>(_questionArea, i);
        answerBox->init();
        answerBox->clickedSignal->add(this, &Task::onBoxClicked);
        _answerBoxes->push(answerBox);
    }
    for (int i = _answerBoxes->size(); auto spare = _questionArea->fishRaraClip(Text("answerBox") + i); ++i)
        spare->setVisible(false);
}

int Task::findAnswerCount()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findAnswerCount", int>(this))
        return *replaced;
    return _data->triviaQuestionLevels->first()->triviaQuestions->first()->answers->size();
}

void Task::initPrizeBar()
{
    if (notifyAspect<"TriviaMiniGameTask.initPrizeBar">(this))
        return;
    _prizeBar = make<TriviaPrizeBar>(_mainView, _data->triviaQuestionLevels);
    _prizeBar->init();
}

void Task::initLife()
{
    if (notifyAspect<"TriviaMiniGameTask.initLife">(this))
        return;
    _lifeCount = _data->lifeCount;
    _lifePanel = _mainView->fishRaraClip("lifePanel");
    if (!_lifePanel)
        return;
    for (auto spare : _lifePanel->fishClipsByIndex("lifeImage", _lifeCount))
        spare->setVisible(false);
    initDevHookOnLife(_lifePanel);
}

void Task::initTimer()
{
    if (notifyAspect<"TriviaMiniGameTask.initTimer">(this))
        return;
    _timerHolder = _mainView->fishRaraClip("timerHolder");
    _timerLabel = _timerHolder->fishSmartTextField("timerLabel");
    ContainerUtils::hideObject(_timerHolder, "timerLabel");
}

void Task::initWinPanel()
{
    if (notifyAspect<"TriviaMiniGameTask.initWinPanel">(this))
        return;
    if (auto panel = _mainView->fishRaraClip("coinWinPanel"))
        _coinWinTickup = TickupHelper::fish(panel, "coinWinLabel");
}

void Task::handleStartSounds()
{
    if (notifyAspect<"TriviaMiniGameTask.handleStartSounds">(this))
        return;
    if (_pauseGameSounds)
        silenceGameSounds(GameSoundMixerSource::TriviaMiniGame);
    _sounds->loop("TriviaSound_Background");
}

// ---- The introduction ----

void Task::initIntroduction()
{
    if (notifyAspect<"TriviaMiniGameTask.initIntroduction">(this))
        return;
    auto steps = createSteps();
    Text type = findIntroType();
    if (type && type.toLower() == "wheel" && _data->categories && !_data->categories->isEmpty()) {
        _mainView->gotoAndPlayIfExists("#Introduction");
        steps->appendTask(make<TriviaIntroWheelTask>(_mainView, _data));
    } else {
        steps->appendClipPlay(_mainView, "#Introduction");
    }
    if (auto button = _mainView->fishSmartButton("startButton"))
        button->setResponsive(false);
    steps->appendMethod({this, &Task::onIntroductionComplete});
    steps->execute();
}

Text Task::findIntroType()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findIntroType", Text>(this))
        return *replaced;
    return _mainView->getClientProperty("intro_type").to<Text>();
}

void Task::onIntroductionComplete()
{
    if (notifyAspect<"TriviaMiniGameTask.onIntroductionComplete">(this))
        return;
    auto steps = createSteps();
    steps->appendTask(clickOn("startButton"));
    steps->appendMethod({this, &Task::playStartGame});
    steps->execute();
}

void Task::playStartGame()
{
    if (notifyAspect<"TriviaMiniGameTask.playStartGame">(this))
        return;
    play(_mainView, "#StartGame", {this, &Task::onStartGameComplete});
}

void Task::onStartGameComplete()
{
    if (notifyAspect<"TriviaMiniGameTask.onStartGameComplete">(this))
        return;
    setBoxesResponsive(true);
    resetAndStartTimer();
}

// ---- The countdown ----

void Task::resetAndStartTimer()
{
    _isQuestionOpen = true;
    if (notifyAspect<"TriviaMiniGameTask.resetAndStartTimer">(this) || !_timerLabel)
        return;
    DestroyUtils::destroy(_countdown);
    _countdown =
        make<CountdownTimer>(_timerLabel, GameClock::instance->nowTime() + _data->timePerQuestion * 1000., false);
    _countdown->completeSignal()->addOnce(this, &Task::onTimeEnded);
    _countdown->tickSignal()->add(this, &Task::onTimerTick);
    ContainerUtils::setVisible(_timerHolder, "timerLabel", true);
    _countdown->start();
}

double Task::stopTimer()
{
    _timerHolder->gotoAndPlayIfExists("#Static");
    return _countdown ? _countdown->stop().toNumber() : NaN;
}

void Task::onTimerTick(double millisecondsLeft)
{
    if (notifyAspect<"TriviaMiniGameTask.onTimerTick">(this, millisecondsLeft))
        return;
    if (millisecondsLeft <= kShakeBelowMilliseconds && _timerHolder->currentLabel() != "#Shake")
        _timerHolder->gotoAndPlayIfExists("#Shake");
}

void Task::onTimeEnded()
{
    if (notifyAspect<"TriviaMiniGameTask.onTimeEnded">(this))
        return;
    performOnQuestionAnswered(nullptr);
    if (_sounds)
        _sounds->play("TriviaSound_TimeIsUp");
}

// ---- A question ----

void Task::installQuestionLevel()
{
    if (notifyAspect<"TriviaMiniGameTask.installQuestionLevel">(this))
        return;
    Ref<TriviaQuestionLevel> level = _data->triviaQuestionLevels[_levelIndex];
    updateTriviaQuestion(level->triviaQuestions[_questionIndexInLevel % level->triviaQuestions->size()], level->prize);
}

void Task::onReplaceQuestionRequest(Ref<Event> event)
{
    _isQuestionDue = false;
    if (notifyAspect<"TriviaMiniGameTask.onReplaceQuestionRequest">(this, event))
        return;
    installQuestionLevel();
}

void Task::appendNextQuestion(Ref<TaskSequence> steps)
{
    _isQuestionDue = true;
    steps->appendClipPlay(_questionArea, "#Replace");
    steps->appendMethod({this, [this] {
                             // Art that has not asked for it.
                             if (std::exchange(_isQuestionDue, false))
                                 installQuestionLevel();
                         }});
}

void Task::updateTriviaQuestion(Ref<TriviaQuestion> question, double prize)
{
    if (notifyAspect<"TriviaMiniGameTask.updateTriviaQuestion">(this, question, prize))
        return;
    // Of more answers than boxes, the correct one must stay.
    auto answers = question->answers->slice(0, _answerBoxes->size());
    CollectionUtils::shuffleVector(answers);
    updateQuestionText(question->question.isNull() ? "" : question->question);
    if (_questionCategory)
        _questionCategory->gotoAndStopIfExists("#" + question->category);
    for (auto box : _answerBoxes)
        box->prepare(answers, question->answers->first(), prize);
}

void Task::updateQuestionText(Text text)
{
    if (notifyAspect<"TriviaMiniGameTask.updateQuestionText">(this, text))
        return;
    _currentQuestion = text;
    _questionTextHolder->gotoAndStopIfExists("#Reset");
    int lineCount = std::min(1 + text.length() / _minCharactersToSplitLines, kMostLines);
    auto lines = splitQuestion(text, lineCount);
    _questionTextHolder->gotoAndStopIfExists(Text("#LineCount") + lineCount);

    auto fields = make<List<Ref<TextFieldWrapper>>>();
    for (int i = 0; i < lines->size(); ++i) {
        auto field = ContainerUtils::updateSmartTextField(_questionTextHolder, Text("questionTextLabel") + i, lines[i]);
        if (auto wrapper = as<TextFieldWrapper>(field)) {
            wrapper->setTextFieldAutoScale(false);
            fields->push(wrapper);
        }
    }
    bool canShrink;
    do {
        canShrink = false;
        for (auto field : fields)
            if (double size = field->textField()->fontSize(); size > kSmallestFontSize) {
                field->textField()->setFontSize(size - 1);
                canShrink = true;
            }
    } while (canShrink && !isNarrowerThanBounds(fields));
}

Ref<List<Text>> Task::splitQuestion(Text text, int lineCount)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.splitQuestion", Ref<List<Text>>>(this, text, lineCount))
        return *replaced;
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

bool Task::isNarrowerThanBounds(Ref<List<Ref<TextFieldWrapper>>> fields)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.isNarrowerThanBounds", bool>(this, fields))
        return *replaced;
    return std::ranges::none_of(
        fields->items(), [this](auto& field) { return field->textField()->textBounds().width > _questionBoxWidth; });
}

// ---- An answer ----

void Task::onBoxClicked(Ref<TriviaAnswerBox> box)
{
    if (_isQuestionOpen && !_isPaid)
        performOnQuestionAnswered(box);
}

void Task::performOnQuestionAnswered(Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnQuestionAnswered">(this, box))
        return;
    _isQuestionOpen = false;
    _winBeforeAnswer = _totalCoinWin;
    setBoxesResponsive(false);
    auto request = prepareQuestionAnsweredRequest(box, stopTimer());
    for (auto& powerUp : {_replaceButton, _discardButton})
        if (powerUp)
            powerUp->reset();
    if (box && box->isCorrectAnswer())
        performOnAnswerCorrect(box);
    else
        performOnAnswerWrong(box);
    request->gameFinished = isGameOver();
    sendRequestAndShowAnimation(request, box);
}

void Task::setBoxesResponsive(bool responsive)
{
    if (notifyAspect<"TriviaMiniGameTask.setBoxesResponsive">(this, responsive))
        return;
    for (auto box : _answerBoxes)
        box->setResponsive(responsive);
}

Ref<TriviaQuestionAnsweredRequest> Task::prepareQuestionAnsweredRequest(Ref<TriviaAnswerBox> box, double startTime)
{
    if (auto replaced =
            notifyAspect<"TriviaMiniGameTask.prepareQuestionAnsweredRequest", Ref<TriviaQuestionAnsweredRequest>>(
                this, box, startTime))
        return *replaced;
    auto request = make<TriviaQuestionAnsweredRequest>();
    request->miniGameId = _data->miniGameId;
    request->levelIndex = _levelIndex;
    request->answerType = findAnswerType(box);
    if (auto powerUp = determinePowerUp()) {
        request->powerUp = powerUp->first().to<Text>();
        request->powerUpPoints = powerUp->last().toNumber();
    }
    request->answerTimeMillis = GameClock::instance->nowTime() - startTime;
    request->sessionId = _sessionId;
    request->question = currentQuestion();
    request->answer = box ? box->answerText() : "";
    return request;
}

Text Task::findAnswerType(Ref<TriviaAnswerBox> box)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findAnswerType", Text>(this, box))
        return *replaced;
    return !box ? "TimeUp" : box->isCorrectAnswer() ? "Correct" : "Wrong";
}

void Task::performOnAnswerCorrect(Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnAnswerCorrect">(this, box))
        return;
    if (_prizeBar)
        _prizeBar->onCorrectAnswer(_levelIndex);
    ++_levelIndex;
    _questionIndexInLevel = 0;
    addCoins(box->prize());
}

void Task::performOnAnswerWrong(Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnAnswerWrong">(this, box))
        return;
    if (shouldShowCorrectAnswer(box))
        markCorrectAnswerBox();
    ++_questionIndexInLevel;
    --_lifeCount;
    if (auto image = _lifePanel ? _lifePanel->fishRaraClip(Text("lifeImage") + _lifeCount) : nullptr)
        image->gotoAndPlayIfExists("#TurnOff");
}

bool Task::shouldShowCorrectAnswer(Ref<TriviaAnswerBox> box)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.shouldShowCorrectAnswer", bool>(this, box))
        return *replaced;
    return bool(box);
}

void Task::markCorrectAnswerBox()
{
    if (notifyAspect<"TriviaMiniGameTask.markCorrectAnswerBox">(this))
        return;
    for (auto box : _answerBoxes)
        if (box->isCorrectAnswer())
            box->getPerformOnQuestionAnsweredTask(true)->execute();
}

bool Task::isGameOver() const
{
    return _isBrokenOff || _lifeCount <= 0 || _levelIndex >= _data->triviaQuestionLevels->size();
}

void Task::addCoins(double coins)
{
    if (notifyAspect<"TriviaMiniGameTask.addCoins">(this, coins))
        return;
    _totalCoinWin = std::trunc(_totalCoinWin + coins);
    tickupCoinWin();
}

void Task::tickupCoinWin()
{
    if (notifyAspect<"TriviaMiniGameTask.tickupCoinWin">(this))
        return;
    if (_coinWinTickup)
        _coinWinTickup->tickup(_totalCoinWin, _coinWinTickupDuration);
}

void Task::sendRequestAndShowAnimation(Ref<TriviaQuestionAnsweredRequest> request, Ref<TriviaAnswerBox> box)
{
    if (notifyAspect<"TriviaMiniGameTask.sendRequestAndShowAnimation">(this, request, box))
        return;
    _lastResponse = nullptr;
    _isAnswerAnimationCompleted = false;
    setEnabledPowerUpButtons(false);
    auto call = make<OrvixRPC>("triviaFacade", "processQuestionAnswered", request)
                    ->addCallback({lasting(this), &Task::onAnswerTaken})
                    ->addCallback({this, &Task::onResponseArrived});
    alsoOnFailure(call, {lasting(this), &Task::onAnswerLost, request->levelIndex})->call();

    auto steps = createSteps();
    if (box) {
        steps->appendTask(box->getPerformOnQuestionAnsweredTask(false));
    } else if (_timeUpMessage) {
        _timeUpMessage->setVisible(true);
        steps->appendClipPlay(_timeUpMessage, "#Play");
    }
    steps->appendMethod({this, &Task::onQuestionAnsweredCompleted});
    steps->execute();
}

void Task::onQuestionAnsweredCompleted()
{
    if (notifyAspect<"TriviaMiniGameTask.onQuestionAnsweredCompleted">(this))
        return;
    if (_timeUpMessage)
        _timeUpMessage->setVisible(false);
    _isAnswerAnimationCompleted = true;
    if (_lastResponse)
        performOnResponseArrivedAndAnimationCompleted(_lastResponse);
}

void Task::onResponseArrived(Ref<TriviaQuestionAnsweredResponse> response)
{
    if (notifyAspect<"TriviaMiniGameTask.onResponseArrived">(this, response))
        return;
    _lastResponse = response;
    if (_isAnswerAnimationCompleted)
        performOnResponseArrivedAndAnimationCompleted(response);
}

// Also when the game has been closed meanwhile.
void Task::onAnswerTaken(Ref<TriviaQuestionAnsweredResponse> response)
{
    double coins = _totalCoinWin - _winBeforeAnswer;
    if (_isPaid) {
        addCoinsOf(response, coins);
        payUnseen(response->miniGameData);
        return;
    }
    if (coins != 0)
        _wins.push_back({coins, response});
    _dueGame = response->miniGameData;
}

// The game ends with what the server has confirmed.
void Task::onAnswerLost(int levelIndex)
{
    if (_isPaid)
        return;
    logger.warn("An answer was not taken by the server: the trivia game ends");
    _isBrokenOff = true;
    _levelIndex = levelIndex;
    _totalCoinWin = _winBeforeAnswer;
    tickupCoinWin();
    onResponseArrived(make<TriviaQuestionAnsweredResponse>());
}

void Task::performOnResponseArrivedAndAnimationCompleted(Ref<TriviaQuestionAnsweredResponse> response)
{
    if (notifyAspect<"TriviaMiniGameTask.performOnResponseArrivedAndAnimationCompleted">(this, response) || _isPaid)
        return;
    auto steps = createSteps("TriviaMiniGameTask.performOnQuestionAnswered.tasks");
    steps->appendMethod({this, &Task::setButtonsEnabled, false});
    // One that the factory refuses must not stop the quiz.
    if (response->miniGameData)
        turn([&] { appendAwardedGame(steps, response->miniGameData); });
    if (isGameOver()) {
        turn([this] { gotoEndPanelFrameLabel(); });
        steps->appendClipPlay(_mainView, "#EndPanel");
        steps->appendMethod({this, &Task::onEndPanelShown});
    } else {
        appendNextQuestion(steps);
        steps->appendMethod({this, &Task::onReplaceCompleted});
    }
    steps->execute();
}

// What the game has credited by itself is taken back, and paid with the total.
void Task::appendAwardedGame(Ref<TaskSequence> steps, Ref<MiniGameData> game)
{
    double balanceBefore = UserPm::instance->userBalanceModel();
    steps->appendTask(
        MiniGameTaskFactory::createMiniGamePopupOrTask("TriviaMiniGameTask.createMiniGameOnQuestionAnswered", game));
    _dueGame = nullptr;
    steps->appendMethod({this, [=, this] {
                             // Both games were closed: each has paid its own.
                             if (_isPaid)
                                 return;
                             double win = MiniGameTaskUtils::winAmountOf(game);
                             _wins.push_back({win, game});
                             addCoins(win);
                             subtractFromBalance(
                                 std::min(win, std::max(UserPm::instance->userBalanceModel() - balanceBefore, 0.)));
                         }});
}

void Task::subtractFromBalance(double amount)
{
    if (notifyAspect<"TriviaMiniGameTask.subtractFromBalance">(this, amount))
        return;
    CoinLedger::credit(-amount, _wins.back().second, CoinLedger::Show::Later);
}

void Task::onReplaceCompleted()
{
    if (notifyAspect<"TriviaMiniGameTask.onReplaceCompleted">(this))
        return;
    setBoxesResponsive(true);
    setEnabledPowerUpButtons(true);
    setButtonsEnabled(true);
    resetAndStartTimer();
}

// ---- Power-ups ----

void Task::initPowerUpButtons()
{
    if (notifyAspect<"TriviaMiniGameTask.initPowerUpButtons">(this))
        return;
    auto panel = _mainView->fishRaraClip("powerUpPanel");
    if (!panel)
        return;
    _replaceButton = make<TriviaPowerUpButton>(panel, "replace", _data->triviaPowerUpTiers);
    _replaceButton->clickedSignal->add(this, &Task::onReplaceButtonClicked);
    _discardButton = make<TriviaPowerUpButton>(panel, "discard", _data->triviaPowerUpTiers);
    _discardButton->clickedSignal->add(this, &Task::onDiscardButtonClicked);
    setButtonsEnabled(true);
}

void Task::setEnabledPowerUpButtons(bool enabled)
{
    if (notifyAspect<"TriviaMiniGameTask.setEnabledPowerUpButtons">(this, enabled))
        return;
    setButtonsEnabled(enabled);
}

void Task::setButtonsEnabled(bool enabled)
{
    if (notifyAspect<"TriviaMiniGameTask.setButtonsEnabled">(this, enabled))
        return;
    setButtonEnabled(_discardButton, enabled);
    setButtonEnabled(_replaceButton, enabled);
}

void Task::setButtonEnabled(Ref<TriviaPowerUpButton> powerUp, bool enabled)
{
    if (notifyAspect<"TriviaMiniGameTask.setButtonEnabled">(this, powerUp, enabled))
        return;
    if (powerUp && powerUp->isInitialized())
        powerUp->setEnabled(enabled && powerUp->isQualified());
}

void Task::onReplaceButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask.onReplaceButtonClicked">(this) || !_isQuestionOpen)
        return;
    stopTimer();
    if (!_replaceButton->onClick())
        return;
    _discardButton->setEnabled(false);
    _isQuestionOpen = false;
    ++_questionIndexInLevel;
    auto steps = createSteps("TriviaMiniGameTask.onReplaceButtonClicked.tasks");
    appendNextQuestion(steps);
    steps->appendMethod({this, &Task::resetAndStartTimer});
    steps->execute();
}

void Task::onDiscardButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask.onDiscardButtonClicked">(this) || !_isQuestionOpen
        || !_discardButton->onClick())
        return;
    _replaceButton->setEnabled(false);
    discardAnswers();
}

void Task::discardAnswers()
{
    if (notifyAspect<"TriviaMiniGameTask.discardAnswers">(this))
        return;
    if (!_answerPositions) {
        _answerPositions = make<List<int>>();
        for (int position : {0, 1, 2, 3})
            _answerPositions->push(position);
    }
    CollectionUtils::shuffleVector(_answerPositions);
    int left = _discardAnswerCountTarget;
    for (int position : _answerPositions)
        if (position < _answerBoxes->size() && !_answerBoxes[position]->isCorrectAnswer() && left-- > 0)
            _answerBoxes[position]->hide();
}

Ref<Array> Task::determinePowerUp()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.determinePowerUp", Ref<Array>>(this))
        return *replaced;
    for (auto& [name, powerUp] : {std::pair{"Replace", _replaceButton}, {"Discard", _discardButton}})
        if (powerUp && !std::isnan(powerUp->pointsOnClick()))
            return arrayOf(name, powerUp->pointsOnClick());
    return nullptr;
}

// ---- The end panel ----

Text Task::findGameOverState()
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findGameOverState", Text>(this))
        return *replaced;
    return _lifeCount > 0 && !_isBrokenOff ? "All" : _levelIndex == 0 ? "None" : "Some";
}

Text Task::findGameOverFrameLabel(Ref<RaraClip> endPanel, Text gameOverStatus)
{
    if (auto replaced = notifyAspect<"TriviaMiniGameTask.findGameOverFrameLabel", Text>(this, endPanel, gameOverStatus))
        return *replaced;
    for (auto& ending : kEndings)
        if (gameOverStatus == ending.state && endPanel->hasLabel(ending.label))
            return ending.label;
    return "#GameOver";
}

void Task::gotoEndPanelFrameLabel()
{
    if (notifyAspect<"TriviaMiniGameTask.gotoEndPanelFrameLabel">(this))
        return;
    _mainView->gotoAndStopIfExists("#EndPanel");
    auto panel = _mainView->fishRaraClip("endPanel");
    Text state = findGameOverState(), label = findGameOverFrameLabel(panel, state);
    handleEndPanelSounds(label);
    panel->gotoAndStopIfExists(label);
    _endPanelTickupDuration = panel->getClientProperty("end_panel_tickup_duration", 2).toNumber();
    _endPanelCollectButton =
        panel->fishSmartButton(state == "None" ? "endPanelBetterLuckButton" : "endPanelCollectButton");
    if (_endPanelCollectButton)
        _endPanelCollectButton->setResponsive(false);
    _endPanelWinLabel = panel->fishSmartTextField("endPanelWinLabel");
    if (_endPanelWinLabel)
        _mainView->addEventListener("start_end_panel_tickup", {this, &Task::onStartEndPanelTickup});
    ContainerUtils::updateSmartTextFieldNumber(panel, "endPanelCorrectCountLabel", _levelIndex);
}

void Task::handleEndPanelSounds(Text frameLabel)
{
    if (notifyAspect<"TriviaMiniGameTask.handleEndPanelSounds">(this, frameLabel))
        return;
    _sounds->stop("TriviaSound_Background", 0.5);
    for (auto& ending : kEndings)
        if (frameLabel == ending.label)
            _sounds->play(ending.sound);
}

void Task::onStartEndPanelTickup(Ref<Event> event)
{
    if (notifyAspect<"TriviaMiniGameTask.onStartEndPanelTickup">(this, event))
        return;
    DestroyUtils::destroy(_endPanelTickup);
    _endPanelTickup = make<TickupHelper>(_endPanelWinLabel);
    _endPanelTickup->tickup(_totalCoinWin, _endPanelTickupDuration);
}

void Task::onEndPanelShown()
{
    if (notifyAspect<"TriviaMiniGameTask.onEndPanelShown">(this))
        return;
    if (!_endPanelCollectButton)
        return endPanelCollectButtonClicked();
    _endPanelCollectButton->setResponsive(true);
    _endPanelCollectButton->unResponsiveNextClick();
    _endPanelCollectButton->clicked()->addOnce(this, &Task::endPanelCollectButtonClicked);
}

void Task::endPanelCollectButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask.endPanelCollectButtonClicked">(this))
        return;
    if (_endPanelTickup)
        _endPanelTickup->clearAndSetValue(_totalCoinWin);
    if (_mainView->getClientProperty("fly_coins_to_top_bar", true).toBoolean() && findGameOverState() != "None")
        payWithFlight("coinsSource");
    else
        grant();
    auto steps = createSteps();
    steps->appendTask(hideOrWait("delayBeforeCloseMillis", 500));
    steps->appendMethod({this, &Task::dispatchComplete});
    steps->execute();
}

// ---- Testers browse through all questions ----

void Task::initDevHookOnLife(Ref<RaraClip> lifePanel)
{
    if (notifyAspect<"TriviaMiniGameTask.initDevHookOnLife">(this, lifePanel))
        return;
    _allQuestionsButton = lifePanel->fishSmartButton("_devHook_BringAllQuestionsButton");
    if (!_allQuestionsButton)
        return;
    _allQuestionsButton->setVisible(ApplicationPm::isDevModeOrTestPlayer());
    if (_allQuestionsButton->visible())
        _allQuestionsButton->longTouchHelper()->longTouched()->add(this, &Task::onLongTouch);
}

void Task::onLongTouch()
{
    if (notifyAspect<"TriviaMiniGameTask.onLongTouch">(this))
        return;
    _allQuestionsButton->longTouchHelper()->longTouched()->removeAll();
    make<OrvixRPC>("triviaFacade", "_devHook_getAllQuestions",
        make<GenericData>()->add("miniGameId", _data->miniGameId),
        OrvixRPC::Callback{this, &Task::_devHook_onAllQuestionsResponseArrived})
        ->call();
}

void Task::_devHook_onAllQuestionsResponseArrived(Value response)
{
    if (notifyAspect<"TriviaMiniGameTask._devHook_onAllQuestionsResponseArrived">(this, response))
        return;
    stopTimer();
    _allQuestions = listOf<TriviaQuestion>(response);
    _browseIndex = 0;
    _allQuestionsButton->clicked()->add(this, &Task::_devHook_onBringAllQuestionsButtonClicked);
    _devHook_onBringAllQuestionsButtonClicked();
}

void Task::_devHook_onBringAllQuestionsButtonClicked()
{
    if (notifyAspect<"TriviaMiniGameTask._devHook_onBringAllQuestionsButtonClicked">(this) || !_allQuestions
        || _allQuestions->isEmpty())
        return;
    _browseIndex %= _allQuestions->size();
    ContainerUtils::updateSmartTextField(
        _timerHolder, "timerLabel", Text::of(_browseIndex + 1) + " / " + _allQuestions->size());
    updateTriviaQuestion(_allQuestions[_browseIndex++], 0);
}
