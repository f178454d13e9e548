#pragma once

#include "runtime/Runtime.h"

class IContestSlotRoomHelper;
class MatchData;
class RoomState;
class SlotRoomManagerBase;

// Runs the contests in a slot room: tournaments, ace tournaments, matches and leaderboards. During a contest, the main
// game uses different reel strips. Machines can change those by overriding functions of SlotRoomManagerBase.
//
// A contest leaves the machine as it was. On the server, it has a room state of its own. If a match begins in the open
// room, the client keeps the state of the player's own game until the match has ended. If the room was entered for a
// contest, only the server knows that state, so the room is entered again.
class SlotRoomContests : public Object {
    CLASS()
public:
    explicit SlotRoomContests(Ref<SlotRoomManagerBase> room) : _room(std::move(room)) {}

    bool isDuringTournament();
    bool isDuringAceTournament();
    bool isDuringMatch();

    // ---- When the room is built ----
    void initMatchRelated();
    void initTournamentsRelated();
    void initAceTournamentRelated();
    void initLeaderboardRelated();
    void initBetLeaderboardRelated();

    // Continues the contest for which the player has entered the room. Returns false if there is none.
    bool enter();
    void onTournamentCompletedByUser();
    void onMatchStarting(Ref<MatchData> matchData);
    // Shows the match's players, and the reel strips for matches.
    void prepareForMatch(Ref<MatchData> matchData, bool shouldDrawMatchReels);
    void onMatchCompleted(Ref<MatchData> matchData);
    void onMatchesMainPopupShowing();
    void onMatchesMainPopupHiding();
    // If the room was entered for a match that has ended, enters it again for the player's own game, and returns true.
    bool returnToOwnGame();

    void destroy();

private:
    void onEnterRoomWithTournament();
    void onEnterRoomWithAceTournament();
    void onEnterRoomWithMatchState();
    void beginEntry();
    void restoreOwnGame();
    // Enters the room for the player's own game, as soon as no popup is open.
    void enterAgain();
    void startReels(bool shouldDraw);
    void endReels();

    const Ref<SlotRoomManagerBase> _room;
    Ref<IContestSlotRoomHelper> _reels;
    // The state of the player's own game while a match is played that has begun in the open room. Otherwise null.
    Ref<RoomState> _ownGame;
    // Whether the room was entered during a match, so that its login has not brought the state of the own game.
    bool _isEnteredForMatch = false;
    bool _isPausedForMatchPopup = false;
};
