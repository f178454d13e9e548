/*
 * Stores the activities of the latest response, replacing the earlier ones even if nobody took
 * them, and hands them out once.
 */
#include "v00/ui/slot/playerjourney/SlotRoomPlayerJourneyPm.h"

#include "data/lobby/RoomLoginResponse.h"
#include "data/playerjourney/PlayerJourneyActivityData.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"

static constinit Log logger(SlotRoomPlayerJourneyPm::record);

void SlotRoomPlayerJourneyPm::onRoomLoginResponse(Ref<RoomLoginResponse> response)
{
    _activities = response->playerJourneyActivities;
}

void SlotRoomPlayerJourneyPm::onSpinResponse(Ref<SpinResponse> response)
{
    _activities = response->playerJourneyActivities;
}

Ref<List<Ref<PlayerJourneyActivityData>>> SlotRoomPlayerJourneyPm::takeActivities()
{
    // Compares the list taken before with the current one. After a response with list A, the first
    // call finds another value in _taken and returns A; the second finds A and returns null.
    return std::exchange(_taken, _activities) == _activities ? nullptr : _activities;
}

void SlotRoomPlayerJourneyPm::destroy()
{
    logger.info("#$# Destroying");
    if (instance == this)
        instance = nullptr;
}
