#pragma once

#include "runtime/Runtime.h"

// How a task group sees one of its tasks. A task that fails keeps Running.
class ExecutionStatus : public Enum {
    CLASS()
public:
    static Constant<ExecutionStatus> NoRunning, Running, Completed, Failed;
};
