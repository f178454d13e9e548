#pragma once

#include "ui/contests/ContestPopup.h"

class TournamentCompletedPopup;
class TournamentData;
class TournamentEndedPopup;
class TournamentLeaderBoardView;
class TournamentType;

// Shows the live standings of a tournament. When it has ended, also shows the player's result.
class TournamentLeaderBoardPopup : public ContestPopup {
    CLASS()
public:
    // The places from which the popup can be opened. They determine its buttons.
    static constexpr const char* DURING_TOURNAMENT = "DuringTournament";
    static constexpr const char* TOURNAMENT_ENDED = "TournamentEnded";
    static constexpr const char* LOBBY = "Lobby";

    // `source` says from where the popup is opened, for example LOBBY. `tournamentType` may be null.
    TournamentLeaderBoardPopup(double tournamentId, Ref<TournamentType> tournamentType, Text source);

    PROPERTY const Text& source() const { return _source; }
    // Leaves the room, and offers the tournament with this definition in the lobby.
    static void playAgainFromRoom(double definitionId);

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void initButtons();
    void onBackToLobbyClicked();
    void onPlayAgainClicked();
    void onTournamentDataArrived();
    void greet(Ref<TournamentData> data);
    void showResult(Ref<TournamentData> data);
    void onTimerTick();

    // The popup that shows the standings now, and is updated when the server sends new ones. When another popup is
    // opened, it replaces this one.
    static inline Ref<TournamentLeaderBoardPopup> _current;

    const double _tournamentId;
    const Ref<TournamentType> _tournamentType;
    const Text _source;
    Ref<TournamentLeaderBoardView> _view;
    Ref<TournamentEndedPopup> _endedPopup;
    Ref<TournamentCompletedPopup> _completedPopup;
    bool _wasCompletedPopupShown = false;
};
