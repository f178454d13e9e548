#pragma once

#include "platform/log/Log.h"

// The trace of what scripts do: each call, in the log and in memory.
class ScriptVerbose : public Object {
    CLASS()
public:
    static inline bool verbose = false;
    // Texts for log() are made only when this is true.
    static bool isVerboseEnabled() { return verbose && logger.isDebugEnabled(); }
    static void log(Text message);
    // Everything since the process began.
    PROPERTY static Ref<List<Text>> verboseLog();

private:
    static Log logger;
};
