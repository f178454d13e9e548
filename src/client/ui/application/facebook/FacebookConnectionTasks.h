#pragma once

#include "common/tasks/AbstractTask.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class MobileApplicationLoginResponse;
class OrvixRPCError;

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

// Has the player log in to the social network, unless that is so already. It fails when the player cancels.
class FacebookSDKLoginTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<List<Text>> permissions();
    void onLoggedIn();
    void onCancelled();
    void onFailed(int number, Text text);
    void fail(Text text);
    void stopListening();
};

// Finds out who has logged in there.
class LoadFacebookUserIdTask : public AbstractTask {
    CLASS()
public:
    Text fbUserId;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Links the game to the player's account in the social network. If that has a game already, the player goes on with
// that one, for which the application restarts. A task that starts while another one runs ends as that does.
class FacebookMobileConnectionTask : public AbstractTask {
    CLASS()
public:
    // If a popup will report the success, the application restarts only when that has closed.
    explicit FacebookMobileConnectionTask(bool isSuccessReported = false) : _isSuccessReported(isSuccessReported) {}

    void onRpcResponse(Ref<MobileApplicationLoginResponse> response, Ref<ConnectToFacebookRequest> request);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void follow(Ref<ITask> step, Function<void()> next);
    void onLoggedIn();
    void onReceivedAllClientLoginDataFromFacebook();
    void connectThroughServer(Text token);
    bool onRpcError(Ref<OrvixRPCError> error);
    void succeed();
    void fail(Text text) { endFailed(text, true); }
    void endFailed(Text text, bool disconnects);

    static inline Ref<FacebookMobileConnectionTask> _running;
    bool _isSuccessReported;
};

// Connects who was connected before, without a question.
class ConnectToFacebookQuietlyTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
