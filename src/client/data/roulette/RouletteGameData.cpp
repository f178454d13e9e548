/*
 * Finds players and bets in a game of roulette by linear search, adds up wins and adds new bets.
 */
#include "data/roulette/RouletteGameData.h"

#include "common/utils/ListSearch.h"

double RouletteGamePlayerData::winAmount() const
{
    // New bets carry -1 as their win, so adding them without the check would lower the sum.
    double sum = 0;
    for (auto& bet : presentIn(bets))
        if (bet->hasWin())
            sum += bet->winAmount;
    return sum;
}

Ref<RouletteBet> RouletteGamePlayerData::getBet(Text betGroup) const
{
    return firstIn(bets, [&](auto& bet) { return bet.betGroup == betGroup; });
}

Ref<RouletteBet> RouletteGamePlayerData::addNewBet(Text betGroup, double betAmount)
{
    if (getBet(betGroup))
        throw Error("Bet already exists");
    // Written as a negation so that NaN is rejected too.
    if (!(betAmount > 0))
        throw Error("Bet must be > 0");
    if (!bets)
        clearBets();
    // Changes the list in place, so other states that share it see the bet as well.
    bets->push(make<RouletteBet>(betGroup, betAmount, -1));
    return bets->last();
}

Ref<RouletteGamePlayerData> RouletteGameData::getPlayerById(double userId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == userId; });
}

Ref<RouletteGamePlayerData> RouletteGameData::getPlayerAtSeat(int seatNumber) const
{
    return firstIn(players, [&](auto& player) { return player.seatNumber == seatNumber; });
}

Ref<RouletteGamePlayerData> RouletteGameData::getAppUser() const
{
    return firstIn(players, [](auto& player) { return player.isAppUser(); });
}
