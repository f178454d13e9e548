#pragma once

#include "platform/files/File.h"
#include "platform/log/Log.h"

class RealTimeLogger;

// Keeps the log of this run, and that of the run before.
class ILogContentHolder : public Interface {
    INTERFACE()
    virtual Ref<File> getLogFile() = 0;
    virtual Ref<File> getPrevLogFile() = 0;
    // The whole log so far.
    virtual Text getLogContent() = 0;
    virtual Ref<LogAppender> getAppender() = 0;
    PROPERTY virtual Ref<RealTimeLogger> realTimeLogger() = 0;
};
