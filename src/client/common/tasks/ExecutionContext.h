#pragma once

#include "runtime/Runtime.h"

// Tells a running task which group of tasks runs it.
class ExecutionContext : public Object {
    CLASS()
public:
    PROPERTY int depth() const { return _depth; }
    PROPERTY void setDepth(int depth) { _depth = depth; }
    PROPERTY const Value& source() const { return _source; }
    PROPERTY void setSource(Value source) { _source = std::move(source); }
    PROPERTY Ref<ExecutionContext> parent() const { return _parent; }
    PROPERTY void setParent(Ref<ExecutionContext> parent) { _parent = std::move(parent); }
    PROPERTY int retryId() const { return _retryId; }
    PROPERTY void setRetryId(int id) { _retryId = id; }

    // Resets the object, so that a group can use it again for its next task.
    void renew(Ref<ExecutionContext> parent, int retryId)
    {
        _depth = 0;
        _source = nullptr;
        _parent = std::move(parent);
        _retryId = retryId;
    }

private:
    int _depth = 0;
    Value _source = nullptr;
    Ref<ExecutionContext> _parent;
    int _retryId = 0;
};
