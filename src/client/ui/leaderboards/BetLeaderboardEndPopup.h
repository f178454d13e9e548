#pragma once

#include "ui/leaderboards/LeaderboardEndPopup.h"

class BetLeaderboardLogin;
struct Standing;

// Pays the prizes of all bet levels, and shows the level in which the player has the best rank.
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
