#pragma once

#include "common/gui/Destroyable.h"

class ContestRows;
class RaraClip;
class TickupHelper;
class TimeSpan;
struct Standing;

// One of the faces of a leaderboard's panel, of which one is shown at a time. Its clip may have rows, "prizePoolLabel",
// "playersCountLabel" and "timeLeftLabel".
class LeaderboardFace : public Object, public virtual Destroyable {
    CLASS()
public:
    // That of its clip in the panel.
    PROPERTY Text name() const { return _name; }
    PROPERTY Ref<RaraClip> mainClip() const { return _mainClip; }
    // Null when the time has passed.
    void setTimeLeft(Ref<TimeSpan> timeLeft);
    void destroy() override;

protected:
    explicit LeaderboardFace(Text name) : _name(name) {}

    // The settings give the colours of the player's own rank and name.
    void findClip(Ref<RaraClip> panel, Ref<Record> configuration = nullptr);
    void onClick(Text buttonName, Function<void()> action);
    UNLISTED void showStandings(const std::vector<Standing>& standings, double prizePool, int playersCount);
    void showPrizePool(double prizePool);
    void clearStandings();
    // Null gives it its own colour back.
    static void colour(Ref<RaraClip> clip, Text labelName, Value colour);

private:
    const Text _name;
    Ref<RaraClip> _mainClip;
    Ref<Record> _configuration;
    Ref<ContestRows> _rows;
    Ref<TickupHelper> _prizePool;
};
