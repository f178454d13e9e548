/*
 * Finds players in a jackpot's list, compares its start with the game clock and completes received
 * objects with data that the JSON may lack.
 */
#include "data/starjackpot/RaraJackpotData.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

bool RaraJackpotPlayer::isAppUser() const { return isSignedIn(userId); }

bool RaraJackpotData::started() const { return startTime <= GameClock::availableNow(); }

Ref<RaraJackpotPlayer> RaraJackpotData::appUser()
{
    // Only a found entry is kept. While the player is missing, each call searches the list again.
    if (!_appUser)
        _appUser = firstIn(players, [](auto& player) { return player.isAppUser(); });
    return _appUser;
}

Ref<RaraJackpotPlayer> RaraJackpotData::getPlayer(double userId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == userId; });
}

Ref<OrvixRPCObject> RaraJackpotDefinition::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // This must come before the base class reads the JSON, so that a received prize pool replaces
    // the 0.
    lastKnownPrizePool = 0;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

void RaraJackpotDataResponse::processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject)
{
    if (auto request = as<RaraJackpotDataRequest>(requestObject))
        roomId = request->roomId;
}
