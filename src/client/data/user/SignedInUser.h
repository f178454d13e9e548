#pragma once

#include "runtime/Runtime.h"

class PaymentType;

// These functions let records and other lower layers ask about the current player. UserPm.cpp implements them.

bool isSignedIn(double userId);
// Converts dollars into coins. The result depends on the player's level.
double coinsForDollars(double dollars, Ref<PaymentType> paymentType = nullptr, bool roundUp = true);
