#pragma once

#include "common/tasks/ITask.h"

// A painter: when it runs, it puts something on the reels.
class UninstalledTask : public virtual ITask {
    INTERFACE()
    // Takes that away again; may come any number of times.
    virtual void uninstall() = 0;
};
