#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A club is a team of players who reach its levels together, and talk in its forum. What is not found is null.

class ClubPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text firstName;
    RECEIVED Text imageUrl;
    // What this member has brought the club.
    RECEIVED double score = 0;
};

class ClubLevelStatus : public Enum {
    CLASS()
public:
    static Constant<ClubLevelStatus> NotStarted, Active, CompletedNotClaimed, Claimed;
};

class ClubLevel : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int levelNumber = 0;
    RECEIVED Ref<ClubLevelStatus> levelStatus;
    // From 0 to 1.
    RECEIVED double progress = 0;
    // For each member.
    RECEIVED double prize = 0;
};

// What a member has given to one who asked.
class ClubForumGift : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED double coins = 0;
    RECEIVED bool claimed = false;
};

class ClubForumMessage : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED double userId = 0;
    RECEIVED Text text;
    RECEIVED bool asksForGifts = false;
    RECEIVED Ref<List<Ref<ClubForumGift>>> gifts;
};

class ClubLogo : public BaseOrvixRPCObject {
    CLASS()
public:
    // The art has a frame of that name.
    RECEIVED Text programName;
};

class Club : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Ref<ClubLogo> logo;
    // 0 or less when the answer doesn't tell it.
    RECEIVED double rank = 0;
    RECEIVED double score = 0;
    RECEIVED int maxPlayers = 0;
    RECEIVED Ref<List<Ref<ClubPlayer>>> players;
    RECEIVED Ref<List<Ref<ClubLevel>>> levels;
    // The oldest first.
    RECEIVED Ref<List<Ref<ClubForumMessage>>> forumMessages;

    bool isAppPlayerInClub() const;
    // Answers whether the player was a member.
    bool removeAppPlayerIfExist();
    Ref<ClubPlayer> getPlayerById(double userId) const;
    Ref<ClubLevel> getLevelByNumber(double number) const;
};

class ClubNotificationType : public Enum {
    CLASS()
public:
    static Constant<ClubNotificationType> Progress, PlayerJoined, Gift;
};

class ClubNotification : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double clubId = 0;
    RECEIVED Ref<ClubNotificationType> clubNotificationType;
    RECEIVED double notificationTime = 0;
    RECEIVED int notificationLevelNumber = 0;
    // The level is complete from 1 on.
    RECEIVED double notificationLevelProgress = 0;
    // Who has joined or given.
    RECEIVED Text firstName;

    Text toString() const override;
};

// What counts for the score of all clubs of a group.
class ClubGroupGoal : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text description;
};

// The clubs that are ranked with each other.
class ClubGroup : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED Ref<ClubGroupGoal> goal;
    // Those that are known so far, by rank.
    RECEIVED Ref<List<Ref<Club>>> clubs = make<List<Ref<Club>>>();
    // It need not be among them.
    RECEIVED Ref<Club> appPlayerClub;
    RECEIVED Ref<List<Ref<ClubNotification>>> notifications;
    // The player's level from which on there are clubs.
    RECEIVED int unlockLevelNumber = 0;
    // How long a member waits before asking for gifts again.
    RECEIVED int giftAskingIntervalInMinutes = 0;
    RECEIVED Text pakUrl, unlockPopupPakUrl, prizeClaimPopupPakUrl, notificationPakUrl;

    Ref<Club> getAppPlayerClub() const { return appPlayerClub; }
    // Takes what `clubs` says of the player's club; a list that doesn't reach it changes nothing.
    void syncAppPlayerClub();
};

// ---- Polls and spins ----

class ClubDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClubDataRequest(double clubId = 0) : clubId(clubId) {}
    SENT double clubId;
};

class ClubDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<Club> club;
};

class ClubNotificationRequest : public BaseOrvixRPCObject {
    CLASS()
};

class ClubNotificationResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ClubNotification>>> notifications;
};

class ClubsGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ClubNotification>>> clubNotifications;
};

// ---- Answers to what a player does: each has the club as it is afterwards ----

class ClubUpdateResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<Club> club;
    // What the player gets by it.
    RECEIVED double winAmount = 0;
};

class ClubCreateResponse : public ClubUpdateResponse {
    CLASS()
};

class ClubJoinResponse : public ClubUpdateResponse {
    CLASS()
};

class ClubClaimLevelPrizeResponse : public ClubUpdateResponse {
    CLASS()
};

class ClubPostForumMessageResponse : public ClubUpdateResponse {
    CLASS()
};

class ClubGiveForumGiftResponse : public ClubUpdateResponse {
    CLASS()
};

class ClubClaimForumGiftResponse : public ClubUpdateResponse {
    CLASS()
};

// Those that a new club can have.
class ClubLogosResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ClubLogo>>> logos;
};
