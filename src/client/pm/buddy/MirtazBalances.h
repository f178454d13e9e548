#pragma once

#include "pm/CoinLedger.h"

// The rest of the game calls these functions to change the energy and gems of the Mirtaz edition, which SlotRoomBuddyPm
// keeps. They are implemented in SlotRoomBuddyPm.cpp.

// Credits energy and gems that the server has paid, unless the player has them already.
void creditMirtaz(int energy, int gems, const ByCall& paidBy);
// These two return how much energy or how many gems the player has, now that the server has reported the given number.
double energyAfter(double energy, const ByCall& reportedBy);
double gemsAfter(double gems, const ByCall& reportedBy);
