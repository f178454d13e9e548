#pragma once

#include "ui/contests/ContestPopup.h"
#include "ui/contests/ContestResultPopup.h"

struct Standing;

// Shows the player's rank and prize in a leaderboard that has ended, and the players near them. The result is
// acknowledged when the popup is shown.
class LeaderboardEndPopup : public ContestResultPopup {
    CLASS()
protected:
    // `pakUrl` is the package with the popup's art. If it is null, the package of the game itself is used.
    explicit LeaderboardEndPopup(Text pakUrl);
    UNLISTED virtual std::vector<Standing> standings() const = 0;

    void showImpl() override;
    // Credits the prize at once, because the next spin in a room returns a balance that already includes it.
    void popupShown() override { creditWin(); }

    // The player's rank, or 0 if there is none.
    int _rank = 0;

private:
    void init();
    void onCollectClicked();

    const Text _pakUrl;
    Ref<SmartButton> _collectButton;
};
