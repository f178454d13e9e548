/*
 * Looks up members and levels of a club, and keeps the group's reference to the player's own club
 * in line with its list of clubs.
 */
#include "data/club/Club.h"

#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

static Ref<ClubPlayer> appPlayerOf(const Club& club)
{
    return firstIn(club.players, [](auto& player) { return isSignedIn(player.userId); });
}

bool Club::isAppPlayerInClub() const { return bool(appPlayerOf(*this)); }

bool Club::removeAppPlayerIfExist()
{
    auto player = appPlayerOf(*this);
    return player && players->remove(player);
}

Ref<ClubPlayer> Club::getPlayerById(double userId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == userId; });
}

Ref<ClubLevel> Club::getLevelByNumber(double number) const
{
    return firstIn(levels, [&](auto& level) { return level.levelNumber == number; });
}

Text ClubNotification::toString() const
{
    return Text("ClubNotification{clubId=") + clubId + ", type=" + Value(clubNotificationType)
        + ", time=" + notificationTime + "}";
}

void ClubGroup::syncAppPlayerClub()
{
    // If the list has a club with the id of `appPlayerClub` but without the player as a member,
    // the player is no longer in it, so the reference is cleared. Otherwise, the list says nothing
    // about the player's club.
    if (auto own = firstIn(clubs, [](auto& club) { return club.isAppPlayerInClub(); }))
        appPlayerClub = own;
    else if (appPlayerClub && firstIn(clubs, [&](auto& club) { return club.id == appPlayerClub->id; }))
        appPlayerClub = nullptr;
}
