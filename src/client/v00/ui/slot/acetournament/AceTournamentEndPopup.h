#pragma once

#include "ui/contests/ContestPopup.h"
#include "ui/contests/ContestResultPopup.h"

class AceTournamentData;

// Shows the player's rank and prize at the end of an ace tournament. The prize is acknowledged and credited when the
// popup opens.
class AceTournamentEndPopup : public ContestResultPopup {
    CLASS()
public:
    AceTournamentEndPopup(Ref<AceTournamentData> tournamentData, Function<void()> joinNewTournamentFunction);
    // Returns the URL of the package with the popup's clip.
    UNLISTED static Text packageOf(Ref<AceTournamentData> data);

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeHidePopupAnimationStarts() override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    void init();
    void initButtons();
    void onCollectClicked();
    void offerToPlayAgain();

    const Ref<AceTournamentData> _tournamentData;
    const Function<void()> _joinNewTournament;
    int _rank = 0;
    double _score = 0;
    Ref<SmartButton> _collectButton, _playAgainButton;
    Ref<RaraClip> _buttonsPanel;
};
