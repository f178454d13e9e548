#pragma once

#include "common/gui/Destroyable.h"

class CardTableGameData;
class CardTablePm;
class PiggyBankSpinData;
class TimeoutInfo;

// Shows the snapshots of a card table step by step, and tells the table's model (CardTablePm) when it is done with
// each. A snapshot is a state of the game that the server has sent. If a step fails, the error is reported and the next
// step follows, so that the game never stops.
class CardTablePresenter : public Object, public virtual Destroyable {
    CLASS()
public:
    // Shows what has happened at the table since the previous snapshot. A snapshot is a state of the game that the
    // server has sent.
    virtual void process(Ref<Object> snapshot) = 0;
    // Brings a newly built table to the state of this snapshot without animations. The results of the game are shown
    // later, by process().
    virtual void restoreState(Ref<Object> snapshot) = 0;
    void destroy() override;

protected:
    // One step of showing what has happened in the game. Returns how many milliseconds the next step has to wait.
    using Step = Function<int()>;
    static constexpr int kNothingLeft = -1;

    explicit CardTablePresenter(Ref<CardTablePm> driver);

    void then(Step step);
    void thenAtOnce(Function<void()> step);
    // Repeats the step until it returns kNothingLeft.
    void repeat(Step step);
    // Celebrates if the player has reached a new level in this game. `taskName` is a class in "ui/levelUp".
    void thenCelebrateLevel(Text taskName, Ref<CardTableGameData> game);
    // Updates the player's score and balance from this state of the game. Keeps the current balance if it is newer.
    void takePlayersData(Ref<CardTableGameData> game);
    // Adds the last steps that show a state of the game, and starts to execute all steps.
    void finish(Ref<CardTableGameData> game, Ref<List<Ref<PiggyBankSpinData>>> piggyBanks);

    // Returns whether the steps should use animations. False while they follow each other without a pause.
    bool animates() const { return !_hurries; }
    void setHurries(bool hurries);

private:
    struct Entry {
        Step step;
        bool repeats;
    };

    void run();
    void onPauseOver();

    Ref<CardTablePm> _driver;
    std::vector<Entry> _steps;
    Ref<TimeoutInfo> _pause;
    bool _isRunning = false, _hurries = false;
};
