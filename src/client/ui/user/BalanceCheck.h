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
    // Adds what the server has paid before, as an answer or a popup tells of it. If a balance with these coins may have
    // come since, it asks for the balance instead: at a table, whose game goes on meanwhile, and when
    // MiniGamePm::balancesTold() is no more what it was at their win.
    static void addPaidCoins(double coins, bool updateVisualBalance = true, int balancesToldAtWin = kUnchanged);
    // Requests it if the call fails, which may have paid or charged all the same. Until the call has ended, no
    // requested balance is asked for.
    static Ref<OrvixRPC> afterFailureOf(Ref<OrvixRPC> call);

private:
    static constexpr int kUnchanged = -1;

    static void requestIn(int milliseconds);
    static void askForCoins();
    static void askForEnergy();
    static bool isQuiet();
    static void check();
};
