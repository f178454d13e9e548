#pragma once

#include "common/tasks/NoOpTask.h"

// Runs a package of test scripts before the game. Not built yet: the run.
class ScriptTesterTask : public Object {
    CLASS()
public:
    static Ref<ITask> getTask() { return make<NoOpTask>(); }
};
