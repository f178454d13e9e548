#pragma once

#include "runtime/Runtime.h"

// The state of a task within its group. A task that has failed stays Running.
class ExecutionStatus : public Enum {
    CLASS()
public:
    static Constant<ExecutionStatus> NoRunning, Running, Completed, Failed;
};
