#pragma once

#include "data/user/User.h"

class ApplicationLoginResponseMessage;

// The signed-in player. There is none before the main context exists.
class UserPm : public Object {
    CLASS()
public:
    static inline Ref<UserPm> instance;

    // Null before the application login.
    Ref<User> user;
    bool testMode = false;

    // What the server confirmed with what was added here since, and what the top bar shows of it: while it ticks up,
    // less.
    PROPERTY virtual double userBalanceModel() { return user ? user->balance : 0; }
    PROPERTY virtual double userBalanceVisual() { return _userBalanceVisual; }
    // Answers the new balance.
    virtual double addToUserBalance(double amount, bool updateVisualBalance = true);
    // Takes that many seconds.
    virtual void updateVisualBalanceFromModel(double tickupDuration = 0.5);
    virtual void onBackToLobby() {}

    // What the player gets for the sum. There is no economy yet.
    virtual double getCoinsForDollars(double, Value /*paymentType*/ = nullptr, bool /*roundUp*/ = true) { return 0; }

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

    double _userBalanceVisual = 0;
};
