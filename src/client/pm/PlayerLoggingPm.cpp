/*
 * Builds a request from the message and its domain and sends it without a callback, so the caller
 * learns nothing of the outcome.
 */
#include "pm/PlayerLoggingPm.h"

#include "pm/Reports.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"

void PlayerLoggingPm::logEvent(Text message, Text domain)
{
    reportSafely(record, "Could not send message " + message + " ", [&] {
        auto request = make<GenericData>()->add("message", message)->add("domain", domain);
        make<OrvixRPC>("userFacade", "logPlayerEvent", request)->ignoreErrors()->call();
    });
}
