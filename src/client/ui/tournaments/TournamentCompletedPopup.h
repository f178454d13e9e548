#pragma once

#include "ui/contests/ContestPopup.h"

// Greets, for three seconds, a player who has used up a tournament, or whose time has run out.
class TournamentCompletedPopup : public ContestPopup {
    CLASS()
public:
    // Duration in milliseconds.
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
