#pragma once

#include "data/app/ApplicationDeployment.h"
#include "data/app/ModuleLibrary.h"
#include "data/app/ScriptPak.h"

// The first request that the application sends after its start, before the player logs in.
class ApplicationBootLoginRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    // The player who last played on this device; -1 if nobody has.
    SENT double userId = -1;
    SENT Text platform;
    SENT Text version;
};

// The response to the application's first request. It contains what the client needs before the player logs in.
class ApplicationBootLoginResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The latest response in this process.
    static inline Ref<ApplicationBootLoginResponse> Response;

    // Whether the server wants the client to send its log.
    RECEIVED bool isTrackedUser = false;
    RECEIVED Ref<List<Ref<ScriptPak>>> bootScripts;
    // Additional launch values (settings for the application), one "key=value" on each line.
    RECEIVED Text specialData;
    RECEIVED Ref<ModuleLibrary> moduleLibrary;
    RECEIVED bool testPlayer = false;
    // The deployments (published sets of asset files) from which a tester can choose.
    RECEIVED Ref<List<Ref<ApplicationDeployment>>> applicationDeployments;
    RECEIVED Ref<List<Ref<ApplicationDeployment>>> crmDeployments;
    RECEIVED Text assetPatcherPopupPakUrl;
};
