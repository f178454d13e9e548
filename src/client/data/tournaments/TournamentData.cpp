/*
 * Finds players in a tournament's state and judges from spins and time whether that state is
 * outdated or over.
 */
#include "data/tournaments/TournamentData.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

static double now() { return GameClock::availableNow(); }

bool TournamentPlayer::isAppUser() const { return isSignedIn(id); }

Ref<TournamentPlayer> TournamentData::appUser()
{
    // A missing entry is not remembered, so the search runs again until the player is found; after
    // that, the same entry is returned.
    if (!_appUser)
        _appUser = firstIn(players, [](auto& player) { return player.isAppUser(); });
    return _appUser;
}

Ref<TournamentPlayer> TournamentData::getPlayer(double playerId) const
{
    return firstIn(players, [&](auto& player) { return player.id == playerId; });
}

bool TournamentData::isOlderThan(Ref<TournamentData> other)
{
    return appUser() && other->appUser() && appUser()->totalSpinsPlayed <= other->appUser()->totalSpinsPlayed;
}

bool TournamentData::isOver() const { return ended || now() > expiryTime; }
