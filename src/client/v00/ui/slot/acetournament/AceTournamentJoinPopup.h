#pragma once

#include "ui/contests/ContestPopup.h"

class AceTournamentBetLevelDefinition;
class AceTournamentData;
class AceTournamentDefinition;
class AceTournamentJoinResponse;

// Lets the player choose a bet and join an ace tournament.
class AceTournamentJoinPopup : public ContestPopup {
    CLASS()
public:
    explicit AceTournamentJoinPopup(bool onRoomLogin);

protected:
    void showImpl() override;
    void beforeShowPopup() override;
    void popupHidden() override;

private:
    void init();
    void showFreeEntries();
    void setJoinButtonsResponsive(bool responsive);
    void onJoinClicked(int index, Ref<AceTournamentBetLevelDefinition> level);
    void onJoinAnimationEnded();
    void onJoinResponse(Ref<AceTournamentJoinResponse> response);
    // Closes the popup when both the response has arrived and the animation has ended.
    void closeIfJoined();

    const Ref<AceTournamentDefinition> _definition;
    const bool onRoomLogin;
    // The buttons by the index of their bet level. An entry is null if the clip has no such button.
    const Ref<List<Ref<SmartButton>>> _joinButtons = make<List<Ref<SmartButton>>>();
    bool joinAnimationRunning = false, joinedTournament = false;
    Ref<AceTournamentData> _joinedData;
};
