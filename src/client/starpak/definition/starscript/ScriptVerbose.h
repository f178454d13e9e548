#pragma once

#include "platform/log/Log.h"

// Records each call of a script's function, in the log and in memory.
class ScriptVerbose : public Object {
    CLASS()
public:
    static inline bool verbose = false;
    // Returns whether calls are recorded. Callers check this before they create a text for log().
    static bool isVerboseEnabled() { return verbose && logger.isDebugEnabled(); }
    static void log(Text message);
    // All messages since the application has started.
    PROPERTY static Ref<List<Text>> verboseLog();

private:
    static Log logger;
};
