#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class RuntimePakScriptsResponse;

// Asks the server each minute for scripts that shall run now, and loads those that don't yet.
class ScriptPakPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // One beside that of the context, for the whole process.
    PROPERTY static Ref<ScriptPakPm> instance();

    // Asks at once.
    void checkRuntimeScripts();

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onRuntimePakScriptsResponse(Ref<RuntimePakScriptsResponse> response);

private:
    ON_INIT void init();
    void startPolling();
};
