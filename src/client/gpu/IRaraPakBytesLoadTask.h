#pragma once

#include "common/tasks/ITask.h"

// Loads the file of a package.
class IRaraPakBytesLoadTask : public virtual ITask {
    INTERFACE()
    // Sets the name of the package to load. Must be called before the task is executed.
    virtual void setPakName(Text name) = 0;
    // The content of the file, once the task has completed.
    virtual Ref<Bytes> byteArray() = 0;
};
