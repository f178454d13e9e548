/*
 * Holds the time of the last like per user in memory and allows the next one once more than
 * likeGracePeriodMillis have passed.
 */
#include "pm/LikesSentInterval.h"

#include "GameClock.h"

static std::map<double, double>& likeDates()
{
    static std::map<double, double> dates;
    return dates;
}

void LikesSentInterval::markLikeSent(double userId)
{
    // NaN has no place in the order of a map's keys, so it must not get in.
    if (!std::isnan(userId))
        likeDates()[userId] = GameClock::availableNow();
}

bool LikesSentInterval::isLikeSendingPossible(double userId)
{
    auto last = std::isnan(userId) ? likeDates().end() : likeDates().find(userId);
    return GameClock::availableNow() - (last == likeDates().end() ? 0 : last->second) > likeGracePeriodMillis;
}
