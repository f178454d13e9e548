#pragma once

#include "common/tasks/AbstractTask.h"

// Runs the task that the game's modules need before the application begins. The start continues even if the task fails.
class ModulesPostInitTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onFailure(Text failure);
    void complete();

    bool _isComplete = false;
};
