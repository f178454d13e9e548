#pragma once

#include "common/tasks/ITask.h"

// A painter: a task that displays something on the reels.
class UninstalledTask : public virtual ITask {
    INTERFACE()
    // Removes what the painter displays. It can be called several times.
    virtual void uninstall() = 0;
};
