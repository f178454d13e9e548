/*
 * Holds the room's current jackpot data and decides when the server must be asked for newer data.
 * Room login sets the first data and starts the polling. After that, the answers to spins and
 * polls both pass through update(), which rejects superseded jackpots, stores the data, passes on
 * the prize pool and notifies listeners. The polling service calls createDataPollingRequest(),
 * which returns null while spins keep the data fresh, and ends the polling once there is no
 * jackpot.
 */
#include "v00/ui/slot/starjackpot/SlotRoomRaraJackpotPm.h"

#include "com/kelvark/CoreUtils.h"
#include "data/slot/SpinResponse.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "platform/log/Log.h"
#include "pm/RaraJackpotsPm.h"
#include "ui/polling/DataPollingService.h"
#include "v00/ui/slot/SlotRoomManager.h"

static constinit Log logger(SlotRoomRaraJackpotPm::record);

// If the last spin has brought data within this time, no poll is needed.
static constexpr int kFreshMs = 5000;

void SlotRoomRaraJackpotPm::destroy()
{
    logger.info("#$# Destroying");
    instance = nullptr;
    stopPolling();
}

void SlotRoomRaraJackpotPm::stopPolling()
{
    if (auto polling = DataPollingService::instance)
        polling->removeDataPollingScheduler(DataPollingSchedulerId::Scheduler_6_Seconds, this);
}

void SlotRoomRaraJackpotPm::setActiveJackpotOnRoomLogin(Ref<RaraJackpotData> jackpotData)
{
    logger.info("Setting Active Jackpot to {0} and polling data on this instance", jackpotData);
    // Null is stored too. No polling starts then, and a schedule that is still running ends at its
    // next call of createDataPollingRequest().
    raraJackpotData = jackpotData;
    if (!jackpotData)
        return;
    setRequestRaraJackpotId(jackpotData->id);
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_6_Seconds, this);
}

void SlotRoomRaraJackpotPm::setRequestRaraJackpotId(double id)
{
    logger.debug("Changing request Jackpot id from: {0} to: {1}", _requestRaraJackpotId, id);
    _requestRaraJackpotId = id;
}

void SlotRoomRaraJackpotPm::clearRequestJackpotId()
{
    if (double id = std::exchange(_requestRaraJackpotId, 0))
        logger.debug("clearRequestJackpotId: Changing request Jackpot id from: {0} to: 0", id);
}

void SlotRoomRaraJackpotPm::onSpinResponse(Ref<SpinResponse> response)
{
    if (!isJackpotActive() || !response->raraJackpotData)
        return;
    lastSpinResponseTime = CoreUtils::getTimer2();
    update(response->raraJackpotData);
}

Ref<BaseOrvixRPCObject> SlotRoomRaraJackpotPm::createDataPollingRequest()
{
    if (!isJackpotActive()) {
        logger.debug("Removing Jackpot Summary Scheduling");
        stopPolling();
        return nullptr;
    }
    // Subtracting as double keeps the difference from overflowing int. After a spin at 20000, a
    // poll at 25000 is skipped and one at 25001 is due.
    if (toInt32(double(CoreUtils::getTimer2()) - lastSpinResponseTime) <= kFreshMs)
        return nullptr;
    logger.debug("Creating Data Polling Request for RaraJackpot {0}", _requestRaraJackpotId);
    return make<RaraJackpotDataRequest>(SlotRoomManager::instance->roomId(), _requestRaraJackpotId);
}

void SlotRoomRaraJackpotPm::onRaraJackpotDataResponse(Ref<RaraJackpotDataResponse> response)
{
    if (!isJackpotActive() || !response->raraJackpotData || DataPollingService::isAnswerOutdated())
        return;
    // Another room's jackpot would permanently replace the one of this room.
    if (std::isnan(response->roomId) || response->roomId == SlotRoomManager::instance->roomId())
        update(response->raraJackpotData);
}

void SlotRoomRaraJackpotPm::update(Ref<RaraJackpotData> data)
{
    // Both callers have checked that raraJackpotData isn't null. If 7 is current and 8 arrives, 7
    // joins the old ids and 8 is requested from then on. A late answer about 7 is then dropped
    // instead of switching back.
    if (data->id != raraJackpotData->id) {
        if (raraJackpotDataOldIds->contains(data->id))
            return logger.info(
                "Received an old jackpotId = {0}, keeping with existing jackpotId {1}", data->id, raraJackpotData->id);
        raraJackpotDataOldIds->push(raraJackpotData->id);
        setRequestRaraJackpotId(data->id);
    }
    // Stored before the signal, so that listeners that call getRaraJackpotData() see the new data.
    raraJackpotData = data;
    RaraJackpotsPm::instance->updatePrizePool(SlotRoomManager::instance->roomId(), data->prizePool);
    raraJackpotDataPollingDataArrived->dispatch();
}

void SlotRoomRaraJackpotPm::visuallyUpdateAppUserData()
{
    if (isJackpotActive())
        visuallyUpdateAppUserDataSignal->dispatch();
}
