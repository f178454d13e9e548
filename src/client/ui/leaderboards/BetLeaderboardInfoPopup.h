#pragma once

#include "ui/contests/ContestPopup.h"

class BetLeaderboardBetLevel;
class BetLeaderboardMoreDataResponse;
class ContestRows;

// Shows the leaders and the prizes of one bet level, which it requests from the server.
class BetLeaderboardInfoPopup : public ContestPopup {
    CLASS()
public:
    BetLeaderboardInfoPopup(Text pakUrl, double leaderboardId, Ref<BetLeaderboardBetLevel> level);

protected:
    void showImpl() override;

private:
    void init();
    void onMoreData(Ref<BetLeaderboardMoreDataResponse> response);

    const Text _pakUrl;
    const double _leaderboardId;
    const Ref<BetLeaderboardBetLevel> _level;
    Ref<ContestRows> _leaders;
    Ref<ContestList> _prizes;
};
