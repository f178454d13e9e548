/*
 * Asks the room's match, tournament and ace tournament models, each of which may be null, and
 * serves spin counts and score updates from the match first and otherwise from the tournament.
 */
#include "v00/ui/slot/tournaments/ContestHelper.h"

#include "data/matches/MatchData.h"
#include "data/tournaments/TournamentData.h"
#include "v00/ui/slot/acetournament/SlotRoomAceTournamentPm.h"
#include "v00/ui/slot/matches/SlotRoomMatchPm.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static bool isMatchActive() { return SlotRoomMatchPm::instance && SlotRoomMatchPm::instance->isMatchActive(); }

static bool isTournamentActive()
{
    return SlotRoomTournamentPm::instance && SlotRoomTournamentPm::instance->isTournamentActive();
}

bool ContestHelper::isContestActive()
{
    auto aceTournament = SlotRoomAceTournamentPm::instance;
    return isMatchActive() || isTournamentActive() || (aceTournament && aceTournament->isActive());
}

int ContestHelper::spinRemaining()
{
    if (isMatchActive())
        return SlotRoomMatchPm::instance->matchData()->getAppUser()->spinRemaining;
    // An ace tournament alone gives -1 too, as no spin count is read from it. 0 means something
    // else: the contest is active, but its spins are used up.
    auto data = isTournamentActive() ? SlotRoomTournamentPm::instance->getTournamentData() : nullptr;
    return data && data->appUser() ? data->appUser()->spinsLeft : -1;
}

void ContestHelper::updateAppUserData()
{
    if (isMatchActive())
        SlotRoomMatchPm::instance->visuallyUpdateMatchScore();
    else if (isTournamentActive())
        SlotRoomTournamentPm::instance->visuallyUpdateAppUserData();
}
