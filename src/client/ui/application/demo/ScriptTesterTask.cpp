/*
 * Shows a short notice and then fetches a package anew, bypassing what is already loaded or
 * cached. getTask() decides between this task and one that does nothing, so callers can run the
 * result either way.
 */
#include "ui/application/demo/ScriptTesterTask.h"

#include "GameSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/utils/NativeStageMessage.h"

Ref<ITask> ScriptTesterTask::getTask()
{
    if (SHOULD_RUN || HostCookieManager::getAppCookie()->read("ScriptTesterTask.shouldRun", false).toBoolean())
        return make<ScriptTesterTask>();
    return make<NoOpTask>();
}

void ScriptTesterTask::executeImpl(Ref<ExecutionContext>)
{
    constexpr int kNoticeMs = 500;
    NativeStageMessage::showNotification("Getting script...", ColorKeys::blue, kNoticeMs);
    invokeLaterInRoom({this, &ScriptTesterTask::fetch}, kNoticeMs);
}

void ScriptTesterTask::fetch()
{
    // Both copies go before the request below, or the old scripts could be used again.
    RaraPakLibrary::unregisterLibrary(url);
    GameSignals::instance->deletePakFromCacheRequest->dispatch(url);
    auto loading = make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU);
    // Without this link nothing completes the task, and whatever waits for it does not start.
    if (completeOnSuccess)
        loading->getCompleteSignal()->addOnce(this, &ScriptTesterTask::dispatchComplete);
    loading->execute();
}
