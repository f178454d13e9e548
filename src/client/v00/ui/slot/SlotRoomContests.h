#pragma once

#include "runtime/Runtime.h"

class IContestSlotRoomHelper;
class MatchData;
class SlotRoomManagerBase;

// The contests in a slot room: tournaments, ace tournaments, matches and leaderboards. During a contest, the main game
// has its own strips. Machines can change those through the room's manager, which all listeners of hooks receive.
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

    // Brings the player back into the contest that the room was entered for. Returns false if there is none.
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
