/*
 * Reads another player's activity from JSON and picks the one badge that describes it best.
 */
#include "data/friends/PlayerActivity.h"

#include "pm/PlayerFriendsPm.h"

Ref<OrvixRPCObject> PlayerActivity::fromJSONObject(Ref<JSONObject> jsonObject)
{
    // Must come before the base class reads the JSON, or it would wipe out received ids.
    lastPlayingSlotRoomId = lastBigWinSlotRoomId = 0;
    return BaseOrvixRPCObject::fromJSONObject(jsonObject);
}

// The first match wins: a friend at a roulette table gets "#PlayingRoulette", not "#OnlineFriend".
Text PlayerActivity::getBadgeLabel() const
{
    if (playingBlackjack)
        return "#PlayingBlackjack";
    if (playingRoulette)
        return "#PlayingRoulette";
    if (playingBaccarat)
        return "#PlayingBaccarat";
    if (lastBigWinSlotRoomId > 0)
        return "#SlotBigWin";
    if (lastPlayingSlotRoomId > 0)
        return "#PlayingSlot";
    if (PlayerFriendsPm::instance && PlayerFriendsPm::instance->isFriend(userId))
        return playerOnline ? "#OnlineFriend" : "#Friend";
    return "#OnlinePlayer";
}
