/*
 * Calculates what a match costs at the user's current level and what it pays. The prize is based
 * on the entry fee, so both change when the level does.
 */
#include "data/matches/MatchDefinition.h"

#include "common/utils/ListSearch.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "ui/application/ApplicationPm.h"

double MatchDefinition::getMultiplier() const
{
    auto xpLevel = UserPm::instance->userXpLevel();
    int level = UserPm::instance->levelNumber();
    if (vipLevelBased) {
        auto vipLevel = VipLevelPm::instance->getUserCurrentVipLevel();
        level = vipLevel ? vipLevel->levelNumber : 0;
    }
    double multiplier = 1;
    // Keeps the factor of the last step reached, which needs ascending levels. With steps 1 and 10
    // and factors 2 and 5, level 9 gives 2 and level 10 gives 5. Below the first step it stays 1.
    for (auto& step : presentIn(levelDefinitions)) {
        if (step->minLevel > level)
            break;
        multiplier = step->multiplier;
    }
    return vipLevelBased || !xpLevel ? multiplier : multiplier * xpLevel->contestMultiplier;
}

double MatchDefinition::prize() const { return OrvixMatchHelper::getPrizeForBet(entryFee()); }

double OrvixMatchHelper::getPrizeForBet(double betAmount)
{
    double factor = leadingNumber(ApplicationPm::instance->getSystemParameter("matches.WinFactor").orEmpty());
    // A missing or unreadable factor is NaN, which would otherwise spread into the prize.
    return std::isnan(factor) ? 0 : betAmount * factor;
}
