#pragma once

#include "common/tasks/AbstractTask.h"

// Has the device tell the server how the player came to install the game, if the server misses that.
class AppsFlyerServiceConversationDataTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
