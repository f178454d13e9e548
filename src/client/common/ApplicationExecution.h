#pragma once

#include "platform/events/EventDispatcher.h"

class ITask;

// Numbers the runs of the application within one process: each restart of the application begins a new run.
class ApplicationExecution : public Object {
    CLASS()
public:
    // The number of the current run; 0 before the first start.
    static inline int id = 0;

    // Returns true if the task was last executed before the latest restart of the application, or never.
    static bool isTaskOutdated(Ref<ITask> task);

    // Adds a listener that is removed at the next restart.
    static void addEventListener(Ref<EventDispatcher> source, Text type, EventDispatcher::Listener listener,
        bool capture = false, int priority = 0);
};
