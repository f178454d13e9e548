#pragma once

#include "common/tasks/AbstractTask.h"

// Removes what an earlier version has left on the device and this one can't use.
class MobileVersionUpgraderTask : public AbstractTask {
    CLASS()
public:
    // Such as "3.5.9" and "3.6.2".
    MobileVersionUpgraderTask(Text fromVersion, Text toVersion);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Text _fromVersion, _toVersion;
};
