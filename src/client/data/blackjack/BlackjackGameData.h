#pragma once

#include "data/user/User.h"

// One seated player.
// Not built yet: seat, bets and results.
class BlackjackGamePlayerData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double balance = 0;
    RECEIVED Ref<BasicUser> user;
    RECEIVED int levelNumber = 0;
    RECEIVED double winAmount = 0;
};

// One game at the table, as the server sees it.
// Not built yet: the game, and who of its players is this one.
class BlackjackGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    virtual Ref<BlackjackGamePlayerData> getAppUser() const { return nullptr; }
};
