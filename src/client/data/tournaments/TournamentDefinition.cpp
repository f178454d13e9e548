/*
 * Works out a tournament's factor for the player's level, which the header's fee and prize getters
 * apply on each call, and keeps the data of the player's own tournament current.
 */
#include "data/tournaments/TournamentDefinition.h"

#include "common/utils/ListSearch.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"

double TournamentDefinition::getMultiplier() const
{
    auto xpLevel = UserPm::instance ? UserPm::instance->userXpLevel() : nullptr;
    auto vipLevel = VipLevelPm::instance ? VipLevelPm::instance->getUserCurrentVipLevel() : nullptr;
    int level = _vipLevelBased ? (vipLevel ? vipLevel->levelNumber : 0) : (xpLevel ? xpLevel->levelNumber : 0);

    double multiplier = 1;
    for (auto& entry : presentIn(levelDefinitions)) {
        // Entries must be in ascending order of minLevel, since the first one that is too high
        // ends the search.
        if (entry->minLevel > level)
            break;
        multiplier = entry->multiplier;
    }
    return !_vipLevelBased && xpLevel ? multiplier * xpLevel->contestMultiplier : multiplier;
}

int TournamentDefinition::playersCount() const
{
    return tournamentType == TournamentType::SitAndGo ? _maxPlayers : _currentPlayers;
}

void TournamentDefinition::updateTournamentData(double newTournamentId, double expiryTime, bool completed)
{
    tournamentId = newTournamentId;
    completedTournament = completed;
    // NaN means that no new expiry time is known, so the stored one stays.
    if (!std::isnan(expiryTime))
        tournamentExpiryTime = expiryTime;
}

Text TournamentDefinition::toString() const
{
    return Text("TournamentDefinition{_id=") + id + ",_programName=" + programName + "}";
}
