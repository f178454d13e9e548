#pragma once

#include "ui/contests/ContestPopup.h"

class AceTournamentBetLevelDefinition;
class AceTournamentData;
class AceTournamentDefinition;
class AceTournamentJoinResponse;

// Lets the player choose a bet and join.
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
    // Whichever of the answer and the animation is last.
    void closeIfJoined();

    const Ref<AceTournamentDefinition> _definition;
    const bool onRoomLogin;
    // By the index of the level; null where the art has none.
    const Ref<List<Ref<SmartButton>>> _joinButtons = make<List<Ref<SmartButton>>>();
    bool joinAnimationRunning = false, joinedTournament = false;
    Ref<AceTournamentData> _joinedData;
};
