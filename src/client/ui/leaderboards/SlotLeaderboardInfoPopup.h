#pragma once

#include "ui/contests/ContestPopup.h"

class SlotLeaderboardData;

// The leaders and the prizes of a slot leaderboard, and the way to the player's earlier ones.
class SlotLeaderboardInfoPopup : public ContestPopup {
    CLASS()
public:
    explicit SlotLeaderboardInfoPopup(Ref<SlotLeaderboardData> data);

protected:
    void showImpl() override;

private:
    void init();

    const Ref<SlotLeaderboardData> _data;
};
