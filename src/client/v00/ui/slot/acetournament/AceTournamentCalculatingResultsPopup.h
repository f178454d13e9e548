#pragma once

#include "v00/ui/slot/acetournament/AceTournamentPopups.h"

class AceTournamentCalculatingResultsPopup : public AceTournamentWaitingPopup {
    CLASS()
public:
    // The function is called when it has gone, also when it had gone before or the package can't be had.
    void loadEndPopupAndClosePopup(Function<void()> openTournamentEndPopup);

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    void beforeShowPopup() override;
    void popupHidden() override;
};
