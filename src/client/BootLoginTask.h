#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationBootLoginResponse;
class OrvixRPC;
class OrvixRPCError;
class TaskRace;

// Asks the server for all that must be known before modules load. Only a call that fails holds the start: the player
// is told, and can try again. Whatever goes wrong with the answer is logged, and the start goes on.
class BootLoginTask : public AbstractTask {
    CLASS()
public:
    // Tells the player, and calls again when the popup is closed.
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
    // Once, however the processing ends.
    void complete();

    Ref<OrvixRPC> _call;
    double _userId = -1;
    int _failures = 0;
    bool _completed = false;
};
