#pragma once

#include "ui/common/ClipView.h"

class ITask;
class ITextField;
class LotteryGame;
class LotteryPm;
class TaskSequence;

// A row in the prize table of a lottery game. It shows what a ticket wins if `matchCount` of its numbers are drawn.
// Its clip contains "matchesLabel", "prizeLabel", "ticketsLabel", and "win" with "winLabel".
class TicketMatchEntry : public ClipView {
    CLASS()
public:
    TicketMatchEntry(int matchCount, Ref<RaraClip> row, double win, double prize);
    // Creates an entry for each of the rows "matches_0" to "matches_100" in the clip's "matchesPanel".
    static Ref<List<Ref<TicketMatchEntry>>> createTable(Ref<RaraClip> clip, Ref<LotteryGame> game);

    const int matchCount;
    // Shows for how many of the player's tickets exactly `matchCount` numbers were drawn.
    void showTickets(int count);
    void showWin(double win);
};

// Shows the prizes of a lottery game, the number of players and tickets, and the time until the raffle, in any clip.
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

// Counts down to a game's raffle in the top bar, shows the raffle, and continues with the lottery's next game. The
// client property "json_animationScheduler" of its clip lists which animation to play how many minutes before the
// raffle.
class LotteryCountdownTimer : public Object, public virtual Destroyable {
    CLASS()
public:
    // How long to search for the next game after a raffle, in milliseconds.
    static inline int THIRTY_MINUTES = 1'800'000;

    void processTopBar(Ref<RaraClip> topBar);
    // Removes the clip, and stops all timers and callbacks that belong to it.
    void destroy() override;
    // The countdown's clip, or null if there is none.
    PROPERTY Ref<RaraClip> view() const { return _view; }

    INJECT Ref<LotteryPm> lotteryPm;

private:
    ON_DESTROY void destroyByContext() { destroy(); }

    // ---- The clip ----
    void onLoadComplete();
    Ref<RaraClip> chooseHolder() const;
    void initTestButton();
    void findDataPanels();
    // Cancels the running steps, and returns a new sequence without steps.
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

    // ---- The raffle and the next game ----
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
    Ref<ITask> _topBarPakTask, _rafflePakTask;
    unsigned _pendingPoll = 0;
    // The minutes before the raffle at which a tester wants to see the clip, or -1.
    int _minutesOverride = -1;
    int _searchStart = 0;
    // IDs of the games whose countdown has ended.
    const Ref<List<double>> _raffleModeGameIds = make<List<double>>();
};
