#pragma once

#include "starpak/definition/starscript/vm/SvmStackTrace.h"

// An error that has left a script. Its stack text shows the script's functions among the program's.
class SvmError : public Error {
public:
    // Made while the script stack is still as it was when the error came up.
    explicit SvmError(Text message = nullptr, int id = 0, const Error* cause = nullptr);
    Text getStackTrace() const { return stackText(); }

    // Runs a script's function for the program: an error comes out as one of these.
    template <class F> static Value guard(const Constant<SvmStackFrameType>& marker, F run)
    {
        ScriptEntry entry(true);
        SvmStackTrace::push(marker).line = SvmStackFrame::NO_LINE;
        try {
            return run();
        } catch (const std::exception& exception) {
            Error error = Error::from(exception);
            // It has crossed another boundary before; a handler may have thrown it on as a plain error.
            if (error.hasToldStack())
                throw;
            throw SvmError(error.message(), error.id(), &error);
        }
    }
};
