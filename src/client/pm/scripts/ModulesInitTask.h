#pragma once

#include "common/tasks/AbstractTask.h"

// Loads the modules that the boot login named. There are none yet, neither as scripts nor built in.
class ModulesInitTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};

// Runs what the modules want to do before the application begins.
class ModulesPostInitTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
