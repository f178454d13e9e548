#include "data/firejackpot/FireJackpotLobbyData.h"

#include "common/utils/ListSearch.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"

template <class T> static Ref<List<Ref<T>>> thoseInRoom(const Ref<List<Ref<T>>>& jackpots, double roomId)
{
    return allIn(jackpots, [&](const T& jackpot) { return jackpot.roomIds && jackpot.roomIds->contains(roomId); });
}

void ProgressiveJackpotData::addSeed(double totalBet)
{
    if (!std::exchange(_isSeeded, true))
        prizeAmount += seed * totalBet;
}

Ref<List<Ref<FireJackpotLobbyData>>> AppLoginFireJackpot::getFireJackpotsForRoom(double roomId) const
{
    return thoseInRoom(fireJackpots, roomId);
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
    auto fits = [&](auto& jackpot) { return jackpot.fireJackpotProgramName == name && jackpot.programName == reward; };
    if (auto jackpot = firstIn(fireJackpots, fits))
        jackpot->highestJackpotWinSoFar = progressiveJackpotData->prizeAmount;
}
