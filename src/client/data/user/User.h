#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class Gender : public Enum {
    CLASS()
public:
    static Constant<Gender> Male, Female;
    static Ref<Gender> from(Text name) { return constantNamed<Gender>(name); }
};

// The relation between the player and another one. "WaitingMe" and "WaitingOther" say who has not answered a friend
// request yet.
class UserRelationStatus : public Enum {
    CLASS()
public:
    static Constant<UserRelationStatus> Friends, WaitingOther, WaitingMe, None;
};

// The data of a player that others can see.
class BasicUser : public BaseOrvixRPCObject {
    CLASS()
public:
    // The player's id. NaN for a Facebook friend who doesn't play the game.
    RECEIVED double id = NaN;
    RECEIVED Text fbUserId;
    // The player's names. Names that the server hasn't sent are empty, not null.
    RECEIVED Text firstName = "", middleName = "", lastName = "";
    RECEIVED int level = 0;
    RECEIVED double score = 0;
    RECEIVED double vipScore = 0;
    // How many spins the player has ever played; 0 for a new player.
    RECEIVED double lifetimeSpins = 0;
    RECEIVED double balance = 0;
    RECEIVED int arcadeTickets = 0;
    RECEIVED Text imageUrl;
    RECEIVED Ref<Gender> gender;
    RECEIVED Text email;
    RECEIVED Text country;
    RECEIVED Text statusLine;

    // The id for inviting a Facebook friend who has not installed the game.
    Text fbInvitableId;
    bool facebookFriend = false;

    bool isFacebookUser() const { return !fbUserId.isNull() && fbUserId != "0"; }
    bool hasUserId() const { return !std::isnan(id); }
    bool isInstalledGame() const { return fbInvitableId.isNull(); }
    PROPERTY Text fbUserOrInvitableId() const { return isFacebookUser() ? fbUserId : fbInvitableId; }
    PROPERTY Text userIdOrFbIdOrInvitableId() const;
    PROPERTY Text fullName() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// The current player.
class User : public BasicUser {
    CLASS()
public:
    // Copies the ids, the names, the score and the balance.
    void updateFromBasicUser(Ref<BasicUser> basicUser);
    // Changes only the client's copy, not the balance on the server.
    void addToBalance(double amount) { balance += amount; }
};
