#pragma once

#include "common/tasks/AbstractTask.h"

// Runs a task of the modules before the application begins. The start continues even if that fails.
class ModulesPostInitTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onFailure(Text failure);
    void complete();

    bool _isComplete = false;
};
