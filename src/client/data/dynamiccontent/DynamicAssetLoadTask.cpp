#include "data/dynamiccontent/DynamicAssetLoadTask.h"

#include "common/utils/ListSearch.h"
#include "pm/DynamicAssetsPm.h"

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
    RaraPakAvailabilityTask::executeImpl(context);
}

void DynamicAssetLoadTask::dispatchError(Text)
{
    cancel();
    dispatchComplete();
}
