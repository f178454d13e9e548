#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestPopup.h"

class JoinTournamentResponse;
class TournamentDefinition;

// The prize of each rank of a tournament, for the player's level, in the list "prizeList".
class TournamentPrizeListView : public Object, public virtual Destroyable {
    CLASS()
public:
    TournamentPrizeListView(Ref<RaraClip> clip, Ref<TournamentDefinition> definition);
    void destroy() override;

private:
    Ref<ContestList> _list;
};

// Tells that the server has not let the player join.
class TournamentRejectedPopup : public ContestPopup {
    CLASS()
public:
    TournamentRejectedPopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;
};

// Presents the offer of a tournament, and takes the player who joins into its room. The answer to a join still counts
// when the popup was closed meanwhile: the fee is paid by then.
class JoinTournamentPopup : public ContestPopup {
    CLASS()
public:
    // Duration in milliseconds.
    static inline int MIN_TIME_BETWEEN_REQUEST_AND_JOIN = 2500;

    JoinTournamentPopup(Ref<TournamentDefinition> definition, double roomId);

    // Leaves the lobby for the room of a tournament.
    UNLISTED static void enterTournamentRoom(double tournamentId, double roomId);

protected:
    void showImpl() override;
    void popupHidden() override;

private:
    void init();
    void showFacts();
    void showTime();

    void onPlayClicked();
    void onJoinRequested(double definitionId);
    void stopWaiting();
    void showOutOfCoins();
    void onJoinTournamentResponse(Ref<JoinTournamentResponse> response);
    void enterRoom();
    void takeScoreAndBalance();

    const Ref<TournamentDefinition> _definition;
    const double _roomId;
    Ref<SmartButton> _playButton;
    Ref<JoinTournamentResponse> _joinResponse;
    int _joinRequestTime = -1;
    bool _leveledUp = false;
};
