#pragma once

#include "v00/ui/slot/acetournament/AceTournamentPopups.h"

// The popup that is shown between the end of an ace tournament and its results.
class AceTournamentCalculatingResultsPopup : public AceTournamentWaitingPopup {
    CLASS()
public:
    // Loads the package of the end popup, closes this popup, and then calls the function. Calls it even if the package
    // can't be loaded or this popup is already closed.
    void loadEndPopupAndClosePopup(Function<void()> openTournamentEndPopup);

protected:
    void showImpl() override;
    bool shouldInstallDimmer() override { return false; }
    void beforeShowPopup() override;
    void popupHidden() override;
};
