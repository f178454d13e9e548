#pragma once

#include "common/tasks/AbstractTask.h"

// Shows new players what there is in the lobby, after they have returned from their first room.
class LobbyTutorialTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
