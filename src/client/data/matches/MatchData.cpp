/*
 * Works out which of a match's two players is the signed-in user, and builds the win checks and
 * win counters on that. Places 0 and 1 of the list are the only ones used.
 */
#include "data/matches/MatchData.h"

#include "common/utils/ListSearch.h"
#include "data/matches/MatchRequests.h"
#include "data/user/SignedInUser.h"

Ref<MatchUserData> MatchData::getPlayerByRole(Ref<MatchPlayerRole> role) const
{
    auto players = presentIn(matchUserDataList);
    // If the signed-in user is not first, the first player is taken as the opponent. With only the
    // opponent in the list, AppUser gets place 1, which is out of range, and so a new blank
    // object.
    bool appUserIsFirst = !players.empty() && isSignedIn(players[0]->userId);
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

// Each call adds one win again, so call it once per finished match. A tie raises both counters.
void MatchData::updateMatchesWonInternally()
{
    for (auto role : constantsOf<MatchPlayerRole>())
        if (countsAsWinFor(role))
            getPlayerByRole(role)->incrementMatchesWon();
}

Ref<OrvixRPCObject> MatchData::fromJSONObject(Ref<JSONObject> jsonObject)
{
    BaseOrvixRPCObject::fromJSONObject(jsonObject);
    // Set after the base class has run, so this lookup decides the final value.
    matchUserResult = MatchUserResult::from(jsonObject->getString("matchUserResult"));
    return this;
}

Text MatchData::toString() const
{
    return "MatchData{_matchId=" + Text::of(matchId) + ",_roomId=" + roomId
        + ",_matchUserResult=" + Value(matchUserResult) + ",opponentUserId=" + getOpponent()->userId + "}";
}
