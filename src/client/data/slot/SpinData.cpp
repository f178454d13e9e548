/*
 * Rates the winnings so far against the total bet.
 */
#include "data/slot/SpinData.h"

#include "data/slot/WinScale.h"

Ref<WinScale> SpinData::getWinScale() const { return WinScale::compute(winSoFar, totalBet); }
