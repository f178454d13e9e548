#pragma once

#include "common/tasks/AbstractTask.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class MobileApplicationLoginResponse;

class ConnectToAppleRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ConnectToAppleRequest(Text promotionCode = nullptr, Text clientVersion = nullptr, int timezoneOffset = 0,
        Text userName = nullptr, Text appleUserId = nullptr, Text appleFullName = nullptr, Text appleEmail = nullptr)
        : promotionCode(promotionCode), clientVersion(clientVersion), timezoneOffset(timezoneOffset),
          userName(userName), appleUserId(appleUserId), appleFullName(appleFullName), appleEmail(appleEmail)
    {
    }

    SENT Text promotionCode, clientVersion;
    SENT int timezoneOffset;
    SENT Text userName, appleUserId, appleFullName, appleEmail;
    // The id of the player who was signed in before.
    double transientUserId = NaN;
};

// Signs the player in with an Apple account and links the game to it.
class AppleSignInTask : public AbstractTask {
    CLASS()
public:
    static bool isUserAlreadyConnnectedToApple();

    // Whether the player has cancelled. The task then completes without a link.
    bool canceled = false;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void stopListening();
    void onSignedIn();
    void onSignInFailed(Text reason);
    void onRpcResponse(Ref<MobileApplicationLoginResponse> response, Ref<ConnectToAppleRequest> request);
};
