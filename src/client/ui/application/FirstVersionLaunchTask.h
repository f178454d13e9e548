#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationPmMobile;
class TaskSequence;

// What a new version does at its first launch: it clears up after the one before, and makes the asset files that are
// installed with it known to the cache.
class FirstVersionLaunchTask : public AbstractTask {
    CLASS()
public:
    explicit FirstVersionLaunchTask(Ref<ApplicationPmMobile> applicationPm);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void addBundledAssetsToCache();
    void onCompleted();

    Ref<ApplicationPmMobile> _applicationPm;
    int _startTime = 0;
    Ref<TaskSequence> _steps;
};
