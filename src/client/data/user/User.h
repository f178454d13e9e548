#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What others see of a player.
class BasicUser : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = NaN;
    RECEIVED Text firstName = "", lastName = "";
    RECEIVED double lifetimeSpins = 0;
    RECEIVED double balance = 0;
    RECEIVED Text imageUrl;
    RECEIVED Text country;
};

// The signed-in player.
class User : public BasicUser {
    CLASS()
public:
    // Here only: the server keeps its own account.
    void addToBalance(double amount) { balance += amount; }
};
