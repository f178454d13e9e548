#pragma once

#include "common/tasks/AbstractTask.h"

class ConnectToFacebookRequest;
class MobileApplicationLoginResponse;
class OrvixRPCError;

// Connects the game to the player's Facebook account. If that account already has a game, the player continues that
// one, and the application restarts. If another task of this class is running, this one ends with the same result.
class FacebookMobileConnectionTask : public AbstractTask {
    CLASS()
public:
    // `isSuccessReported` says whether a popup will report the success. The application then restarts only after that
    // popup has closed.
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
