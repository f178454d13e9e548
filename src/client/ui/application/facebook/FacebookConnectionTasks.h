#pragma once

#include "common/tasks/AbstractTask.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class ConnectToFacebookRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ConnectToFacebookRequest(Text promotionCode = nullptr, Text authToken = nullptr,
        Text clientVersion = nullptr, int timezoneOffset = 0, Text userName = nullptr)
        : promotionCode(promotionCode), authToken(authToken), clientVersion(clientVersion),
          timezoneOffset(timezoneOffset), userName(userName)
    {
    }

    SENT Text promotionCode, authToken, clientVersion;
    SENT int timezoneOffset;
    SENT Text userName;
    // Who asks.
    double transientUserId = NaN;
};

// Finds out who has logged in there.
class LoadFacebookUserIdTask : public AbstractTask {
    CLASS()
public:
    Text fbUserId;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Connects who was connected before, without a question.
class ConnectToFacebookQuietlyTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
