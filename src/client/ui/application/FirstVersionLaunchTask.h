#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationPmMobile;
class TaskSequence;

// Runs at the first launch of a new version. Cleans up after the previous version, and adds the asset files that are
// installed with the program to the cache.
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
