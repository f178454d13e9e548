#pragma once

#include "runtime/Runtime.h"

class PaymentType;

// Lets this layer ask about the current player. UserPm.cpp implements these functions.

bool isSignedIn(double userId);
// Converts dollars into coins. The result depends on the player's level.
double coinsForDollars(double dollars, Ref<PaymentType> paymentType = nullptr, bool roundUp = true);
