#pragma once

#include "starpak/definition/starscript/vm/SvmStackTrace.h"

// An error that was thrown in a script. Its stack trace shows the functions of scripts together with those of the
// application.
class SvmError : public Error {
public:
    // Creates an error with the current stack trace. So it must be created before the script stack changes.
    explicit SvmError(Text message = nullptr, int id = 0, const Error* cause = nullptr);
    Text getStackTrace() const { return stackText(); }

    // Runs a script's function for the application. Errors are thrown as SvmError.
    template <class F> static Value guard(const Constant<SvmStackFrameType>& marker, F run)
    {
        ScriptEntry entry(true);
        SvmStackTrace::push(marker).line = SvmStackFrame::NO_LINE;
        try {
            return run();
        } catch (const std::exception& exception) {
            Error error = Error::from(exception);
            // The error already has the stack trace of the scripts, so it is passed on. A handler may have thrown it
            // again as a plain error.
            if (error.hasToldStack())
                throw;
            throw SvmError(error.message(), error.id(), &error);
        }
    }
};
