/*
 * Sends one analytics event per call, filling in the player's id if needed.
 */
#include "pm/RedshiftEventPm.h"

#include "pm/Reports.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"

void RedshiftEventPm::logEvent(Ref<RedshiftEvent> redshiftEvent)
{
    // This text is built before the guarded part runs, so a null event is checked here.
    reportSafely(record, "Could not send message " + (redshiftEvent ? redshiftEvent->eventName : Text()) + " ", [&] {
        if (redshiftEvent->userId == -1)
            redshiftEvent->userId = UserPm::instance->user->id;
        make<OrvixRPC>("redshiftEventFacade", "logEvent", redshiftEvent)->ignoreErrors()->call();
    });
}
