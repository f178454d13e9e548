#pragma once

#include "data/minigame/MiniGameData.h"

class BasicUser;

// A jackpot that grows steadily until a player wins it. The server sends the amounts in dollars, and the player sees
// them in coins.
class TimeProgressiveJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED double startTime = 0;
    // The jackpot's amount at the start time, and how much it grows in each second, in dollars.
    RECEIVED double seed = 0;
    RECEIVED double incrementPerSecond = 0;
    RECEIVED Text programName;
    RECEIVED Ref<BasicUser> lastWinPlayer;
    RECEIVED double lastWinTime = 0;
    RECEIVED double lastWinAmount = 0;

    double computeCurrentValue() const { return computeValueIn(0); }
    // Returns the value that the jackpot will have after this time, in coins.
    double computeValueIn(double seconds) const;
    double computeIncrementPerFrame() const;
    // Returns how much the jackpot grows in this time, in coins. Unlike the other functions, it rounds the result up.
    double getIncrease(int seconds) const;
};

class TimeProgressiveJackpotMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED int multiplier = 0;
    // The jackpot after the player has won it.
    RECEIVED Ref<TimeProgressiveJackpot> jackpot;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
