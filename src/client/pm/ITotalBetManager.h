#pragma once

#include "runtime/Runtime.h"

// The bet of a spin. Buttons in the slot room change it to the next higher or lower amount in the list of possible
// bets.
class ITotalBetManager : public Interface {
    INTERFACE()
    // Sets the bet. If the amount is between two possible bets, the lower one is used.
    virtual void setTotalBet(double amount) = 0;
    virtual bool canBetLowerCoins() = 0;
    virtual bool canBetHigherCoins() = 0;
    // changeBetUp() chooses the next higher bet, and changeBetDown() the next lower one. They return false if there is
    // none.
    virtual bool changeBetUp() = 0;
    virtual bool changeBetDown() = 0;
    // Dispatched with the new bet when it has changed.
    PROPERTY virtual Ref<Signal<double>> betChanged() = 0;
    PROPERTY virtual double totalBet() = 0;
    virtual void changeToMinBet() = 0;
    virtual void changeToMaxBet() = 0;
    // Returns whether the player can afford the bet.
    virtual bool isBetPossible() = 0;
    // Lowers the bet until the player can afford it. If even the lowest bet is too high, nothing changes.
    virtual void changeBetToFitUserBalance() = 0;
};
