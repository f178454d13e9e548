#include "data/matches/MatchData.h"

#include "common/utils/ListSearch.h"
#include "data/lobby/RoomState.h"
#include "data/matches/MatchDefinition.h"
#include "data/matches/MatchInvitation.h"
#include "data/matches/MatchRequests.h"
#include "data/user/Economy.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "ui/application/ApplicationPm.h"

Ref<MatchUserData> MatchData::getPlayerByRole(Ref<MatchPlayerRole> role) const
{
    auto players = presentIn(matchUserDataList);
    bool appUserIsFirst = !players.empty() && players[0]->userId == UserPm::instance->user->id;
    size_t place = (role == MatchPlayerRole::AppUser) == appUserIsFirst ? 0 : 1;
    return place < players.size() ? players[place] : make<MatchUserData>();
}

bool MatchData::countsAsWinFor(Ref<MatchPlayerRole> role) const
{
    if (!matchUserResult)
        return false;
    return matchUserResult->isTie()
        || (role == MatchPlayerRole::AppUser ? matchUserResult->isAppUserWin() : matchUserResult->isOpponentWin());
}

void MatchData::updateMatchesWonInternally()
{
    for (auto role : constantsOf<MatchPlayerRole>())
        if (countsAsWinFor(role))
            getPlayerByRole(role)->incrementMatchesWon();
}

Ref<OrvixRPCObject> MatchData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    matchUserResult = MatchUserResult::from(jsonObject->getString("matchUserResult"));
    return this;
}

Text MatchData::toString() const
{
    return "MatchData{_matchId=" + Text::of(matchId) + ",_roomId=" + roomId
        + ",_matchUserResult=" + Value(matchUserResult) + ",opponentUserId=" + getOpponent()->userId + "}";
}

void MatchDataResponse::processOriginalRequest(Ref<BaseOrvixRPCObject> requestObject)
{
    if (auto request = as<MatchDataRequest>(requestObject))
        requester = request->requester;
}

// ---- Fees and prizes ----

double MatchDefinition::getMultiplier() const
{
    auto xpLevel = UserPm::instance->userXpLevel();
    int level = UserPm::instance->levelNumber();
    if (vipLevelBased) {
        auto vipLevel = VipLevelPm::instance->getUserCurrentVipLevel();
        level = vipLevel ? vipLevel->levelNumber : 0;
    }
    double multiplier = 1;
    for (auto& step : presentIn(levelDefinitions)) {
        if (step->minLevel > level)
            break;
        multiplier = step->multiplier;
    }
    return vipLevelBased || !xpLevel ? multiplier : multiplier * xpLevel->contestMultiplier;
}

double MatchDefinition::prize() const { return OrvixMatchHelper::getPrizeForBet(entryFee()); }

double OrvixMatchHelper::getPrizeForBet(double betAmount)
{
    double factor = leadingNumber(ApplicationPm::instance->getSystemParameter("matches.WinFactor").orEmpty());
    return std::isnan(factor) ? 0 : betAmount * factor;
}

// ---- Invitations ----

FriendMatchInvitationInfo::FriendMatchInvitationInfo(double matchInvitationId, double opponentUserId, Text opponentName,
    Text opponentProfileImageUrl, int opponentLevel, double roomId, int matchesWonByAppUser, int matchesWonByOpponent)
    : matchInvitationId(matchInvitationId), opponentUserId(opponentUserId), opponentName(opponentName),
      opponentProfileImageUrl(opponentProfileImageUrl), opponentLevel(opponentLevel), roomId(roomId),
      matchesWonByAppUser(matchesWonByAppUser), matchesWonByOpponent(matchesWonByOpponent)
{
}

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
    return roomState && roomState->roomStateMatch ? roomState->roomStateMatch->matchData : nullptr;
}

Ref<OrvixRPCObject> MatchInvitation::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    status = MatchInvitationStatus::from(jsonObject->getString("status"));
    return this;
}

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
