#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class MatchData;
class RoomState;

// An invitation to a match, as the invited player sees it. The client also creates some itself to offer a match.
// Unknown values are -1.
class FriendMatchInvitationInfo : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit FriendMatchInvitationInfo(double matchInvitationId = 0, double opponentUserId = 0,
        Text opponentName = nullptr, Text opponentProfileImageUrl = nullptr, int opponentLevel = 0, double roomId = 0,
        int matchesWonByAppUser = 0, int matchesWonByOpponent = 0);
    // Creates the offer to play against the same opponent again.
    static Ref<FriendMatchInvitationInfo> fromEndedMatch(Ref<MatchData> matchData);

    RECEIVED double matchInvitationId, opponentUserId;
    RECEIVED Text opponentName, opponentProfileImageUrl;
    RECEIVED int opponentLevel;
    RECEIVED double roomId;
    RECEIVED int matchesWonByAppUser, matchesWonByOpponent;

    // Whether both invitations are for the same opponent and room.
    bool isSameAs(Ref<FriendMatchInvitationInfo> other) const
    {
        return opponentUserId == other->opponentUserId && roomId == other->roomId;
    }
    Text toString() const override;
};

class MatchInvitationStatus : public Enum {
    CLASS()
public:
    static Constant<MatchInvitationStatus> Pending, Approved, CancelledInsufficientFunds,
        CancelledInvitingAppUserHasActiveMatchInRoom, CancelledByUser, CancelPending, NotExist, Rejected;
    static Ref<MatchInvitationStatus> from(Text name) { return constantNamed<MatchInvitationStatus>(name); }
};

class UserInvitationStatus : public Enum {
    CLASS()
public:
    static Constant<UserInvitationStatus> Watching, NotWatching, Rejected;
};

// The server's response about the state of an invitation.
class MatchInvitation : public BaseOrvixRPCObject, public virtual IRequestAware {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<MatchInvitationStatus> status;
    // The state of the room if the invitation is approved. It contains the match and the player's balance without the
    // entry fee.
    RECEIVED Ref<RoomState> roomState;
    // The request to which this is the response.
    Ref<BaseOrvixRPCObject> request;

    // The match to which the invitation has led. Null if there is none yet.
    PROPERTY Ref<MatchData> matchData() const;
    void processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject) override { request = requestObject; }
    // Reads the invitation from the server's JSON. Throws an error if the status is unknown.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

// The options with which the invitation popup opens.
class MatchInvitationInfo : public Object {
    CLASS()
public:
    MatchInvitationInfo(double roomId, double betAmount, bool isRematch, bool isForced)
        : roomId(roomId), betAmount(betAmount), isRematch(isRematch), isForced(isForced)
    {
    }

    const double roomId, betAmount;
    // An invitation is "forced" if it is for an opponent whom the server has suggested.
    const bool isRematch, isForced;

    bool hasRoomId() const { return roomId > 0; }
    bool hasBetAmount() const { return betAmount > 0; }
};

class MatchInvitationRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MatchInvitationRequest(double roomId = 0, double opponentUserId = 0, bool rematch = false,
        bool forced = false, double betAmount = 0, Ref<UserInvitationStatus> userInvitationStatus = nullptr);

    SENT double roomId;
    // The player who is invited; -1 if any player can be the opponent.
    SENT double opponentUserId;
    SENT bool rematch, forced;
    SENT Ref<UserInvitationStatus> userInvitationStatus;
    SENT double betAmount;

    Text toString() const override;
};

// A request about an existing invitation.
class MatchInvitationIdRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit MatchInvitationIdRequest(double matchInvitationId = 0) : matchInvitationId(matchInvitationId) {}

    SENT double matchInvitationId;
};

// Asks for the status of an invitation. If the invited player sends this, it also accepts the invitation.
class WatchMatchInvitationStatusRequest : public MatchInvitationIdRequest {
    CLASS()
public:
    explicit WatchMatchInvitationStatusRequest(double matchInvitationId = 0, double betAmount = 0)
        : MatchInvitationIdRequest(matchInvitationId), betAmount(betAmount)
    {
    }

    SENT double betAmount;
};

class UnwatchMatchInvitationRequest : public MatchInvitationIdRequest {
    CLASS()
public:
    explicit UnwatchMatchInvitationRequest(double id = 0) : MatchInvitationIdRequest(id) {}
};

class CancelMatchInvitationRequest : public MatchInvitationIdRequest {
    CLASS()
public:
    explicit CancelMatchInvitationRequest(double id = 0) : MatchInvitationIdRequest(id) {}
};

class RejectMatchInvitationRequest : public MatchInvitationIdRequest {
    CLASS()
public:
    explicit RejectMatchInvitationRequest(double id = 0) : MatchInvitationIdRequest(id) {}
};

class GetOpenMatchInvitationIdsRequest : public BaseOrvixRPCObject {
    CLASS()
};

class GetOpenMatchInvitationIdsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<double>> openMatchInvitationIds;
};

class GetOpenMatchInvitationsRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit GetOpenMatchInvitationsRequest(Ref<List<double>> ids = nullptr) : openMatchInvitationIds(ids) {}

    SENT Ref<List<double>> openMatchInvitationIds;
};

class GetOpenMatchInvitationsResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<FriendMatchInvitationInfo>>> invitations;
};
