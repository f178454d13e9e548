#pragma once

#include "ui/leaderboards/LeaderboardEndPopup.h"

class BetLeaderboardLogin;
struct Standing;

// Shows the result of a leaderboard with several bet levels. It pays the prizes of all levels, but only shows the one
// in which the player has the best rank. Among equal ranks, this is the one with the highest score.
class BetLeaderboardEndPopup : public LeaderboardEndPopup {
    CLASS()
public:
    explicit BetLeaderboardEndPopup(Ref<BetLeaderboardLogin> ended);

protected:
    UNLISTED std::vector<Standing> standings() const override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    const Ref<BetLeaderboardLogin> _ended;
};
