/*
 * Sends the client's log messages to the server. The login response supplies the player's id and
 * name, which are stored and then written into each LogRequest before it is sent. The calls use a
 * single timeout and ignore errors, so a failed report is not passed on to the sender.
 */
#include "services/application/logger/LoggingCommand.h"

#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/ApplicationAssetActivityLogRequest.h"
#include "data/user/User.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

static constinit Log logger(LoggingCommand::record);

static Ref<OrvixRPC> oneAttempt(Text facade, Text method, Ref<OrvixRPCObject> request, int timeout = 60'000)
{
    return make<OrvixRPC>(facade, method, request)->setAttemptTimeouts({timeout})->ignoreErrors();
}

void LoggingCommand::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto user = message->response()->user;
    userId = user->id;
    userName = user->firstName + " " + user->lastName;
}

void LoggingCommand::onLogRequest(Ref<LogRequest> request)
{
    request->userId = userId;
    request->userName = userName;
    // Checked first, so that the text of the request is not built for nothing.
    if (logger.isDebugEnabled())
        logger.debug("Sending log to server: {0}", request->toString());
    oneAttempt(FACADE, "logFromClient", request)->call();
}

void LoggingCommand::onSendLogFileRequest(Ref<SendLogFileRequest> request)
{
    auto call = oneAttempt(FACADE, "sendLogFile", request);
    call->setIsRequestJsonPrintedToLog(false);
    call->call();
}

void LoggingCommand::destroyByContext()
{
    // Forgets the player, so that later requests do not carry the previous id and name.
    userId = 0;
    userName = nullptr;
}

void ApplicationAssetActivityCommand::onLogApplicationAssetActivityRequest(
    Ref<ApplicationAssetActivityLogRequest> trigger)
{
    // Waits 5 seconds at most, instead of the usual 60.
    oneAttempt(FACADE, "logActivity", trigger, 5000)->call();
}
