#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class OrvixRPC;

// A server call as a step of a task group. The step completes after the call's callbacks. If there is no usable
// response, the step fails, and the error is shown to the player like any other.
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
