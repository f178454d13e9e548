#include "pm/scripts/ScriptPakPm.h"

#include "GameSignals.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/app/ScriptPak.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(ScriptPakPm::record);

Ref<ScriptPakPm> ScriptPakPm::instance()
{
    static const auto& shared = *new Ref(make<ScriptPakPm>());
    return shared;
}

void ScriptPakPm::init()
{
    GameSignals::instance->applicationModelsInitialized->addOnce(this, &ScriptPakPm::startPolling);
}

void ScriptPakPm::startPolling()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_60_Seconds, this);
}

Ref<BaseOrvixRPCObject> ScriptPakPm::createDataPollingRequest() { return make<RuntimePakScriptsRequest>(); }

void ScriptPakPm::checkRuntimeScripts()
{
    make<OrvixRPC>("scriptPakFacade", "getRuntimeScriptPaks", createDataPollingRequest())
        ->addCallback({this, &ScriptPakPm::onRuntimePakScriptsResponse})
        ->ignoreErrors()
        ->call();
}

void ScriptPakPm::onRuntimePakScriptsResponse(Ref<RuntimePakScriptsResponse> response)
{
    try {
        auto loading = make<TaskSequence>();
        for (auto& script : presentIn(response->scripts))
            for (Text url : script->getUrls()) {
                if (RaraPakLibrary::containsLibrary(url))
                    continue;
                logger.info("Loading Runtime Pak: {0}", url);
                loading->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU));
            }
        if (loading->hasTasks())
            loading->execute();
    } catch (const std::exception& error) {
        logger.info("Loading Runtime Pak failed {0}", Error::from(error).stackText());
    }
}
