#pragma once

#include "common/logging/DefaultLogFormatter.h"
#include "common/logging/ILogContentHolder.h"
#include "services/application/logger/RealTimeLogger.h"

// Writes the log to the console and to a file that is started anew in each run. Also passes it to a RealTimeLogger,
// which can send it to the server. Works without the file if it can't be written.
class OrvantaMobileLogAppender : public Object, public virtual ILogContentHolder, public virtual LogAppender {
    CLASS()
public:
    // The appender that was created last.
    static inline Ref<OrvantaMobileLogAppender> instance;

    OrvantaMobileLogAppender(Text logFileName, Ref<LogEventFormatter> formatter);

    UNLISTED void append(LogLevel level, const Text& message, const Text& category) override;

    Ref<File> getLogFile() override { return _file; }
    Ref<File> getPrevLogFile() override;
    Text getLogContent() override { return _file->exists() ? _file->readText() : ""; }
    Text getLogFileContent() { return getLogContent(); }
    Ref<LogAppender> getAppender() override { return Ref(this); }
    PROPERTY Ref<RealTimeLogger> realTimeLogger() override { return _realTimeLogger; }

private:
    Ref<File> _file;
    Ref<LogEventFormatter> _formatter;
    Ref<RealTimeLogger> _realTimeLogger = make<RealTimeLogger>();
};
