#pragma once

#include "ui/contests/ContestPopup.h"

// Shown for three seconds when the player has used all spins of a tournament, or when its time has run out.
class TournamentCompletedPopup : public ContestPopup {
    CLASS()
public:
    // How long the popup is shown, in milliseconds.
    static constexpr int CLOSE_POPUP_TIMEOUT = 3000;

    explicit TournamentCompletedPopup(bool completed);

protected:
    void showImpl() override;
    void popupShown() override;
    void beforeClosePopup() override;
    bool shouldInstallDimmer() override { return false; }

private:
    void init();

    const bool _completed;
    unsigned _closeTimeoutId = 0;
};
