#pragma once

#include "ui/common/ClipView.h"

class ITask;
class ITextField;
class LotteryGame;
class LotteryPm;
class TaskSequence;

// A row of the prize table: "matchesLabel", "prizeLabel", "ticketsLabel", and "win" with "winLabel".
class TicketMatchEntry : public ClipView {
    CLASS()
public:
    TicketMatchEntry(int matchCount, Ref<RaraClip> row, double win, double prize);
    // One for each of the rows "matches_0" to "matches_100" in the clip's "matchesPanel".
    static Ref<List<Ref<TicketMatchEntry>>> createTable(Ref<RaraClip> clip, Ref<LotteryGame> game);

    const int matchCount;
    // How many of the player's tickets have so many matches.
    void showTickets(int count);
    void showWin(double win);
};

// The numbers of a game, the time until its raffle, and its prizes, on any clip.
class LotteryCountdownTimerPanel : public Object {
    CLASS()
public:
    explicit LotteryCountdownTimerPanel(Ref<RaraClip> view);

    void onGameUpdated(Ref<LotteryGame> game);
    void onTimerTick();
    PROPERTY Ref<RaraClip> view() const { return _view; }

private:
    void onInfoClicked();

    const Ref<RaraClip> _view;
    Ref<LotteryGame> _game;
    Ref<RaraClip> _timer;
    Ref<Array> _genericLabels = make<Array>();
    bool _hasPrizeTable = false;
};

// Counts down in the top bar to the raffle of a game, shows the raffle, and goes on with the lottery's next game. The
// clip's "json_animationScheduler" says how it looks so many minutes before the raffle.
class LotteryCountdownTimer : public Object, public virtual Destroyable {
    CLASS()
public:
    // For so long it looks for a next game.
    static inline int THIRTY_MINUTES = 1'800'000;

    void processTopBar(Ref<RaraClip> topBar);
    // Ends all that belongs to the present clip.
    void destroy() override;
    // Null without one.
    PROPERTY Ref<RaraClip> view() const { return _view; }

    INJECT Ref<LotteryPm> lotteryPm;

private:
    ON_DESTROY void destroyByContext() { destroy(); }

    // ---- The clip ----
    void onLoadComplete();
    Ref<RaraClip> chooseHolder() const;
    void initTestButton();
    void findDataPanels();
    // In place of those that run.
    Ref<TaskSequence> newSteps();
    void play(Text label, Function<void()> then);

    // ---- Counting ----
    void showGame(Ref<LotteryGame> game);
    void onViewShown();
    Value currentScheduleEntry() const;
    void followSchedule();
    void pollLater(Function<void()> poll, int delayMs);
    void pollGameData();
    void onGameUpdated(Ref<LotteryGame> game);
    void onTick();
    void stopTicking();

    // ---- The raffle, and what follows ----
    void enterRaffleMode();
    void pollResult();
    void onResult(Ref<LotteryGame> game);
    void showRaffle();
    void onRaffleCompleted();
    Ref<LotteryGame> nextGame() const;
    void startSearch();
    void pollRunningGames();
    void onRunningGames();

    Ref<LotteryGame> _game;
    Ref<List<Ref<RaraClip>>> _holders;
    Ref<RaraClip> _holder, _view;
    Ref<List<Ref<LotteryCountdownTimerPanel>>> _panels = make<List<Ref<LotteryCountdownTimerPanel>>>();
    Value _schedule, _currentEntry = nullptr;
    Ref<TaskSequence> _steps;
    Ref<ITask> _rafflePakTask;
    unsigned _pendingPoll = 0;
    // Testers see the clip as it looks so many minutes before the raffle; -1 is off.
    int _minutesOverride = -1;
    int _searchStart = 0;
    // The games whose countdown has ended.
    const Ref<List<double>> _raffleModeGameIds = make<List<double>>();
};
