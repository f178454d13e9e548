#pragma once

#include "common/tasks/AbstractTask.h"

// Shows a new player, who comes from his first room, what there is in the lobby.
class LobbyTutorialTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;
};
