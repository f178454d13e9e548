#include "v00/ui/slot/features/firejackpot/SlotRoomFireJackpotPm.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/ListSearch.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "ui/fireJackpot/FireJackpot.h"

static constinit Log logger(SlotRoomFireJackpotPm::record);

void SlotRoomFireJackpotPm::destroy()
{
    logger.info("#$# Destroying");
    _fireJackpots = nullptr;
    _fireJackpotSpinData = nullptr;
    _fireJackpotUpdated->removeAll();
    instance = nullptr;
}

void SlotRoomFireJackpotPm::onRoomLoginResponse(Ref<SlotRoomLoginResponse> response)
{
    _fireJackpotSpinData = nullptr;
    _fireJackpots = response->fireJackpots;
}

void SlotRoomFireJackpotPm::onSpinResponse(Ref<SpinResponse> response)
{
    _fireJackpotSpinData = response->fireJackpotSpinData;
    if (_fireJackpotSpinData)
        _fireJackpotUpdated->dispatch(_fireJackpotSpinData);
}

// ---- The jackpots ----

Ref<List<Ref<FireJackpot>>> SlotRoomFireJackpotPm::fireJackpots()
{
    if (notifyAspect<"SlotRoomFireJackpotPm.fireJackpots">(this))
        return replacedResult<Ref<List<Ref<FireJackpot>>>>();
    return _fireJackpots;
}

Ref<List<double>> SlotRoomFireJackpotPm::getFireJackpotIds()
{
    if (notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotIds">(this))
        return replacedResult<Ref<List<double>>>();
    auto ids = make<List<double>>();
    for (auto& jackpot : presentIn(_fireJackpots))
        ids->push(jackpot->id);
    return ids->isEmpty() ? nullptr : ids;
}

bool SlotRoomFireJackpotPm::isJackpotActive(Ref<FireJackpot> jackpot)
{
    if (notifyAspect<"SlotRoomFireJackpotPm.isJackpotActive">(this, jackpot))
        return replacedResult<bool>();
    return bool(jackpot);
}

Ref<FireJackpot> SlotRoomFireJackpotPm::getFireJackpotById(double id)
{
    if (notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotById">(this, id))
        return replacedResult<Ref<FireJackpot>>();
    return firstIn(_fireJackpots, [&](const FireJackpot& jackpot) { return jackpot.id == id; });
}

Ref<FireJackpot> SlotRoomFireJackpotPm::getFireJackpotByName(Text programName)
{
    if (notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotByName">(this, programName))
        return replacedResult<Ref<FireJackpot>>();
    for (auto& jackpot : presentIn(_fireJackpots))
        if (jackpot->programName == programName && isJackpotActive(jackpot))
            return jackpot;
    return nullptr;
}

Ref<FireJackpot> SlotRoomFireJackpotPm::getFireJackpotByRewardData(Ref<FireJackpotRewardData> fireJackpotRewardData)
{
    if (notifyAspect<"SlotRoomFireJackpotPm.getFireJackpotByRewardData">(this, fireJackpotRewardData))
        return replacedResult<Ref<FireJackpot>>();
    return getFireJackpotById(fireJackpotRewardData->fireJackpotId);
}

// ---- The last spin ----

Ref<FireJackpotRewardData> SlotRoomFireJackpotPm::getWinningRewardForFireJackpot(Text fireJackpotProgramName)
{
    if (notifyAspect<"SlotRoomFireJackpotPm.getWinningRewardForFireJackpot">(this, fireJackpotProgramName))
        return replacedResult<Ref<FireJackpotRewardData>>();
    if (!_fireJackpotSpinData) {
        logger.debug("getWinningRewardForFireJackpot - no fireJackpotSpinData");
        return nullptr;
    }
    auto jackpot = getFireJackpotByName(fireJackpotProgramName);
    return firstIn(_fireJackpotSpinData->winningRewards,
        [&](const FireJackpotRewardData& reward) { return jackpot && reward.fireJackpotId == jackpot->id; });
}

Ref<Signal<Ref<FireJackpotSpinData>>> SlotRoomFireJackpotPm::fireJackpotUpdated()
{
    if (notifyAspect<"SlotRoomFireJackpotPm.fireJackpotUpdated">(this))
        return replacedResult<Ref<Signal<Ref<FireJackpotSpinData>>>>();
    return _fireJackpotUpdated;
}
