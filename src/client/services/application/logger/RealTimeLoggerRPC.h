#pragma once

#include "common/tasks/AbstractTask.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class OrvixRPCError;

class ClientLogRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClientLogRequest(double userId = 0, Text logFileId = nullptr, int recordNumber = 0, Text content = "")
        : logFileId(logFileId), recordNumber(recordNumber), content(content), userId(userId)
    {
    }

    SENT Text logFileId;
    SENT int recordNumber;
    SENT Text content;
    SENT double userId;
};

// Sends one chunk of the log. The task also completes if that fails. The chunk is then missing on the server.
class RealTimeLoggerRPC : public AbstractTask {
    CLASS()
public:
    RealTimeLoggerRPC(double userId, Text logFileId, int recordNumber, Text content)
        : userId(userId), logFileId(logFileId), recordNumber(recordNumber), content(content)
    {
    }

    const double userId;
    const Text logFileId;
    const int recordNumber;
    const Text content;
    bool hasArrived = false;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onSent();
    bool onError(Ref<OrvixRPCError> error);
};
