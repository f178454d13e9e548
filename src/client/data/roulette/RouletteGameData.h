#pragma once

#include "data/user/User.h"

// One seated player.
// Not built yet: seat, bets and results.
class RouletteGamePlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double balance = 0;
    RECEIVED Ref<BasicUser> user;
    RECEIVED double winAmount = 0;
};

// One game at the table, as the server sees it.
// Not built yet: the game, and who of its players is this one.
class RouletteGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    virtual Ref<RouletteGamePlayerData> getAppUser() const { return nullptr; }
};
