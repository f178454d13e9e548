#pragma once

#include "pm/CoinLedger.h"

// Functions that change the player's energy and gems, the currencies of the Mirtaz edition. SlotRoomBuddyPm keeps these
// balances and implements the functions.

// Credits energy and gems that the server has paid, unless the player has them already.
void creditMirtaz(int energy, int gems, const ByCall& paidBy);
// energyAfter() and gemsAfter() return the player's balance after the server has reported one. The two differ if the
// reported balance doesn't include all changes yet.
double energyAfter(double energy, const ByCall& reportedBy);
double gemsAfter(double gems, const ByCall& reportedBy);
