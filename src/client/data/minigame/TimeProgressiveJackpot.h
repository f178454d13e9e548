#pragma once

#include "data/minigame/MiniGameData.h"

class BasicUser;

// A jackpot that grows with the clock until somebody wins it. The server tells it in dollars, and the player sees what
// these are worth in coins.
class TimeProgressiveJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED double startTime = 0;
    // In dollars: what it had at that time, and what it gains.
    RECEIVED double seed = 0;
    RECEIVED double incrementPerSecond = 0;
    RECEIVED Text programName;
    RECEIVED Ref<BasicUser> lastWinPlayer;
    RECEIVED double lastWinTime = 0;
    RECEIVED double lastWinAmount = 0;

    // In coins. Only the last one is rounded.
    double computeCurrentValue() const;
    double computeIncrementPerFrame() const;
    double getIncrease(int seconds) const;
};

class TimeProgressiveJackpotMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED int multiplier = 0;
    // As it is after the win.
    RECEIVED Ref<TimeProgressiveJackpot> jackpot;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
