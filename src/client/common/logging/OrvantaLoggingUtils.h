#pragma once

#include "common/logging/ILogContentHolder.h"

// Sets the log up at every start, and switches how much of it is written.
class OrvantaLoggingUtils : public Object {
    CLASS()
public:
    // Of the present run; mails and testers' tools read the log there.
    static inline Ref<ILogContentHolder> logContentHolder;

    static void init(Ref<ILogContentHolder> iLogContentHolder);
    // Of the program's own classes.
    static void setOrvantaLoggerLevel(LogLevel level);
    // Between INFO and DEBUG, and tells the tester.
    static void toggleOrvantaLoggerLevel();

private:
    static inline std::optional<LogLevel> _level;
};
