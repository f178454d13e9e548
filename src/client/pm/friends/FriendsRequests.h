#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BasicUser;
class FriendRequest;

class GetUserFriendsDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit GetUserFriendsDataRequest(Ref<List<Text>> fbUserIds = nullptr) : fbUserIds(fbUserIds) {}

    // The Facebook ids of the player's friends. The server also returns the accounts that they have in the game.
    SENT Ref<List<Text>> fbUserIds;
};

class GetUserFriendsDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BasicUser>>> users;
};

class IncomingFriendRequestsRefreshRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit IncomingFriendRequestsRefreshRequest(double time = 0) : lastIncomingFriendRequestTime(time) {}

    SENT double lastIncomingFriendRequestTime;
};

class IncomingFriendRequestsRefreshResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED bool hasNewRequests = false;
    // All friend requests that the player hasn't answered yet, not only the new ones.
    RECEIVED Ref<List<Ref<FriendRequest>>> friendRequests;
    RECEIVED double lastIncomingFriendRequestTime = 0;
};
