#pragma once

#include "rpc/OrvixRPC.h"
#include "ui/minigame/AbstractMiniGameTask.h"

class ClickerCharacter;
class ClickerClickAnimation;
class ClickerMiniGameClaimResponse;
class ClickerMiniGameData;
class ClickerMiniGameEnemiesManager;
class CountdownTimer;
class Event;
class GenericData;
class PercentageProgressBar;
class TickupHelper;
class WeightList;

// The player defeats enemies by tapping, before the time is up. A buddy attacks them too, but only taps earn coins.
class ClickerMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    static constexpr int FOUR_SECONDS = 4000;

    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask> miniGameExecutor) override;
    void destroy() override;

    void completeClickerMiniGame(Text sessionId, double score, OrvixRPC::Callback onAnswer);

protected:
    void grantImpl() override;

private:
    void initScoreViews();
    void initCoinsViews();
    void onIntroductionCompleted();
    void updateTimeProgressBar();
    void onTimerTick(double millisecondsLeft);
    void onTimeEnded();
    void initHint();
    void showHint();
    void dismissHint();

    void onClickerButtonClicked();
    double drawPoints(WeightList& values) const;
    double calculateWinningCoins(double points);
    void playClickAnimation();
    void scheduleTimedHit();
    void playTimedHit();
    void onBuddyHit(Value clip);
    void onCharacterHit(double points);
    void updateScoreProgressBar();
    void updateEnemyBeatCountLabel();
    void replaceEnemy();
    void onPutNewEnemy();
    void onReplaceEnemyComplete();

    void finishGame();
    void onFlyCoins(Ref<Event> event);
    void flyCoins();
    void onStartWinningCoinsTickup(Ref<Event> event);
    void onStartEnemyBeatTickup(Ref<Event> event);
    void onGameOverCompleted();
    void onReportTaken(Ref<ClickerMiniGameClaimResponse> response);
    void onReportLost();
    void onResultClaimed(Ref<ClickerMiniGameClaimResponse> response);
    void onPrizedMiniGameArrivedComplete();
    void onPrizedMiniGameCompleted();
    void onPrizedMiniGameCompleted_Animation();
    void onHidden();

    Ref<ClickerMiniGameData> _data;
    // The points that have been scored against the current enemy.
    double _currentScore = 0;
    int _enemyBeatCount = 0;
    int _clickCount = 0;
    double _totalWinningCoins = 0;
    // The request that reports the result. The server pays the coins when it receives it.
    Ref<GenericData> _report;
    double _lastClickCoins = 0;
    int _lastClickTime = 0;
    int _disableClickMs = 0;
    bool _isReplacingEnemy = false;
    bool _isGameFinished = false;
    bool _isReported = false;
    // A mini-game that the server has awarded, and that hasn't started yet.
    Ref<MiniGameData> _dueGame;
    unsigned _timedHitTimeoutId = 0, _hintTimeoutId = 0;
    Ref<MiniGameData> _prizedGame;

    Ref<SmartButton> _clickerButton;
    Ref<ClickerMiniGameEnemiesManager> _enemies;
    Ref<ClickerCharacter> _buddy;
    const Ref<List<Ref<ClickerClickAnimation>>> _clickAnimations = make<List<Ref<ClickerClickAnimation>>>();
    int _nextClickAnimation = 0;
    Ref<RaraClip> _enemyBeatPanel, _winningCoinsPanel, _coinsOrigin, _hint;
    Ref<PercentageProgressBar> _scoreBar, _timeBar;
    // How much of the time has passed, in percent.
    double _timeSpent = 0;
    Ref<class Tween> _timeTween;
    Ref<TickupHelper> _scoreTickup, _coinsTickup, _enemyBeatTickup;
    double _hitCoinsTickupSeconds = 0;
    Ref<CountdownTimer> _countdown;
    Ref<MiniGameSounds> _sounds;
};
