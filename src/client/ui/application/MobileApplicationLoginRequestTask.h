#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationLoginRequest;
class ApplicationLoginResponseMessage;
class MobileApplicationLoginResponse;
class OrvixRPCError;
class ProgressEvent;

// Logs in to the game, and hands the answer to the whole application: first to those who must hear of it in an order,
// then as a message of the context. It may be executed again after it, or what follows it, has failed. When the server
// no longer knows this version of the program it never ends: the player must get a new one.
class MobileApplicationLoginRequestTask : public AbstractTask {
    CLASS()
public:
    void loadStaticDataOnApplicationLoginResponse(
        Ref<MobileApplicationLoginResponse> applicationLoginResponse, Ref<ApplicationLoginRequest> request);
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    ON_INIT void init();
    INJECT Function<void(Ref<Object>)> dispatchMessage;
};
