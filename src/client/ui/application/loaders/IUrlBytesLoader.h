#pragma once

#include "common/tasks/ITask.h"

// Brings the bytes of any file of the server's.
class IUrlBytesLoader : public virtual ITask {
    INTERFACE()
    // Before it is executed.
    virtual void setUrl(Text url) = 0;
    // Once completed.
    virtual Ref<Bytes> byteArray() = 0;
};
