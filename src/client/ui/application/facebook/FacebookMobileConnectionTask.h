#pragma once

#include "common/tasks/AbstractTask.h"

class ConnectToFacebookRequest;
class MobileApplicationLoginResponse;
class OrvixRPCError;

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
