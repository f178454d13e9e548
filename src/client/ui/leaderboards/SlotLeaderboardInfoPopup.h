#pragma once

#include "ui/contests/ContestPopup.h"

class SlotLeaderboardData;

// Shows the leaders and the prizes of a slot leaderboard. A button opens the list of earlier leaderboards.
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
