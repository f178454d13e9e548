#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Another player who appears in the lobby, and what that player is doing.
class PlayerActivity : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED bool playerOnline = false;
    RECEIVED Text firstName;
    RECEIVED Text lastName;
    RECEIVED Text profileImage;
    RECEIVED Text country;
    RECEIVED int levelNumber = 0;
    RECEIVED int vipLevelNumber = 0;
    RECEIVED bool playingBlackjack = false;
    RECEIVED bool playingBaccarat = false;
    RECEIVED bool playingRoulette = false;
    RECEIVED bool playingVideoPoker = false;
    // The rooms in which the player last played and last had a big win. The ids are 0 or less if there is no such room.
    RECEIVED double lastPlayingSlotRoomId = -1;
    RECEIVED double lastBigWinSlotRoomId = -1;

    PROPERTY Text fullName() const { return firstName + " " + lastName; }
    // Returns the frame of the badge on the player's picture.
    Text getBadgeLabel() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class AppLoginPlayersActivity : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PlayerActivity>>> playerActivityList;
    // The list of players is filled up until it contains this many of the current player's friends.
    RECEIVED int minFriendsCount = 0;
};

class PlayersActivityRequest : public BaseOrvixRPCObject {
    CLASS()
};

class PlayersActivityResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<PlayerActivity>>> playerActivityList;
};
