#pragma once

#include "v00/ui/slot/acetournament/AceTournamentPopups.h"

// Counts down to the start: the first one tells of the players who come, the second speaks the last seconds.
class AceTournamentBeforeStartPopup : public AceTournamentWaitingPopup {
    CLASS()
public:
    AceTournamentBeforeStartPopup(Text postfix, bool modal, bool withDimmer, bool firstPopup);
    void updateView();

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return _withDimmer; }
    void beforeShowPopup() override;
    void popupShown() override;
    void popupHidden() override;

private:
    void init();

    const Text _postfix;
    const bool _withDimmer, _firstPopup;
};
