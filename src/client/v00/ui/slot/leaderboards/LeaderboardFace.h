#pragma once

#include "common/gui/Destroyable.h"

class ContestRows;
class RaraClip;
class TickupHelper;
class TimeSpan;
struct Standing;

// One of the views of a leaderboard's panel, which shows one view at a time. Its clip can contain rows,
// "prizePoolLabel", "playersCountLabel" and "timeLeftLabel".
class LeaderboardFace : public Object, public virtual Destroyable {
    CLASS()
public:
    // The name of the view's clip in the panel.
    PROPERTY Text name() const { return _name; }
    PROPERTY Ref<RaraClip> mainClip() const { return _mainClip; }
    // Shows the time left. Null stands for no time.
    void setTimeLeft(Ref<TimeSpan> timeLeft);
    void destroy() override;

protected:
    explicit LeaderboardFace(Text name) : _name(name) {}

    // Finds the view's clip in the panel. `configuration` contains the colours for the user's rank and name.
    void findClip(Ref<RaraClip> panel, Ref<Record> configuration = nullptr);
    void onClick(Text buttonName, Function<void()> action);
    UNLISTED void showStandings(const std::vector<Standing>& standings, double prizePool, int playersCount);
    void showPrizePool(double prizePool);
    void clearStandings();
    // Changes the colour of a label. Null restores its original colour.
    static void colour(Ref<RaraClip> clip, Text labelName, Value colour);

private:
    const Text _name;
    Ref<RaraClip> _mainClip;
    Ref<Record> _configuration;
    Ref<ContestRows> _rows;
    Ref<TickupHelper> _prizePool;
};
