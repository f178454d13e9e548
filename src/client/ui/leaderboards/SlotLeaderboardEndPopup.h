/*
 * Declares the slot variant of the result popup, which takes the rank, the win, the rows and the
 * acknowledged id from one SlotLeaderboardData.
 */
#pragma once

#include "ui/leaderboards/LeaderboardEndPopup.h"

class SlotLeaderboardData;
struct Standing;

// Shows the player's result in a slot leaderboard.
class SlotLeaderboardEndPopup : public LeaderboardEndPopup {
    CLASS()
public:
    explicit SlotLeaderboardEndPopup(Ref<SlotLeaderboardData> data);

protected:
    UNLISTED std::vector<Standing> standings() const override;
    Ref<BaseOrvixRPCObject> sendAcknowledgement() override;

private:
    const Ref<SlotLeaderboardData> _data;
};
