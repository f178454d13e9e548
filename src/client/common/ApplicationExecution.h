#pragma once

#include "platform/events/EventDispatcher.h"

class ITask;

// The runs of the application within one process: a restart begins the next one.
class ApplicationExecution : public Object {
    CLASS()
public:
    // 0 until the first start.
    static inline int id = 0;

    // Whether the task was last executed in another run, or never.
    static bool isTaskOutdated(Ref<ITask> task);

    // A listener that is taken off at the next restart.
    static void addEventListener(Ref<EventDispatcher> source, Text type, EventDispatcher::Listener listener,
        bool capture = false, int priority = 0);
};
