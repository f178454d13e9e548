#pragma once

#include "data/user/User.h"

// The signed-in player. There is none before the main context exists.
class UserPm : public Object {
    CLASS()
public:
    static inline Ref<UserPm> instance;

    // Null before the application login.
    Ref<User> user;

    // What the player gets for the sum. There is no economy yet.
    virtual double getCoinsForDollars(double, Value /*paymentType*/ = nullptr, bool /*roundUp*/ = true) { return 0; }
};
