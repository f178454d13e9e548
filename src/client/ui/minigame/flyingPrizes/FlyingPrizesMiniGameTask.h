#pragma once

#include "ui/minigame/flyingPrizes/FlyingPrizesViews.h"

class CountdownTimer;
class FlyingPrizesClaimResponse;

// Prizes fly by for some seconds, and the player wins each one that is tapped. The art can choose a special mode with a
// client property. In "whack_a_rat_mode", the prizes appear at a changing pace, and misses are counted. In
// "hidden_objects_mode", the game runs in the background, and each prize is paid at once.
class FlyingPrizesMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    // The number of games that run in the background, by the id of the game. When the last one with an id ends, it
    // releases the art.
    PROPERTY static Ref<Map<double, int>> RunningHiddenObjectGames();

    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    PROPERTY Ref<FlyingPrizesMiniGameData> flyingPrizesGameData() const { return _data; }
    PROPERTY Ref<RaraClip> lastTickAnimation() const { return _lastTickAnimation; }
    void initImpl() override;
    void startGameImpl() override;
    void destroy() override;

protected:
    void grantImpl() override;
    std::vector<Ref<MiniGameSessionData>> wonSessions() override;

private:
    void showIntroduction();
    void onIntroductionCompleted();
    void onStartButtonClicked();
    void showGame();
    void initGamePanel();
    void initPayTable();
    bool validate();

    void startLaunching();
    void launch();
    Ref<FlyingPrizesMiniGameLaunchingArea> chooseArea();
    int calculateTimeOutDuration();
    void onPrizeClicked(Ref<FlyingPrizesPrize> prize);
    void claimSinglePrize(const FlyingPrizesPrize& prize, double amount);
    void tickupTotalWin();
    void onTimerTick(double millisecondsLeft);

    void onTimeEnded();
    void closeHiddenObjectsGame();
    // Removes this game from those that run in the background. Its popup only releases the art if it was the last one
    // with this id.
    void leaveRunningGames();
    void concludePrizes();
    void onClaimed(Ref<FlyingPrizesClaimResponse> response);
    void onClaimLost();
    void showEndPanel();
    void onEndPanelCompleted();
    void processPrizedMiniGames();
    void complete();
    void logToRedshift();
    double calculateTimeTillFirstClick() const;

    Ref<FlyingPrizesMiniGameData> _data;
    bool _isHiddenObjectsMode = false;
    bool _isWhackARatMode = false;
    bool _isCountedAsRunning = false;
    bool _isTimeUp = false;
    bool _isOver = false;

    double _totalWin = 0;
    double _totalEnergy = 0;
    const Ref<Map<Text, int>> _taps = make<Map<Text, int>>();
    int _hitCount = 0;
    int _launchIndex = 0;
    // The time in milliseconds within which the remaining prizes are launched.
    int _timeBudgetMs = 0;
    int _prizesLeft = 0;
    double _startTime = 0;
    double _firstClickTime = 0;
    // The mini-games that were won. Null until the server has answered the claim.
    Ref<List<Ref<MiniGameSessionData>>> _prizedSessions;

    FlyingPrizeWording _wording;
    const Ref<List<Ref<FlyingPrizesMiniGameLaunchingArea>>> _areas =
        make<List<Ref<FlyingPrizesMiniGameLaunchingArea>>>();
    // The views of all prizes that have been launched.
    const Ref<List<Ref<FlyingPrizesPrizeView>>> _prizeViews = make<List<Ref<FlyingPrizesPrizeView>>>();
    const Ref<List<Ref<FlyingPrizesMissArea>>> _missAreas = make<List<Ref<FlyingPrizesMissArea>>>();
    Ref<RaraClip> _winPanel, _lastTickAnimation;
    Ref<SmartButton> _startButton;
    Ref<TickupHelper> _totalWinTickup;
    Ref<CountdownTimer> _countdown;
    Ref<FlyingPrizesScorePanel> _scorePanel;
    Ref<FlyingPrizesEndPanel> _endPanel;
    Ref<FlyingPrizesSounds> _sounds;
    static inline Ref<Map<double, int>> _runningGames;
};
