#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationLoginRequest;
class ApplicationLoginResponse;
class ApplicationLoginResponseMessage;
class IDFAService;
class MobileAppsFlyerService;
class MobileApplicationLoginRequest;
class MobileApplicationLoginResponse;
class OrvixRPCError;
class PromotionPm;

// Logs in to the game and passes the response to the whole application: first to listeners that need a fixed order,
// then as a message that every model can handle. The task can be executed again if the login or a later step has
// failed. If the server no longer supports this version of the program, the task never ends, because the player has to
// update.
class MobileApplicationLoginRequestTask : public AbstractTask {
    CLASS()
public:
    void loadStaticDataOnApplicationLoginResponse(
        Ref<MobileApplicationLoginResponse> applicationLoginResponse, Ref<ApplicationLoginRequest> request);
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

protected:
    void executeImpl(Ref<ExecutionContext>) override { dispatchLoginRequest(); }

private:
    ON_INIT void init();

    void dispatchLoginRequest();
    Ref<MobileApplicationLoginRequest> createRequest() const;
    void onLoginProgress(Ref<ProgressEvent> event);
    bool onLoginRequestRPCFailed(Ref<OrvixRPCError> error);
    void onAnswer(Value answer, Ref<ApplicationLoginRequest> request);
    void deliver(Ref<ApplicationLoginResponse> response);
    void dispatchApplicationLoginResponse(Ref<ApplicationLoginResponse> response);

    INJECT Ref<MobileAppsFlyerService> appsFlyerService;
    INJECT Ref<IDFAService> idfaService;
    INJECT Ref<PromotionPm> promotionPm;
    INJECT Function<void(Ref<Object>)> dispatchMessage;

    unsigned _completion = 0;
};
