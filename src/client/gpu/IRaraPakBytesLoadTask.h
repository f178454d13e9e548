#pragma once

#include "common/tasks/ITask.h"

// Brings the bytes of a package's file.
class IRaraPakBytesLoadTask : public virtual ITask {
    INTERFACE()
    // Before it is executed.
    virtual void setPakName(Text name) = 0;
    // Once completed.
    virtual Ref<Bytes> byteArray() = 0;
};
