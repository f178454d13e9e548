/*
 * Adapts an ended bet leaderboard to the shared result popup: the constructor stores rank and win,
 * standings() picks the bet level to list, and sendAcknowledgement() reports the leaderboard's id.
 */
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
    // The base class hides the place label at 0, so NO_RANK must not reach it.
    _rank = rank == BetLeaderboard::NO_RANK ? 0 : rank;
    _winAmount = ended->leaderboard->getAppUserTotalWin();
}

std::vector<Standing> BetLeaderboardEndPopup::standings() const
{
    // The player can have the same rank on levels without any spin, for example the last one.
    Ref<BetLeaderboardBetLevel> best;
    // Only a higher score replaces the current choice: with _rank 4, levels at rank 4 score 0,
    // rank 4 score 900 and rank 7 score 950 give the second.
    for (auto& level : presentIn(_ended->leaderboard->betLevels))
        if (auto own = level->getAppUser(); own && own->rank == _rank)
            if (!best || own->score > best->getAppUser()->score)
                best = level;
    return best ? Standing::allOf(best->appUserList) : std::vector<Standing>();
}

Ref<BaseOrvixRPCObject> BetLeaderboardEndPopup::sendAcknowledgement()
{
    return BetLeaderboardTrackingPm::instance->ackLeaderboard(_ended->leaderboard->leaderboardId);
}
