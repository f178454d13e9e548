#pragma once

#include "pm/CoinLedger.h"

// The rest of the game calls these functions to change the energy and gems of the Mirtaz edition, which SlotRoomBuddyPm
// keeps. They are implemented in SlotRoomBuddyPm.cpp.

// Credits energy and gems that the server has paid, unless the player has them already.
void creditMirtaz(int energy, int gems, const ByCall& paidBy);
// Return what the player has, now that the server has reported this balance.
double energyAfter(double energy, const ByCall& reportedBy);
double gemsAfter(double gems, const ByCall& reportedBy);
