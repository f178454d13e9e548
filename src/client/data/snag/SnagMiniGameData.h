#pragma once

#include "data/minigame/MiniGameData.h"

// The player in whose ground one digs.
class SnagFriend : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName;
    RECEIVED Text profileImageUrl;
    // The program name of that buddy.
    RECEIVED Text leadingBuddy;
};

// Digging for a friend's coins.
class SnagMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED Ref<SnagFriend> target;
    RECEIVED double prizeWithoutMultiplier = 0;
    // Of each dig in turn.
    RECEIVED Ref<List<double>> pickPrizes;
    RECEIVED int multiplier = 0;
    RECEIVED double maxPrize = 0;

    PROPERTY bool perfectSnag() const { return prizeWithoutMultiplier >= maxPrize; }
    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return prizeWithoutMultiplier * multiplier; }
};
