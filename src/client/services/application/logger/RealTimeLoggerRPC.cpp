/*
 * Sends one chunk of the log as a remote call and completes the task when the answer or an error
 * comes.
 */
#include "services/application/logger/RealTimeLoggerRPC.h"

#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"

constexpr int kChunkTimeoutMs = 120'000;

void RealTimeLoggerRPC::executeImpl(Ref<ExecutionContext>)
{
    auto call = make<OrvixRPC>(
        "clientLoggingFacade", "persistClientLog", make<ClientLogRequest>(userId, logFileId, recordNumber, content));
    call->setAttemptTimeouts({kChunkTimeoutMs, kChunkTimeoutMs});
    call->setLogEnabled(false);
    call->addCallback({this, &RealTimeLoggerRPC::onSent})->onError({this, &RealTimeLoggerRPC::onError})->ignoreErrors();
    if (!notifyAspect<"RealTimeLoggerRPC.send">(this))
        call->call();
}

void RealTimeLoggerRPC::onSent()
{
    // This must be set before the task completes, because RealTimeLogger reads it in its
    // completion listener to count the characters.
    hasArrived = true;
    dispatchComplete();
}

bool RealTimeLoggerRPC::onError(Ref<OrvixRPCError> error)
{
    Log(record).error("Failed to send RealTimeLoggerRPC. logFileId={0}, recordNumber={1}, rpcError={2}", logFileId,
        recordNumber, error->toString());
    // hasArrived stays false here, so RealTimeLogger doesn't count the chunk.
    dispatchComplete();
    return true;
}
