/*
 * Finds the parts of an ace tournament by key and derives its stage from the game clock. The stage
 * is not stored, so tournamentStatus can give another answer on the next call without new data
 * from the server.
 */
#include "data/acetournament/AceTournamentLogin.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

static double now() { return GameClock::availableNow(); }

Ref<AceTournamentBetLevelDefinition> AceTournamentDefinition::getBetLevelByJoinBet(double joinBet) const
{
    return firstIn(betLevels, [&](auto& level) { return level.joinBet == joinBet; });
}

Ref<AceTournamentFlyingObjectDefinition> AceTournamentDefinition::getFlyingObjectByProgramName(Text programName) const
{
    return firstIn(flyingObjects, [&](auto& object) { return object.programName == programName; });
}

void AceTournamentDefinition::setHasFreeEntry(bool hasFreeEntry)
{
    // The check protects front(), which needs a non-empty list. Without bet levels the call does
    // nothing.
    if (auto levels = presentIn(betLevels); !levels.empty())
        levels.front()->hasFreeEntry = hasFreeEntry;
}

bool AceTournamentPlayerData::isAppUser() const { return isSignedIn(userId); }

bool AceTournamentData::isStarted() const { return now() >= startTime; }
bool AceTournamentData::isEnded() const { return now() >= endTime; }

Ref<AceTournamentStatus> AceTournamentData::tournamentStatus() const
{
    // The order matters, as the closed flag counts only after the end. With start 100 and end 200,
    // time 99 is Pending, 100 is Playing and 200 is Ended or Closed.
    if (!isStarted())
        return AceTournamentStatus::Pending;
    if (!isEnded())
        return AceTournamentStatus::Playing;
    return closed ? AceTournamentStatus::Closed.ref() : AceTournamentStatus::Ended.ref();
}

Ref<AceTournamentPlayerData> AceTournamentData::getAppUser() const
{
    return firstIn(players, [](auto& player) { return player.isAppUser(); });
}

Ref<AceTournamentPlayerData> AceTournamentData::getPlayer(double userId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == userId; });
}
