#pragma once

#include "common/tasks/AbstractTask.h"
#include "gpu/IRaraPakBytesLoadTask.h"

// Of a package that lies in another one, and has come with it.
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
