#include "data/dynamiccontent/DynamicAssetLoadTask.h"

#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "pm/DynamicAssetsPm.h"

// How long the task waits while nothing arrives of a package that is only downloaded to the disk.
constexpr int kPatienceMs = 5000;

Ref<RaraPakAvailabilityTask> DynamicAssetLoadTask::createFor(Text url, Ref<AvailabilityLevel> level)
{
    auto model = DynamicAssetsPm::instance;
    auto asset = model ? firstIn(model->getDynamicAssets(), [&](auto& each) { return each.url == url; }) : nullptr;
    if (asset && !is<StaticAssetOverrideDynamicAsset>(asset))
        return make<DynamicAssetLoadTask>(url, level);
    return make<RaraPakAvailabilityTask>(url, level);
}

void DynamicAssetLoadTask::executeImpl(Ref<ExecutionContext> context)
{
    // Removes the task from the screen's retry session, which would otherwise wait for this package.
    setRetryId(0);
    waitForProgress();
    RaraPakAvailabilityTask::executeImpl(context);
}

void DynamicAssetLoadTask::dispatchError(Text)
{
    cancel();
    dispatchComplete();
}

void DynamicAssetLoadTask::dispatchProgress(double progress)
{
    waitForProgress();
    RaraPakAvailabilityTask::dispatchProgress(progress);
}

void DynamicAssetLoadTask::waitForProgress()
{
    if (targetLevel() != AvailabilityLevel::Disk)
        return;
    TimeoutHelper::clearTimeoutById(_timeoutId);
    _timeoutId = TimeoutHelper::invokeLater({this, &DynamicAssetLoadTask::stopWaiting}, kPatienceMs);
}

void DynamicAssetLoadTask::stopWaiting()
{
    if (!disabled())
        dispatchError();
}
