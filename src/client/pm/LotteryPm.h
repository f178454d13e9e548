#pragma once

#include "runtime/Runtime.h"

// The lottery games that the player has tickets for.
// Not built yet: the games.
class LotteryPm : public Object {
    CLASS()
public:
    static inline Ref<LotteryPm> instance;

    bool hasCompletedLotteryGames() const { return false; }
    // Of the game that is on; the lobby's lottery button asks for it.
    void showMainPopup() {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};
