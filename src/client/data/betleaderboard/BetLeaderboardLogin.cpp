/*
 * Tells whether a leaderboard is running, which level a bet belongs to and how the signed-in
 * player has done. The total win and best rank both go through ownRowsOf, which collects the
 * player's rows from the levels.
 */
#include "data/betleaderboard/BetLeaderboardLogin.h"

#include "GameClock.h"
#include "common/utils/ListSearch.h"
#include "data/user/SignedInUser.h"

static double now() { return GameClock::availableNow(); }

bool BetLeaderboardPlayer::isAppUser() const { return isSignedIn(userId); }

Ref<BetLeaderboardPlayer> BetLeaderboardBetLevel::getAppUser() const
{
    return firstIn(appUserList, [](auto& player) { return player.isAppUser(); });
}

bool BetLeaderboard::started() const { return startTime <= now(); }
// The comparison is strict, so the leaderboard still counts as active at the exact moment of
// endTime.
bool BetLeaderboard::ended() const { return endTime < now(); }

template <class Level> static Ref<Level> levelOfBet(const Ref<List<Ref<Level>>>& list, double bet)
{
    auto levels = presentIn(list);
    Ref<Level> chosen = levels.empty() ? nullptr : levels.back();
    // Later matches replace earlier ones, so the levels must be sorted by rising minBet. With 10,
    // 100 and 1000, a bet of 250 gets the level of 100, but a bet of 5 gets that of 1000.
    for (auto& level : levels)
        if (level->minBet <= bet)
            chosen = level;
    return chosen;
}

Ref<BetLeaderboardBetLevel> BetLeaderboard::getBetLevelByBetAmount(double bet) const
{
    return levelOfBet(betLevels, bet);
}

Ref<BetLeaderboardDefinitionBetLevel> BetLeaderboardDefinition::getBetLevelByBetAmount(double bet) const
{
    return levelOfBet(betLevels, bet);
}

static std::vector<Ref<BetLeaderboardPlayer>> ownRowsOf(const BetLeaderboard& leaderboard)
{
    std::vector<Ref<BetLeaderboardPlayer>> rows;
    for (auto& level : presentIn(leaderboard.betLevels))
        for (auto& player : presentIn(level->appUserList))
            if (player->isAppUser())
                rows.push_back(player);
    return rows;
}

double BetLeaderboard::getAppUserTotalWin() const
{
    double total = 0;
    for (auto& row : ownRowsOf(*this)) {
        // Written as a negation to catch NaN too, which a test for less than 0 would miss.
        if (!(row->winAmount >= 0))
            return -1;
        total += row->winAmount;
    }
    return total;
}

int BetLeaderboard::getAppUserBestRank() const
{
    // The lowest rank wins, so NO_RANK remains if the player has no row.
    int best = NO_RANK;
    for (auto& row : ownRowsOf(*this))
        best = std::min(best, row->rank);
    return best;
}
