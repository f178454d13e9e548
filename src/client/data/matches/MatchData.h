#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// How a match has ended for the signed-in player.
class MatchUserResult : public Enum {
    CLASS()
public:
    static Constant<MatchUserResult> Win, Tie, Loss, TechnicalLoss, MatchNotEnded;
    static Ref<MatchUserResult> from(Text name) { return constantNamed<MatchUserResult>(name); }

    bool isTie() const { return Tie.ref() == this; }
    bool isAppUserWin() const { return Win.ref() == this; }
    bool isOpponentWin() const { return Loss.ref() == this || TechnicalLoss.ref() == this; }
};

class MatchPlayerRole : public Enum {
    CLASS()
public:
    static Constant<MatchPlayerRole> AppUser, Opponent;
};

// One of the two players of a match.
class MatchUserData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text playerName;
    RECEIVED Text profileImageUrl;
    RECEIVED int spinRemaining = 0;
    RECEIVED double score = 0;
    RECEIVED double matchWinAmount = 0;
    RECEIVED int spinsPlayed = 0;
    // With the last spin.
    RECEIVED bool wonBooster = false;
    RECEIVED int playerLevelNumber = 0;
    // Against the other one, before this match.
    RECEIVED_AS("matchesWonAgainstOpponent") int matchesWon = 0;

    void incrementMatchesWon() { ++matchesWon; }
};

// A match between the signed-in player and one other, over so many spins each.
class MatchData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double matchId = 0, roomId = 0, userEntryFee = 0;
    RECEIVED Ref<List<Ref<MatchUserData>>> matchUserDataList;
    RECEIVED Ref<MatchUserResult> matchUserResult;

    // One whom the server has left out has no name, score or spins.
    Ref<MatchUserData> getAppUser() const { return getPlayerByRole(MatchPlayerRole::AppUser); }
    Ref<MatchUserData> getOpponent() const { return getPlayerByRole(MatchPlayerRole::Opponent); }
    Ref<MatchUserData> getPlayerByRole(Ref<MatchPlayerRole> role) const;

    bool isMatchCompletedByUser() const { return getAppUser()->spinRemaining == 0; }
    // Also without any result.
    PROPERTY bool finished() const { return !(matchUserResult == MatchUserResult::MatchNotEnded); }
    // Whether the result counts as a won match for that player: a tie does for both.
    bool countsAsWinFor(Ref<MatchPlayerRole> role) const;
    void updateMatchesWonInternally();

    // A result that this version does not know is an error: none would count as an end.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    Text toString() const override;
};

// The match that a player plays in a room, or waits for.
class RoomStateMatch : public BaseOrvixRPCObject {
    CLASS()
public:
    // -1 for none.
    RECEIVED double matchInvitationId = -1;
    RECEIVED Ref<MatchData> matchData;
};

// A player who may be suggested as an opponent.
class MatchUser : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text playerName;
    RECEIVED Text profileImageUrl;
};

// Whom a room suggests as opponents, and when.
class MatchSuggestion : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<MatchUser>>> matchUserList;
    RECEIVED int minLevel = 0;
    // In place of the first interval, for a player who reaches that level in the room.
    RECEIVED int firstTimeEverInSecs = 0;
    // Once the list is used up.
    RECEIVED int defaultIntervalInSecs = 0;
    RECEIVED int suggestionDisplayTimeInMs = 0;
    RECEIVED Ref<List<int>> intervalListInSecs;
};
