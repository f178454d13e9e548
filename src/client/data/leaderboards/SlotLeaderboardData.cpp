/*
 * Answers questions about a leaderboard's time window and finds players in its two lists.
 */
#include "data/leaderboards/SlotLeaderboardData.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

static double now() { return GameClock::availableNow(); }

bool SlotLeaderboardPlayer::isAppUser() const { return isSignedIn(userId); }

bool SlotLeaderboardData::isPending() const { return now() < startTime; }

bool SlotLeaderboardData::isRunning(double limitSeconds) const
{
    // Times are in milliseconds, the limit in seconds. With an expiryTime of 100000 and a limit of
    // 30, the last moment that counts is 70000.
    return now() >= startTime && now() <= expiryTime - limitSeconds * 1000;
}

Ref<SlotLeaderboardPlayer> SlotLeaderboardData::appUser()
{
    // Only a found entry is kept; after a miss, the next call searches again.
    if (!_appUser)
        _appUser = firstIn(appUserList, [](auto& player) { return player.isAppUser(); });
    return _appUser;
}

Ref<SlotLeaderboardPlayer> SlotLeaderboardData::getPlayer(double userId) const
{
    auto hasId = [&](auto& player) { return player.userId == userId; };
    auto player = firstIn(appUserList, hasId);
    return player ? player : firstIn(top3List, hasId);
}

Ref<OrvixRPCObject> SlotLeaderboardDefinition::fromJSONObject(Ref<JSONObject> jsonObject)
{
    lastKnownPrizePool = 0;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}
