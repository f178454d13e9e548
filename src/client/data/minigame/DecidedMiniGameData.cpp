/*
 * Reads the outcome of mini-games from data that already contains it. Nothing is drawn at random
 * here: the functions follow the received prizes, spins or picks to the prize or the mini-game
 * that the player wins.
 */
#include "data/minigame/DecidedMiniGameData.h"

#include "common/utils/ListSearch.h"
#include "data/prizewheel/PrizeWheelPrize.h"

// ---- One prize of a set ----

double InstantPayoutPrize::computeWinAmount(double bet) const
{
    // Coins are a fixed sum, while other prizes are multiples of the bet. With an amount of 5 and
    // a bet of 200, that is 5 or 1000. A mini-game pays nothing by itself.
    return isMiniGame() ? 0 : prizeType == InstantPayoutPrizeType::Coins ? amount : amount * bet;
}

Ref<InstantPayoutPrize> InstantPayoutMiniGameData::winningPrize() const
{
    return prizes ? prizes->valueAt(prizeIndex).as<InstantPayoutPrize>() : nullptr;
}

Text InstantPayoutMiniGameData::prizeProgramName() const
{
    return winningPrize() ? winningPrize()->programName : nullptr;
}
bool InstantPayoutMiniGameData::winsMiniGame() const { return winningPrize() && winningPrize()->isMiniGame(); }

// ---- The wheel ----

Ref<PrizeWheelPrize> PrizeWheelMiniGameData::getWinningPrizeBySpinIndex(int spinIndex) const
{
    // NaN equals no id, so without a list of ids no prize is found.
    double id = winningPrizeIds ? winningPrizeIds->valueAt(spinIndex).toNumber() : NaN;
    return firstIn(prizes, [&](const PrizeWheelPrize& prize) { return prize.id == id; });
}

int PrizeWheelMiniGameData::getWinningPrizeIndexBySpinIndex(int spinIndex) const
{
    auto prize = getWinningPrizeBySpinIndex(spinIndex);
    return prize ? prizes->indexOf(prize) : -1;
}

Ref<MiniGameSessionData> PrizeWheelMiniGameData::wonSession() const
{
    // Goes through the spins until one has no prize. The first mini-game prize ends the search,
    // and the session is the first in its list, whichever spin won it.
    for (int spin = 0; auto prize = getWinningPrizeBySpinIndex(spin); ++spin)
        if (prize->prizeType == PrizeWheelPrizeType::MiniGame)
            return firstIn(prizedMiniGameSessionDatas, [](auto&) { return true; });
    return nullptr;
}

// ---- Scratch cards ----

Ref<ScratchCardSymbolDefinition> ScratcherMiniGameData::getSymbolDefinitionByName(Text name) const
{
    return firstIn(symbolDefinitions, [&](const ScratchCardSymbolDefinition& symbol) { return symbol.name == name; });
}

Ref<MiniGameSessionData> ScratcherMiniGameData::wonSession() const
{
    auto symbol = getWinningSymbolDefinition();
    // The session counts only if the winning symbol is defined and stands for a mini-game.
    return symbol && symbol->isMiniGame() ? prizedMiniGameSessionData : nullptr;
}

// ---- Gift boxes ----

Ref<MiniGameSessionData> PickAndWinMiniGameData::wonSession() const
{
    int picks = initialPicks, symbols = 0;
    for (auto& prize : presentIn(prizes)) {
        // Checked before the pick is used up, so a symbol found with the last pick still counts.
        if (prize->isMiniGame() && ++symbols == symbolCountToWinMiniGame)
            return prizedMiniGameSessionData;
        // Each prize costs one pick, and a PlusPick adds its amount. With 2 picks, a PlusPick of 1
        // leaves 2 and a Win then leaves 1, so a third prize is reached. Two Wins leave 0 and end
        // the game before it.
        picks = toInt32(picks - 1. + (prize->isPlusPick() ? prize->amount : 0));
        if (picks <= 0 || prize->isTerminator())
            break;
    }
    return nullptr;
}
