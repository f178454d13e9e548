#pragma once

#include "v00/ui/slot/acetournament/AceTournamentPopups.h"

// Counts down to the start of an ace tournament. The first of the two popups plays music; the second announces the last
// seconds.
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
