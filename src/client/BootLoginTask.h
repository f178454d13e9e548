#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationBootLoginResponse;
class OrvixRPC;
class OrvixRPCError;
class TaskRace;

// Sends the boot login, which asks the server for everything that must be known before modules load. If the call fails,
// the player sees an error and can try again. If the response can't be processed, the error is logged and the start
// continues.
class BootLoginTask : public AbstractTask {
    CLASS()
public:
    // Shows the error to the player, and sends the request again when the popup is closed.
    void onBootLoginError(Text errorMessage);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void send();
    bool onCallFailed(Ref<OrvixRPCError> error);
    void onResponse(Ref<ApplicationBootLoginResponse> response);
    void processResponse();
    void followTrackedUser(bool isTracked);
    static void applySpecialData(const Text& specialData);
    Ref<TaskRace> createBootScriptTasks(const ApplicationBootLoginResponse& response);
    void onProcessingFailed(Text reason);
    // Completes the task. Further calls have no effect.
    void complete();

    Ref<OrvixRPC> _call;
    double _userId = -1;
    int _failures = 0;
    bool _completed = false;
};
