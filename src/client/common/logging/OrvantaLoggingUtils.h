#pragma once

#include "common/logging/ILogContentHolder.h"

// Sets up the log at every start, and changes how much is logged.
class OrvantaLoggingUtils : public Object {
    CLASS()
public:
    // The log of the current run. Mails to support and tester tools read it.
    static inline Ref<ILogContentHolder> logContentHolder;

    static void init(Ref<ILogContentHolder> iLogContentHolder);
    // Sets the level for the program's own classes.
    static void setOrvantaLoggerLevel(LogLevel level);
    // Switches between INFO and DEBUG, and shows the new level to the tester.
    static void toggleOrvantaLoggerLevel();

private:
    static inline std::optional<LogLevel> _level;
};
