/*
 * Tells errors with a told stack from the others and reports those as uncaught.
 */
#include "common/utils/ScriptErrors.h"

bool reportErrorOfScript(const std::exception& exception)
{
    Error error = Error::from(exception);
    bool isOfScript = error.hasToldStack();
    if (isOfScript)
        reportUncaught(error);
    return isOfScript;
}
