#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class RuntimePakScriptsResponse;

// Asks the server every minute which scripts should run now, and loads those that don't run yet.
class ScriptPakPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Returns an instance that exists as long as the process. It isn't the instance that the application's context
    // creates at every start.
    PROPERTY static Ref<ScriptPakPm> instance();

    // Asks the server at once which scripts should run now.
    void checkRuntimeScripts();

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRuntimePakScriptsResponse(Ref<RuntimePakScriptsResponse> response);

private:
    ON_INIT void init();
    void startPolling();
};
