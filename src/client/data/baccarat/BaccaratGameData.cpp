/*
 * Searches and adds up the bets and players of a baccarat game. The amounts per group first pass
 * through onGroup and then sumOf, while the lookups stop at the first match.
 */
#include "data/baccarat/BaccaratGameData.h"

#include "common/utils/ListSearch.h"

using Bets = Ref<List<Ref<BaccaratBet>>>;

// The member pointer chooses the field to add, so the same loop serves bets and wins.
static double sumOf(const Bets& bets, double TableBet::* amount)
{
    double sum = 0;
    for (auto& bet : presentIn(bets))
        sum += (*bet).*amount;
    return sum;
}

static Bets onGroup(const Bets& bets, const Text& groupName)
{
    return allIn(bets, [&](auto& bet) { return bet.betGroup == groupName; });
}

// Depends on the order of the constants: a new status placed after PlacingBets would count as one
// with cards.
bool BaccaratGameStatus::wereCardsGiveToPlayers() const { return ordinal() > PlacingBets->ordinal(); }

bool BaccaratBet::equals(Ref<BaccaratBet> other) const
{
    return other && betGroup == other->betGroup && betAmount == other->betAmount;
}

Bets BaccaratBet::cloneList(Bets bets)
{
    auto clones = make<List<Ref<BaccaratBet>>>();
    // Each bet is copied as well, so changing an amount in the new list leaves the original bets
    // alone.
    for (auto& bet : presentIn(bets))
        clones->push(bet->clone());
    return clones;
}

double BaccaratBet::getTotalBet(Bets bets) { return sumOf(bets, &TableBet::betAmount); }

Ref<BaccaratBet> BaccaratBet::findBet(Bets bets, Text groupName)
{
    return firstIn(bets, [&](auto& bet) { return bet.betGroup == groupName; });
}

double BaccaratGamePlayerData::getBetAmount(Text groupName) const
{
    // Two bets of 5 and 10 on the group give 15, whereas findBet would return only the first.
    return sumOf(onGroup(bets, groupName), &TableBet::betAmount);
}

double BaccaratGamePlayerData::getWinAmount(Text groupName) const
{
    return sumOf(onGroup(bets, groupName), &TableBet::winAmount);
}

Ref<BaccaratGamePlayerData> BaccaratGameData::getPlayer(double playerId) const
{
    return firstIn(players, [&](auto& player) { return player.userId == playerId; });
}

Ref<BaccaratGamePlayerData> BaccaratGameData::getPlayerAtSeat(int seatNumber) const
{
    return firstIn(players, [&](auto& player) { return player.seatNumber == seatNumber; });
}

Ref<BaccaratGamePlayerData> BaccaratGameData::getAppUser() const
{
    return firstIn(players, [](auto& player) { return player.isAppUser(); });
}

std::vector<Ref<TablePlayerData>> BaccaratGameData::seated() const
{
    auto present = presentIn(players);
    return {present.begin(), present.end()};
}
