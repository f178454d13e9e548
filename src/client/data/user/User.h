#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What is known of any player.
class BasicUser : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text firstName = "", lastName = "";
    RECEIVED Text imageUrl;
    RECEIVED Text country;
    RECEIVED double lifetimeSpins = 0;
};

// The signed-in player.
class User : public BasicUser {
    CLASS()
public:
    RECEIVED double balance = 0;

    // Here only: the server keeps its own account.
    void addToBalance(double amount) { balance += amount; }
};
