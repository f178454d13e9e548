#include "data/minigame/TimeProgressiveJackpot.h"

#include "GameClock.h"
#include "common/gui/StageHelper.h"
#include "data/user/SignedInUser.h"
#include "services/shop/PaymentType.h"

double TimeProgressiveJackpot::computeCurrentValue() const
{
    double seconds = (GameClock::instance->nowTime() - startTime) / 1000;
    return coinsForDollars(seed + incrementPerSecond * seconds, nullptr, false);
}

// Rounded, it would be 100 coins at least, and a counter would run away from the jackpot.
double TimeProgressiveJackpot::computeIncrementPerFrame() const
{
    double dollars = incrementPerSecond / 1000 * StageHelper::getMillisForFrames(1);
    return coinsForDollars(dollars, PaymentType::Purchase, false);
}

double TimeProgressiveJackpot::getIncrease(int seconds) const { return coinsForDollars(seconds * incrementPerSecond); }
