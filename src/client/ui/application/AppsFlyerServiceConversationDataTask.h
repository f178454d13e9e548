#pragma once

#include "common/tasks/AbstractTask.h"

// Makes the device tell the server how the player found the game, if the server doesn't know yet.
class AppsFlyerServiceConversationDataTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
