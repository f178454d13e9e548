#pragma once

#include "runtime/Runtime.h"

// The bet of a spin, as the buttons of a slot room change it: along a ladder of amounts.
class ITotalBetManager : public Interface {
    INTERFACE()
    // An amount between two rungs takes the lower one.
    virtual void setTotalBet(double amount) = 0;
    virtual bool canBetLowerCoins() = 0;
    virtual bool canBetHigherCoins() = 0;
    // They answer whether there was such a step.
    virtual bool changeBetUp() = 0;
    virtual bool changeBetDown() = 0;
    // With the new amount.
    PROPERTY virtual Ref<Signal<double>> betChanged() = 0;
    PROPERTY virtual double totalBet() = 0;
    virtual void changeToMinBet() = 0;
    virtual void changeToMaxBet() = 0;
    // The player can afford it.
    virtual bool isBetPossible() = 0;
    // Steps down until that is so; the bet stays as it was when not even the lowest one is.
    virtual void changeBetToFitUserBalance() = 0;
};
