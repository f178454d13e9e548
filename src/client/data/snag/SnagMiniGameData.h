#pragma once

#include "data/minigame/MiniGameData.h"

// The player from whom coins can be taken.
class SnagFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName;
    RECEIVED Text profileImageUrl;
    // The program name of this player's leading buddy.
    RECEIVED Text leadingBuddy;
};

// A mini-game in which the player digs for another player's coins.
class SnagMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Ref<SnagFriend> target;
    RECEIVED double prizeWithoutMultiplier = 0;
    // The prizes in the order in which the player finds them.
    RECEIVED Ref<List<double>> pickPrizes;
    RECEIVED int multiplier = 0;
    RECEIVED double maxPrize = 0;

    PROPERTY bool perfectSnag() const { return prizeWithoutMultiplier >= maxPrize; }
    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return prizeWithoutMultiplier * multiplier; }
};
