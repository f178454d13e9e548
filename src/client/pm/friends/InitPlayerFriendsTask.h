#pragma once

#include "common/tasks/AbstractTask.h"

// Waits until the player's friends have been loaded.
class InitPlayerFriendsTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
