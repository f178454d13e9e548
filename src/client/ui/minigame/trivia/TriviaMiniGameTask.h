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

// A quiz against the clock, with prizes that rise from level to level. A wrong answer costs a life, and is followed by
// another question of the same level. Some functions take the answer box that the player has chosen; it is null if the
// time is up.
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
    // Stops the countdown, and returns the time at which it was started.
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
    // Adds coins to the total of the game. The player gets them at the end.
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
    // The coins that were won so far, each amount with the server call that has paid it.
    UNSEEN std::vector<std::pair<double, ByCall>> _wins;
    // Whether the player can answer the question or use a power-up now.
    bool _isQuestionOpen = false;
    // Whether the next question is about to be shown, while the old one disappears.
    bool _isQuestionDue = false;
    Ref<TriviaQuestionAnsweredResponse> _lastResponse;
    bool _isAnswerAnimationCompleted = false;
    // Whether the game has to end because an answer couldn't be sent to the server.
    bool _isBrokenOff = false;
    // A mini-game that the server has awarded, and that hasn't started yet.
    Ref<MiniGameData> _dueGame;
    // Whether the coins have been credited, because the player has collected them or the popup has been closed.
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
