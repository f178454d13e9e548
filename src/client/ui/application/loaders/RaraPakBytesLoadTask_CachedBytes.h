#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/IRaraPakBytesLoadTask.h"

// Provides a package that is contained in another one, so its bytes are already in memory.
class RaraPakBytesLoadTask_CachedBytes : public AbstractTask, public virtual IRaraPakBytesLoadTask {
    CLASS()
public:
    explicit RaraPakBytesLoadTask_CachedBytes(Ref<Bytes> bytes) : _byteArray(bytes) {}
    void setPakName(Text) override {}
    PROPERTY Ref<Bytes> byteArray() override { return _byteArray; }

protected:
    void executeImpl(Ref<ExecutionContext>) override { dispatchComplete(); }

private:
    Ref<Bytes> _byteArray;
};
