#include "data/minigame/TimeProgressiveJackpot.h"

#include "GameClock.h"
#include "common/gui/StageHelper.h"
#include "pm/UserPm.h"
#include "services/shop/PaymentType.h"

double TimeProgressiveJackpot::computeCurrentValue() const
{
    double seconds = (GameClock::instance->nowTime() - startTime) / 1000;
    return UserPm::instance->getCoinsForDollars(seed + incrementPerSecond * seconds, nullptr, false);
}

// Rounded, it would be 100 coins at least, and a counter would run away from the jackpot.
double TimeProgressiveJackpot::computeIncrementPerFrame() const
{
    double dollars = incrementPerSecond / 1000 * StageHelper::getMillisForFrames(1);
    return UserPm::instance->getCoinsForDollars(dollars, PaymentType::Purchase, false);
}

double TimeProgressiveJackpot::getIncrease(int seconds) const
{
    return UserPm::instance->getCoinsForDollars(seconds * incrementPerSecond);
}
