#pragma once

#include "common/tasks/AbstractTask.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

// Asks the server to connect the player to a Facebook account.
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
    // Id of the player who sends the request. It isn't sent to the server.
    double transientUserId = NaN;
};

// Determines the id of the Facebook user who has logged in.
class LoadFacebookUserIdTask : public AbstractTask {
    CLASS()
public:
    Text fbUserId;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Connects the player again without asking, if they were connected before.
class ConnectToFacebookQuietlyTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
