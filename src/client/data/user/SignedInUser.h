#pragma once

#include "runtime/Runtime.h"

class PaymentType;

// Records call these functions to ask about the player who is signed in. They are implemented in UserPm.cpp.

bool isSignedIn(double userId);
// How many coins this amount buys; the higher the player's level, the more.
double coinsForDollars(double dollars, Ref<PaymentType> paymentType = nullptr, bool roundUp = true);
