#pragma once

#include "runtime/Runtime.h"

class IContestSlotRoomHelper;
class MatchData;
class SlotRoomManagerBase;

// Runs the contests in a slot room: tournaments, ace tournaments, matches and leaderboards. During a contest, the main
// game uses different reel strips. Machines can change those by overriding functions of SlotRoomManagerBase.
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
    void onMatchStarting(Ref<MatchData> matchData);
    void onMatchCompleted(Ref<MatchData> matchData);

    void destroy();

private:
    void onEnterRoomWithTournament();
    void onEnterRoomWithAceTournament();
    void onEnterRoomWithMatchState();
    void beginEntry();
    void onTournamentCompletedByUser();
    void prepareForMatch(Ref<MatchData> matchData, bool shouldDrawMatchReels);
    void onMatchesMainPopupShowing();
    void onMatchesMainPopupHiding();
    void startReels(bool shouldDraw);
    void endReels();

    const Ref<SlotRoomManagerBase> _room;
    Ref<IContestSlotRoomHelper> _reels;
    bool _isPausedForMatchPopup = false;
};
