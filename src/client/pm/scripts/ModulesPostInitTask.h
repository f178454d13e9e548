#pragma once

#include "common/tasks/AbstractTask.h"

// Runs what the modules want to do before the application begins. Start-up goes on though that fails.
class ModulesPostInitTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onFailure(Text failure);
    void complete();

    bool _isComplete = false;
};
