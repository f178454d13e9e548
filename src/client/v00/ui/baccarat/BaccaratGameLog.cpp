/*
 * Writes the game's log lines to the local log and, when switched on in LocalDev, also collects
 * them in a buffer for the server. Switching on sends the buffer at once, and each sending
 * schedules the next until logging is switched off or the log is destroyed. BaccaratGameLog adds
 * the names under which the lines are sent and the room's shared instance.
 */
#include "v00/ui/baccarat/BaccaratGameLog.h"

#include "OrvixEnvironment.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/utils/NativeStageMessage.h"
#include "v00/ui/baccarat/pm/BaccaratRoomPm.h"

// The log's lines belong to the table's model, and have the log level that is set for it.
static constinit Log logger(BaccaratRoomPm::record);

static constexpr int kRelayIntervalMs = 1000;

void RemoteGameLog::destroy()
{
    // Drops unsent lines and cancels the pending sending, which would otherwise call a destroyed
    // object.
    _buffer = "";
    TimeoutHelper::clearTimeoutById(std::exchange(_timeoutId, 0));
}

bool RemoteGameLog::isDebugEnabled() const { return logger.isDebugEnabled(); }

void RemoteGameLog::debug(Text logRecord)
{
    // The record is passed as an argument, so braces in it are not read as placeholders.
    logger.debug("{0}", logRecord);
    // Filled only while sending is on, since nothing else empties it during the game.
    if (_remoteLoggingEnabled)
        _buffer += DateFormatUtils::formatTimeMillis() + " - " + logRecord + "\n";
}

void RemoteGameLog::toggleRemoteLogging()
{
    if (OrvixEnvironment::current != OrvixEnvironment::LocalDev)
        return;
    _remoteLoggingEnabled = !_remoteLoggingEnabled;
    NativeStageMessage::showNotification(
        getModuleName() + (_remoteLoggingEnabled ? " Sending Log every second" : " Stopping send log scheduler"),
        ColorKeys::blue);
    // Lines still in the buffer when sending stops are kept, and go out first if it is switched on
    // again.
    if (_remoteLoggingEnabled)
        sendLog();
    else
        TimeoutHelper::clearTimeoutById(std::exchange(_timeoutId, 0));
}

void RemoteGameLog::sendLog()
{
    auto request = make<GenericData>()->add("moduleId", getModuleId())->add("moduleName", getModuleName());
    // Taking the text empties the buffer in the same step, so later lines go into the next
    // request. A request that fails is not repeated.
    auto call = make<OrvixRPC>("localDevLoggingFacade", "appendLog", request->add("text", std::exchange(_buffer, "")));
    // Keeps the sending itself out of the log, where it would appear every second.
    call->setLogEnabled(false);
    call->ignoreErrors()->call();
    if (_remoteLoggingEnabled)
        _timeoutId = TimeoutHelper::invokeLater({this, &RemoteGameLog::sendLog}, kRelayIntervalMs);
}

void BaccaratGameLog::init()
{
    instance = this;
    RemoteGameLog::init();
}

void BaccaratGameLog::destroy()
{
    instance = nullptr;
    RemoteGameLog::destroy();
}
