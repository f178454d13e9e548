#include "data/minigame/TimeProgressiveJackpot.h"

#include "GameClock.h"
#include "common/gui/StageHelper.h"
#include "data/user/SignedInUser.h"
#include "services/shop/PaymentType.h"

double TimeProgressiveJackpot::computeValueIn(double seconds) const
{
    double age = (GameClock::instance->nowTime() - startTime) / 1000 + seconds;
    return coinsForDollars(seed + incrementPerSecond * age, nullptr, false);
}

// The result must not be rounded. It would become at least 100 coins, so the counter would grow faster than the
// jackpot.
double TimeProgressiveJackpot::computeIncrementPerFrame() const
{
    double dollars = incrementPerSecond / 1000 * StageHelper::getMillisForFrames(1);
    return coinsForDollars(dollars, PaymentType::Purchase, false);
}

double TimeProgressiveJackpot::getIncrease(int seconds) const { return coinsForDollars(seconds * incrementPerSecond); }
