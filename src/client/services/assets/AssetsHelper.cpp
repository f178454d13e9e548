/*
 * Creates the shared empty task at first use and never frees it.
 */
#include "services/assets/AssetsHelper.h"

#include "common/tasks/NoOpTask.h"

Ref<NoOpTask> AssetsHelper::NO_OP()
{
    static auto& task = *new Ref(make<NoOpTask>());
    return task;
}
