/*
 * Searches the fire jackpots by room, id or program name, and updates the win amounts that they
 * show from progressive jackpot data.
 */
#include "data/firejackpot/FireJackpotLobbyData.h"

#include "common/utils/ListSearch.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"

void ProgressiveJackpotData::addSeed(double totalBet)
{
    // The exchange sets the flag and returns its old value. With a seed of 0.5 and a total bet of
    // 200, the first call adds 100 and later calls add nothing.
    if (!std::exchange(_isSeeded, true))
        prizeAmount += seed * totalBet;
}

Ref<List<Ref<FireJackpotLobbyData>>> AppLoginFireJackpot::getFireJackpotsForRoom(double roomId) const
{
    // A jackpot without a list of rooms belongs to no room.
    return allIn(fireJackpots, [&](auto& jackpot) { return jackpot.roomIds && jackpot.roomIds->contains(roomId); });
}

Ref<FireJackpotLobbyData> AppLoginFireJackpot::getFireJackpotById(double id) const
{
    return firstIn(fireJackpots, [&](auto& jackpot) { return jackpot.id == id; });
}

Ref<FireJackpotLobbyData> AppLoginFireJackpot::getFireJackpotByProgramName(Text programName) const
{
    return firstIn(fireJackpots, [&](auto& jackpot) { return jackpot.fireJackpotProgramName == programName; });
}

void AppLoginFireJackpot::updateWinSoFar(Ref<ProgressiveJackpotData> progressiveJackpotData)
{
    Text name = ApplicationFireJackpotPm::extractFireJackpotNameFromProgressiveData(progressiveJackpotData);
    Text reward = ApplicationFireJackpotPm::extractRewardNameFromProgressiveData(progressiveJackpotData);
    if (reward.isNull())
        return;
    // Both names must match, because entries can share a fire jackpot and differ only in their
    // reward.
    auto fits = [&](auto& jackpot) { return jackpot.fireJackpotProgramName == name && jackpot.programName == reward; };
    // The new amount replaces the old one even if it is lower.
    if (auto jackpot = firstIn(fireJackpots, fits))
        jackpot->highestJackpotWinSoFar = progressiveJackpotData->prizeAmount;
}
