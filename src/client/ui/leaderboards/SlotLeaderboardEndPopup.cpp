/*
 * Fills the shared result popup from one SlotLeaderboardData: the player's entry gives rank and
 * win, the whole data gives the rows, and its id is acknowledged.
 */
#include "ui/leaderboards/SlotLeaderboardEndPopup.h"

#include "data/leaderboards/SlotLeaderboardData.h"
#include "pm/SlotLeaderboardTrackingPm.h"
#include "pm/UserPm.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/BetLeaderboardEndPopup.h"

SlotLeaderboardEndPopup::SlotLeaderboardEndPopup(Ref<SlotLeaderboardData> data)
    : LeaderboardEndPopup(data->endPopupPakUrl), _data(data)
{
    // Without an entry for the player, _rank stays 0 and no place is shown.
    if (auto player = data->getPlayer(UserPm::instance->user->id)) {
        _rank = player->rank;
        _winAmount = player->winAmount;
    }
}

std::vector<Standing> SlotLeaderboardEndPopup::standings() const { return Standing::allOf(*_data); }

Ref<BaseOrvixRPCObject> SlotLeaderboardEndPopup::sendAcknowledgement()
{
    return SlotLeaderboardTrackingPm::instance->acknowledgeEndedLeaderboard(_data->id);
}
