#pragma once

#include "common/gui/Destroyable.h"

class CardTableGameData;
class CardTablePm;
class PiggyBankSpinData;
class TimeoutInfo;

// Shows the snapshots of a card table, step by step, and answers each to the driver. A step that fails is reported,
// and the next one follows: the table never waits for it.
class CardTablePresenter : public Object, public virtual Destroyable {
    CLASS()
public:
    // Shows what has happened since the last one.
    virtual void process(Ref<Object> snapshot) = 0;
    // Brings a new table to where that game stands, at once. Its results are left to process().
    virtual void restoreState(Ref<Object> snapshot) = 0;
    void destroy() override;

protected:
    // Does one thing, and answers the milliseconds that it takes.
    using Step = Function<int()>;
    static constexpr int kNothingLeft = -1;

    explicit CardTablePresenter(Ref<CardTablePm> driver);

    void then(Step step);
    void thenAtOnce(Function<void()> step);
    // Again and again, until it answers kNothingLeft.
    void repeat(Step step);
    // The level-up, if the game has brought one: that task is made by its name.
    void thenCelebrateLevel(Text taskName, Ref<CardTableGameData> game);
    // The player's score becomes the server's, and so does the balance, unless a newer one has come meanwhile.
    void takePlayersData(Ref<CardTableGameData> game);
    // The last steps of a snapshot; it starts them all.
    void finish(Ref<CardTableGameData> game, Ref<List<Ref<PiggyBankSpinData>>> piggyBanks);

    // While it hurries, no step takes any time, and none should move anything.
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
