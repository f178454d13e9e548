#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A club is a team of players who complete levels together and write messages in a forum.

class ClubPlayer : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text firstName;
    RECEIVED Text imageUrl;
    // The points that this member has collected for the club.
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
    // The club's progress on this level, between 0 and 1.
    RECEIVED double progress = 0;
    // The prize for each member.
    RECEIVED double prize = 0;
};

// A gift of a member to another one who has asked for it.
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
    // The name of the frame that shows this logo.
    RECEIVED Text programName;
};

class Club : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text name;
    RECEIVED Ref<ClubLogo> logo;
    // The club's rank; 0 or less if it is not known.
    RECEIVED double rank = 0;
    RECEIVED double score = 0;
    RECEIVED int maxPlayers = 0;
    RECEIVED Ref<List<Ref<ClubPlayer>>> players;
    RECEIVED Ref<List<Ref<ClubLevel>>> levels;
    // The messages in the club's forum. The oldest one comes first.
    RECEIVED Ref<List<Ref<ClubForumMessage>>> forumMessages;

    bool isAppPlayerInClub() const;
    // Removes the current player from the list of members. Returns whether the player was a member.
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
    // The club's progress on the level; 1 or more if the level is complete.
    RECEIVED double notificationLevelProgress = 0;
    // The member who has joined the club or sent a gift.
    RECEIVED Text firstName;

    Text toString() const override;
};

// What players have to do to get points for their clubs, as a text.
class ClubGroupGoal : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text description;
};

// Clubs that compete with each other.
class ClubGroup : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
    RECEIVED Ref<ClubGroupGoal> goal;
    // The clubs that the client knows so far, in the order of their ranks.
    RECEIVED Ref<List<Ref<Club>>> clubs = make<List<Ref<Club>>>();
    // The player's own club. It is not always in the list `clubs`.
    RECEIVED Ref<Club> appPlayerClub;
    RECEIVED Ref<List<Ref<ClubNotification>>> notifications;
    // Players can join a club from this level on.
    RECEIVED int unlockLevelNumber = 0;
    // How long a member has to wait before asking for gifts again.
    RECEIVED int giftAskingIntervalInMinutes = 0;
    RECEIVED Text pakUrl, unlockPopupPakUrl, prizeClaimPopupPakUrl, notificationPakUrl;

    Ref<Club> getAppPlayerClub() const { return appPlayerClub; }
    // Sets `appPlayerClub` to the club in the list `clubs` to which the player belongs. If the list doesn't contain the
    // player's club, `appPlayerClub` stays as it is.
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

// ---- Responses to the player's actions. Each contains the club as it is afterwards ----

class ClubUpdateResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<Club> club;
    // The coins that the player receives for this action.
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

// The logos from which the founder of a club can choose.
class ClubLogosResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ClubLogo>>> logos;
};
