#pragma once

#include "data/app/ApplicationDeployment.h"
#include "data/app/ModuleLibrary.h"
#include "data/app/ScriptPak.h"

// The first that the server hears of a start.
class ApplicationBootLoginRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // Who played here last; -1 for nobody.
    SENT double userId = -1;
    SENT Text platform;
    SENT Text version;
};

// What has to be settled before the modules are loaded.
class ApplicationBootLoginResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The last one of this process.
    static inline Ref<ApplicationBootLoginResponse> Response;

    // The server wants this program's log.
    RECEIVED bool isTrackedUser = false;
    RECEIVED Ref<List<Ref<ScriptPak>>> bootScripts;
    // Values of the launch configuration, a line each: "key=value".
    RECEIVED Text specialData;
    RECEIVED Ref<ModuleLibrary> moduleLibrary;
    RECEIVED bool testPlayer = false;
    // What a tester can choose from.
    RECEIVED Ref<List<Ref<ApplicationDeployment>>> applicationDeployments;
    RECEIVED Ref<List<Ref<ApplicationDeployment>>> crmDeployments;
    RECEIVED Text assetPatcherPopupPakUrl;
};
