#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class CountdownTimer;
class Event;
class TickupHelper;
class TriviaAnswerBox;
class TriviaEndPanel;
class TriviaMiniGameData;
class TriviaPowerUps;
class TriviaPrizeBar;
class TriviaQuestion;
class TriviaQuestionAnsweredRequest;
class TriviaQuestionAnsweredResponse;
class TriviaQuestionView;

// Questions against the clock, on levels of rising prizes. A wrong answer costs a life, and brings another question of
// the same level. Where a box is asked for, null stands for the time being up.
class TriviaMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    TriviaMiniGameTask();

    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    PROPERTY Text currentQuestion();
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask> miniGameExecutor) override;
    void destroy() override;

    Ref<List<Text>> splitQuestion(Text text, int lineCount);

protected:
    void grantImpl() override;

private:
    bool isPlayable() const;
    void downloadPaksAhead();
    void initProperties();
    void initQuestionArea();
    int findAnswerCount();
    void initPrizeBar();
    void initLife();
    void initTimer();
    void initWinPanel();
    void handleStartSounds();

    void initIntroduction();
    Text findIntroType();
    void onIntroductionComplete();
    void playStartGame();
    void onStartGameComplete();

    void resetAndStartTimer();
    // Gives the time of its start.
    double stopTimer();
    void onTimerTick(double millisecondsLeft);
    void onTimeEnded();

    void installQuestionLevel();
    void onReplaceQuestionRequest(Ref<Event> event);
    void appendNextQuestion(Ref<TaskSequence> steps);

    void onBoxClicked(Ref<TriviaAnswerBox> box);
    void performOnQuestionAnswered(Ref<TriviaAnswerBox> box);
    Ref<TriviaQuestionAnsweredRequest> prepareQuestionAnsweredRequest(Ref<TriviaAnswerBox> box, double startTime);
    Text findAnswerType(Ref<TriviaAnswerBox> box);
    void performOnAnswerCorrect(Ref<TriviaAnswerBox> box);
    void performOnAnswerWrong(Ref<TriviaAnswerBox> box);
    bool shouldShowCorrectAnswer(Ref<TriviaAnswerBox> box);
    bool isGameOver() const;
    // To the game's total, not yet to the player.
    void addCoins(double coins);
    void tickupCoinWin();
    void sendRequestAndShowAnimation(Ref<TriviaQuestionAnsweredRequest> request, Ref<TriviaAnswerBox> box);
    void onQuestionAnsweredCompleted();
    void onResponseArrived(Ref<TriviaQuestionAnsweredResponse> response);
    void onAnswerTaken(Ref<TriviaQuestionAnsweredResponse> response);
    void onAnswerLost(int levelIndex);
    void performOnResponseArrivedAndAnimationCompleted(Ref<TriviaQuestionAnsweredResponse> response);
    void appendAwardedGame(Ref<TaskSequence> steps, Ref<MiniGameData> game);
    void subtractFromBalance(double amount);
    void onReplaceCompleted();

    void onReplaceButtonClicked();
    void onDiscardButtonClicked();

    Text findGameOverState();
    void gotoEndPanelFrameLabel();
    void onStartEndPanelTickup(Ref<Event> event);
    void onEndPanelShown();
    void endPanelCollectButtonClicked();

    void initDevHookOnLife(Ref<RaraClip> lifePanel);
    void onLongTouch();
    void _devHook_onAllQuestionsResponseArrived(Value response);
    void _devHook_onBringAllQuestionsButtonClicked();

    Ref<TriviaMiniGameData> _data;
    const Text _sessionId;
    int _levelIndex = 0;
    int _questionIndexInLevel = 0;
    int _lifeCount = 0;
    double _totalCoinWin = 0;
    double _winBeforeAnswer = 0;
    // The parts of the total, and what has paid each.
    UNSEEN std::vector<std::pair<double, ByCall>> _wins;
    // Boxes and power-ups count only meanwhile.
    bool _isQuestionOpen = false;
    bool _isQuestionDue = false;
    Ref<TriviaQuestionAnsweredResponse> _lastResponse;
    bool _isAnswerAnimationCompleted = false;
    // An answer has not reached the server.
    bool _isBrokenOff = false;
    // From the answer that awards one until it begins.
    Ref<MiniGameData> _dueGame;
    // At the collect, or as its popup begins to close.
    bool _isPaid = false;

    bool _pauseGameSounds = true;
    double _coinWinTickupSeconds = 0;
    int _discardAnswerCountTarget = 0;

    Ref<RaraClip> _questionArea, _timerHolder, _timeUpMessage;
    Ref<TriviaQuestionView> _questions;
    Ref<TriviaPowerUps> _powerUps;
    Ref<TriviaEndPanel> _endPanel;
    Ref<TriviaPrizeBar> _prizeBar;
    Ref<RaraClip> _lifePanel;
    Ref<Object> _timerLabel;
    Ref<CountdownTimer> _countdown;
    Ref<TickupHelper> _coinWinTickup;
    Ref<MiniGameSounds> _sounds;

    Ref<SmartButton> _allQuestionsButton;
    Ref<List<Ref<TriviaQuestion>>> _allQuestions;
    int _browseIndex = 0;
};
