#pragma once

#include "common/tasks/ITask.h"

// Loads the bytes of any file on the server.
class IUrlBytesLoader : public virtual ITask {
    INTERFACE()
    // Sets the URL of the file. Must be called before the task is executed.
    virtual void setUrl(Text url) = 0;
    // The bytes of the file. Available when the task has completed.
    virtual Ref<Bytes> byteArray() = 0;
};
