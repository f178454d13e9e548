#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class Gender : public Enum {
    CLASS()
public:
    static Constant<Gender> Male, Female;
    static Ref<Gender> from(Text name) { return constantNamed<Gender>(name); }
};

// Between the player and another user. Who is waited for has not answered the other's request yet.
class UserRelationStatus : public Enum {
    CLASS()
public:
    static Constant<UserRelationStatus> Friends, WaitingOther, WaitingMe, None;
};

// What others see of a player.
class BasicUser : public BaseOrvixRPCObject {
    CLASS()
public:
    // NaN for a friend whom only the social network knows.
    RECEIVED double id = NaN;
    RECEIVED Text fbUserId;
    // Never null as they are read.
    RECEIVED Text firstName = "", middleName = "", lastName = "";
    RECEIVED int level = 0;
    RECEIVED double score = 0;
    RECEIVED double vipScore = 0;
    // 0 marks a new player.
    RECEIVED double lifetimeSpins = 0;
    RECEIVED double balance = 0;
    RECEIVED int arcadeTickets = 0;
    RECEIVED Text imageUrl;
    RECEIVED Ref<Gender> gender;
    RECEIVED Text email;
    RECEIVED Text country;
    RECEIVED Text statusLine;

    // Of a friend in the social network who has not installed the game.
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

// The signed-in player.
class User : public BasicUser {
    CLASS()
public:
    // Takes ids, names, score and balance; the rest stays.
    void updateFromBasicUser(Ref<BasicUser> basicUser);
    // Here only: the server keeps its own account.
    void addToBalance(double amount) { balance += amount; }
};
