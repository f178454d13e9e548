#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The result of a match for the current player.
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

// The state of one player in a match.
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
    // Whether the player has won a booster, which gives an extra prize in the match, with the latest spin.
    RECEIVED bool wonBooster = false;
    RECEIVED int playerLevelNumber = 0;
    // How often the player has won against this opponent before.
    RECEIVED_AS("matchesWonAgainstOpponent") int matchesWon = 0;

    void incrementMatchesWon() { ++matchesWon; }
};

// A match between the current player and an opponent. Both play the same number of spins.
class MatchData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double matchId = 0, roomId = 0, userEntryFee = 0;
    RECEIVED Ref<List<Ref<MatchUserData>>> matchUserDataList;
    RECEIVED Ref<MatchUserResult> matchUserResult;

    // These functions return the state of one of the two players. If the server has not sent that player, they return
    // an object without a name, score or spins.
    Ref<MatchUserData> getAppUser() const { return getPlayerByRole(MatchPlayerRole::AppUser); }
    Ref<MatchUserData> getOpponent() const { return getPlayerByRole(MatchPlayerRole::Opponent); }
    Ref<MatchUserData> getPlayerByRole(Ref<MatchPlayerRole> role) const;

    bool isMatchCompletedByUser() const { return getAppUser()->spinRemaining == 0; }
    // Returns whether the match is finished. Also returns true if there is no result.
    PROPERTY bool finished() const { return !(matchUserResult == MatchUserResult::MatchNotEnded); }
    // Whether the result counts as a victory for this player. A tie counts for both.
    bool countsAsWinFor(Ref<MatchPlayerRole> role) const;
    void updateMatchesWonInternally();

    // Reads the match from the server's JSON. Throws an error if the result is unknown, because the match would
    // otherwise seem to be finished.
    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    Text toString() const override;
};

// The match that the player has started in a room or is waiting for.
class RoomStateMatch : public BaseOrvixRPCObject {
    CLASS()
public:
    // The player's invitation to a match; -1 if the player has not invited anybody.
    RECEIVED double matchInvitationId = -1;
    RECEIVED Ref<MatchData> matchData;
};

// A player whom the room can suggest as an opponent.
class MatchUser : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double userId = 0;
    RECEIVED Text playerName;
    RECEIVED Text profileImageUrl;
};

// The opponents that a room suggests to the player, and how often it does so.
class MatchSuggestion : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<MatchUser>>> matchUserList;
    RECEIVED int minLevel = 0;
    // How long the room waits before it suggests a match for the first time, if the player reached the necessary level
    // in this room. In all other cases, the first interval in `intervalListInSecs` is used.
    RECEIVED int firstTimeEverInSecs = 0;
    // The interval between suggestions when all those in `intervalListInSecs` were used.
    RECEIVED int defaultIntervalInSecs = 0;
    RECEIVED int suggestionDisplayTimeInMs = 0;
    RECEIVED Ref<List<int>> intervalListInSecs;
};
