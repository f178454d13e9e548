#pragma once

#include "platform/files/File.h"
#include "platform/log/Log.h"

class RealTimeLogger;

// Keeps the logs of this run and of the previous one.
class ILogContentHolder : public Interface {
    INTERFACE()
    virtual Ref<File> getLogFile() = 0;
    virtual Ref<File> getPrevLogFile() = 0;
    // Returns the whole log of this run so far.
    virtual Text getLogContent() = 0;
    virtual Ref<LogAppender> getAppender() = 0;
    PROPERTY virtual Ref<RealTimeLogger> realTimeLogger() = 0;
};
