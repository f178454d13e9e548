#pragma once

#include "common/tasks/AbstractTask.h"

// Deletes files that an earlier version has left on the device and that this version can't use.
class MobileVersionUpgraderTask : public AbstractTask {
    CLASS()
public:
    // Creates the task for an update from one version to another. Versions are written like "3.5.9".
    MobileVersionUpgraderTask(Text fromVersion, Text toVersion);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Text _fromVersion, _toVersion;
};
