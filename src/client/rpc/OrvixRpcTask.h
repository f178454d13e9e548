#pragma once

#include "common/tasks/AbstractTask.h"

class ExecutionContext;
class OrvixRPC;

// A call as a step: it starts when its turn comes, and completes after its callbacks. When it ends without an answer
// the step fails, and the error is shown as any other.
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
