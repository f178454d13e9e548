/*
 * Builds requests for the server's clientActivityFacade, inside reportSafely(), and sends them
 * through sendActivity(), which gives each call a timeout of 60 seconds.
 */
#include "pm/ClientActivityPm.h"

#include "com/kelvark/CoreUtils.h"
#include "pm/Reports.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "ui/lobby/LobbyType.h"
#include "ui/rooms/SharedRoomManager.h"

static void sendActivity(const char* method, Ref<OrvixRPCObject> request, bool isLogged = true)
{
    auto call = make<OrvixRPC>("clientActivityFacade", method, request);
    // This affects only what the log shows of the request. The server receives it in full either
    // way.
    call->setIsRequestJsonPrintedToLog(isLogged);
    call->setAttemptTimeouts({60'000})->ignoreErrors()->call();
}

static void sendText(const char* method, const Text& message)
{
    reportSafely(ClientActivityPm::record, "Could not log",
        [&] { sendActivity(method, make<GenericData>()->add("message", message)); });
}

void ClientActivityPm::staticLogClientActivity(Ref<ClientActivity> clientActivity)
{
    reportSafely(record, "Could not log ", [&] {
        clientActivity->applicationRunningTime = CoreUtils::getTimer2();
        // One field holds both kinds of place: room 12 is sent as 12, lobby 3 as -3, and 0 means
        // that the player is in neither. An active room takes precedence over the current lobby.
        if (SharedRoomManager::isActive())
            clientActivity->roomOrLobbyId = SharedRoomManager::instance->roomId();
        else
            clientActivity->roomOrLobbyId = LobbyType::current ? -LobbyType::current->id() : 0;
        // This activity contains the id of the player's other account, which must not be logged.
        sendActivity("logClientActivity", clientActivity, clientActivity->activityType != "ConnectedToFacebook");
    });
}

void ClientActivityPm::staticLogClientError(Text message) { sendText("logClientError", message); }

void ClientActivityPm::writeToGameServerLogFile(Text message)
{
    sendText("writeToGameServerLogFile", "<Message>" + message + "</Message>");
}
