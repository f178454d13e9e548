#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class OrvixRPC;

// Makes a server call as a part of a sequence of tasks. The task completes after the call's callbacks. If there is no
// usable response, the task fails, and the error is shown to the player like any other.
class OrvixRpcTask : public AbstractTask {
    CLASS()
public:
    explicit OrvixRpcTask(Ref<OrvixRPC> rpc);

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    const Ref<OrvixRPC> _rpc;
};
