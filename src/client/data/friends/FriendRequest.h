/*
 * Defines the data that the client and the server exchange about friends: friendship requests,
 * likes, messages to friends and gifts. Objects with SENT fields carry the player's action out,
 * and objects with RECEIVED fields bring the result back. The classes only hold data; handling it
 * is left to the code that uses them.
 */
#pragma once

#include "data/app/CommandRequestMessage.h"

class BasicUser;
class UserRelationStatus;

// A request for friendship that the player has sent or received.
class FriendRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // A double holds whole numbers exactly only up to 2^53, so larger ids would be rounded and
    // could match the wrong request.
    RECEIVED double id = 0;
    RECEIVED double userId = 0;
    RECEIVED Text firstName;
    RECEIVED Text lastName;
    RECEIVED Text profileImageUrl;
    RECEIVED Ref<UserRelationStatus> userRelationStatus;
    RECEIVED double requestTime = 0;
};

// Carries only the other player's id, so nothing in it tells whether it makes a new request or
// accepts an existing one.
class AddOrApproveFriendRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit AddOrApproveFriendRequest(double userId = 0) : userId(userId) {}

    SENT double userId;
};

class AddOrApproveFriendResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<UserRelationStatus> userRelationStatus;
    RECEIVED Ref<BasicUser> user;
};

// Ends a friendship or refuses a request.
class RemoveFriendRelationRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit RemoveFriendRelationRequest(double userId = 0) : userId(userId) {}

    SENT double userId;
};

class SendLikeRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit SendLikeRequest(double userId = 0) : userId(userId) {}

    SENT double userId;
};

class SendToFriendsRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // The receivers, some by their Facebook ids and some by their ids in the game.
    SENT Ref<List<Text>> fbUserIds;
    // Both lists are null, not empty, until the sender sets them.
    SENT Ref<List<double>> userIds;
    SENT bool sendGift = false;
};

class SendToFriendsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The ids of the players who have received the message.
    RECEIVED Ref<List<double>> userIds;
};

class SendGiftRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit SendGiftRequest(Ref<List<Text>> fbUserIds = nullptr, Ref<List<double>> userIds = nullptr)
        : fbUserIds(fbUserIds), userIds(userIds)
    {
    }

    SENT Ref<List<Text>> fbUserIds;
    SENT Ref<List<double>> userIds;
};

class SendGiftResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<double>> userIds;
};

class ClaimGiftResponse : public CommandRequestMessage {
    CLASS()
public:
    // Stays 0 if no balance is received, so 0 alone doesn't prove that the account is empty.
    RECEIVED double newUserBalance = 0;
};

class GetUsersExtraDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit GetUsersExtraDataResponse(Ref<List<Ref<BasicUser>>> users = nullptr) : users(users) {}

    RECEIVED Ref<List<Ref<BasicUser>>> users;
};
