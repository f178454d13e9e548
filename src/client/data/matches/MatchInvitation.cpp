/*
 * Builds and reads the objects with which players invite each other to matches. An ended match can
 * be turned into an offer for a rematch, a request carries the player's choice to the server, and
 * the answer leads through the room's state to the new match.
 */
#include "data/matches/MatchInvitation.h"

#include "data/lobby/RoomState.h"
#include "data/matches/MatchData.h"

FriendMatchInvitationInfo::FriendMatchInvitationInfo(double matchInvitationId, double opponentUserId, Text opponentName,
    Text opponentProfileImageUrl, int opponentLevel, double roomId, int matchesWonByAppUser, int matchesWonByOpponent)
    : matchInvitationId(matchInvitationId), opponentUserId(opponentUserId), opponentName(opponentName),
      opponentProfileImageUrl(opponentProfileImageUrl), opponentLevel(opponentLevel), roomId(roomId),
      matchesWonByAppUser(matchesWonByAppUser), matchesWonByOpponent(matchesWonByOpponent)
{
}

// The offer has no invitation on the server yet, hence the id -1. The win counts are copied as
// they stand, so wins that are counted in the match later don't reach the offer. If the opponent
// is missing, getOpponent returns a blank object, and the offer has the opponent id 0.
Ref<FriendMatchInvitationInfo> FriendMatchInvitationInfo::fromEndedMatch(Ref<MatchData> matchData)
{
    auto opponent = matchData->getOpponent();
    return make<FriendMatchInvitationInfo>(-1, opponent->userId, opponent->playerName, opponent->profileImageUrl,
        opponent->playerLevelNumber, matchData->roomId, matchData->getAppUser()->matchesWon, opponent->matchesWon);
}

Text FriendMatchInvitationInfo::toString() const
{
    return "FriendMatchInvitationInfo{_matchInvitationId=" + Text::of(matchInvitationId)
        + ",_opponentUserId=" + opponentUserId + ",_roomId=" + roomId + "}";
}

Ref<MatchData> MatchInvitation::matchData() const
{
    // Both the room's state and its match can be missing, so each is checked before the next step.
    return roomState && roomState->roomStateMatch ? roomState->roomStateMatch->matchData : nullptr;
}

Ref<OrvixRPCObject> MatchInvitation::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // As in MatchData, the name is looked up after the base class has read the object, so that
    // this value is the one that stays.
    status = MatchInvitationStatus::from(jsonObject->getString("status"));
    return this;
}

// The bet comes before the status in the parameters but after it in the class. The initializers
// follow the order of the class, because C++ initializes fields in that order.
MatchInvitationRequest::MatchInvitationRequest(double roomId, double opponentUserId, bool rematch, bool forced,
    double betAmount, Ref<UserInvitationStatus> userInvitationStatus)
    : roomId(roomId), opponentUserId(opponentUserId), rematch(rematch), forced(forced),
      userInvitationStatus(userInvitationStatus), betAmount(betAmount)
{
}

Text MatchInvitationRequest::toString() const
{
    return "MatchInvitationRequest{_roomId=" + Text::of(roomId) + ",_opponentUserId=" + opponentUserId
        + ",_rematch=" + rematch + ",_forced=" + forced + ",_userInvitationStatus=" + Value(userInvitationStatus) + "}";
}
