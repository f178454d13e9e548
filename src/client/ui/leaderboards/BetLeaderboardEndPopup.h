#pragma once

#include "ui/leaderboards/LeaderboardEndPopup.h"

class BetLeaderboardLogin;
struct Standing;

// Pays for all bet levels, and shows the one with the player's best rank.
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
