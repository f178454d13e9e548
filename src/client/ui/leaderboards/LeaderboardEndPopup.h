#pragma once

#include "ui/contests/ContestPopup.h"
#include "ui/contests/ContestResultPopup.h"

struct Standing;

// The player's rank and prize in a leaderboard that has ended, among those around. It is acknowledged when it is shown.
class LeaderboardEndPopup : public ContestResultPopup {
    CLASS()
protected:
    // Without a package of its own it takes the game's.
    explicit LeaderboardEndPopup(Text pakUrl);
    UNLISTED virtual std::vector<Standing> standings() const = 0;

    void showImpl() override;
    // At once: in a room, the next spin brings a balance that holds the prize already.
    void popupShown() override { creditWin(); }

    // 0 without one.
    int _rank = 0;

private:
    void init();
    void onCollectClicked();

    const Text _pakUrl;
    Ref<SmartButton> _collectButton;
};
