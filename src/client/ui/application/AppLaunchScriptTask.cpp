/*
 * Loads script packages to the GPU level and completes when the race has finished. The constructor
 * creates the race and the list for the log, and executeImpl() fills both by way of addRaraPak():
 * first from the application's dynamic assets, then from the login response, then from the dynamic
 * content for the login. The handlers drop the race at the end, so one object serves for a single
 * run.
 */
#include "ui/application/AppLaunchScriptTask.h"

#include "GameSignals.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/PakLogBuilder.h"

static constinit Log logger(AppLaunchScriptTask::record);

constexpr int kPaksAtOnce = 5;

AppLaunchScriptTask::AppLaunchScriptTask()
    : _loading(make<TaskRace>("AppLoginDynamicContent Tasks", kPaksAtOnce)), _list(make<PakLogBuilder>())
{
}

void AppLaunchScriptTask::executeImpl(Ref<ExecutionContext>)
{
    addDynamicAssets(DynamicAssetType::ApplicationDynamicAsset);
    addScriptPaks();
    addDynamicAssets(DynamicAssetType::AppLoginDynamicContent);
    // Without tasks, the launch goes on at once and no load phase is announced.
    if (_loading->isEmpty()) {
        logger.info("No Script RaraPaks found in login response");
        dispatchComplete();
        return;
    }
    logger.info("Loading the application's scripts:\n{0}", _list->text());
    GameSignals::instance->loadPhase->dispatch(Text("Application Scripts (") + _loading->numTasks() + ")");
    _loading->forwardProgressTo(this);
    _loading->getCompleteSignal()->addOnce(this, &AppLaunchScriptTask::onRaraPakLoadComplete);
    _loading->getErrorSignal()->addOnce(this, &AppLaunchScriptTask::onLoadError);
    _loading->execute();
}

void AppLaunchScriptTask::addDynamicAssets(Ref<DynamicAssetType> type)
{
    // An asset without an address is only logged, so it doesn't stop the launch.
    for (auto asset : DynamicAssetsPm::instance->getDynamicAssets(type))
        if (asset->url.isEmpty())
            logger.debug("DynamicAsset '{0}' has no asset URLs", asset->name);
        else
            addRaraPak(asset->url);
}

void AppLaunchScriptTask::addScriptPaks()
{
    auto scriptPaks = ApplicationPm::instance->applicationLoginResponse()->scriptPaks;
    // Script packages of other levels are left out. One script package can bring several
    // addresses.
    for (auto scriptPak : ScriptPak::filterByLevel(scriptPaks, ScriptPakLevel::Application))
        for (Text url : scriptPak->getUrls())
            addRaraPak(url);
}

void AppLaunchScriptTask::addRaraPak(Text url)
{
    // Addresses aren't compared here: one that two sources name is appended and listed twice.
    _list->log(url);
    _loading->appendTask(DynamicAssetLoadTask::createFor(url, AvailabilityLevel::GPU));
}

void AppLaunchScriptTask::onRaraPakLoadComplete()
{
    _loading = nullptr;
    // A hook that returns true takes over the completion, and this task doesn't dispatch it then.
    if (!notifyAspect<"AppLaunchScriptTask.completed">(this))
        dispatchComplete();
}

void AppLaunchScriptTask::onLoadError(Text text)
{
    _loading = nullptr;
    dispatchError(text);
}

void AppLaunchScriptTask::cancel()
{
    // The race exists from the constructor on, so this also reaches one that hasn't been executed
    // yet. After the end of the loading it does nothing.
    if (auto loading = std::exchange(_loading, nullptr))
        loading->cancel();
}
