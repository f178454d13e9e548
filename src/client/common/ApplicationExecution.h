#pragma once

#include "runtime/Runtime.h"

class ITask;

// The runs of the application within one process: a restart begins the next one.
class ApplicationExecution : public Object {
    CLASS()
public:
    // 0 until the first start.
    static inline int id = 0;

    // Whether the task was last executed in another run, or never.
    static bool isTaskOutdated(Ref<ITask> task);
};
