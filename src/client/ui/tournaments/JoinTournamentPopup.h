#pragma once

#include "common/gui/Destroyable.h"
#include "ui/contests/ContestPopup.h"

class JoinTournamentResponse;
class TournamentDefinition;

// Lists the prizes of a tournament by rank in "prizeList". The prizes depend on the player's level.
class TournamentPrizeListView : public Object, public virtual Destroyable {
    CLASS()
public:
    TournamentPrizeListView(Ref<RaraClip> clip, Ref<TournamentDefinition> definition);
    void destroy() override;

private:
    Ref<ContestList> _list;
};

// Tells the player that the server has rejected the request to join a tournament.
class TournamentRejectedPopup : public ContestPopup {
    CLASS()
public:
    TournamentRejectedPopup() { _closePopupOnBackButton = true; }

protected:
    void showImpl() override;
};

// Offers a tournament to the player, and takes players who join into its room. If the popup is closed before the server
// has answered, the answer still counts, because the fee has been paid.
class JoinTournamentPopup : public ContestPopup {
    CLASS()
public:
    // The shortest time in milliseconds between the player's click and the change to the room.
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
