#pragma once

#include "runtime/Runtime.h"

class OrvixRPC;

// For whoever can't know what the server has paid, as an amount is only estimated or an answer was lost. The player
// isn't told when that fails, too: it is tried again later.
class BalanceCheck : public Object {
    CLASS()
public:
    // Shows the server's balance, in the Mirtaz edition also its energy and gems, once nothing is under way that
    // changes it. In a room of the lobby's the next answer brings it anyway.
    static void request();
    // Asks for the coins now.
    static void atOnce();
    // Adds what a popup pays out that the server has paid before. If a balance with these coins may have come since
    // MiniGamePm::balancesTold() was so many, it asks for the balance instead.
    static void addPaidCoins(double coins, int balancesTold, bool updateVisualBalance = true);
    // Adds what the server has paid before, as an answer or a popup tells of it. At a table it asks for the balance
    // instead: the game goes on meanwhile, and may have brought the server's, with these coins.
    static void addWonCoins(double coins, bool updateVisualBalance = true);
    // Requests it if the call fails, which may have paid or charged all the same. Until the call has ended, no
    // requested balance is asked for.
    static Ref<OrvixRPC> afterFailureOf(Ref<OrvixRPC> call);

private:
    static void requestIn(int milliseconds);
    static void askForCoins();
    static void askForEnergy();
    static bool isQuiet();
    static void check();
};
