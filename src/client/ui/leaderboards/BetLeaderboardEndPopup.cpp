#include "ui/leaderboards/BetLeaderboardEndPopup.h"

#include "common/utils/ListSearch.h"
#include "data/betleaderboard/BetLeaderboardLogin.h"
#include "services/betleaderboard/BetLeaderboardTrackingPm.h"
#include "ui/contests/ContestRows.h"
#include "ui/leaderboards/SlotLeaderboardEndPopup.h"

BetLeaderboardEndPopup::BetLeaderboardEndPopup(Ref<BetLeaderboardLogin> ended)
    : LeaderboardEndPopup(ended->endPopupPakUrl), _ended(ended)
{
    int rank = ended->leaderboard->getAppUserBestRank();
    _rank = rank == BetLeaderboard::NO_RANK ? 0 : rank;
    _winAmount = ended->leaderboard->getAppUserTotalWin();
}

std::vector<Standing> BetLeaderboardEndPopup::standings() const
{
    auto best = firstIn(_ended->leaderboard->betLevels,
        [&](auto& level) { return level.getAppUser() && level.getAppUser()->rank == _rank; });
    return best ? Standing::allOf(best->appUserList) : std::vector<Standing>();
}

Ref<BaseOrvixRPCObject> BetLeaderboardEndPopup::sendAcknowledgement()
{
    return BetLeaderboardTrackingPm::instance->ackLeaderboard(_ended->leaderboard->leaderboardId);
}
