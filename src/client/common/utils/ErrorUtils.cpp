/*
 * Packs the stack trace of one error into the text of another, and writes errors to a logger.
 */
#include "common/utils/ErrorUtils.h"

#include "common/utils/AspectHooks.h"
#include "platform/log/Log.h"

static constinit Log logger(ErrorUtils::record);

Error ErrorUtils::createNestedError(Text message, Error cause, bool log)
{
    Text line = Text(std::string(99, '-')) + "\n";
    Text text = message + "\n" + line + "Nested Error:\n" + cause.stackText() + "\n" + line;
    // A caller that does its own logging can pass false; the aspect is notified either way.
    if (log)
        logger.error("{0}", text);
    notifyAspect<"ErrorUtils.createNestedError">(text);
    return Error(text, cause);
}

void ErrorUtils::logError(Log* logger, Text message, const Error* error)
{
    if (!logger)
        return;
    // A null message becomes an empty text, so the details of the error can still be appended.
    Text text = message.isNull() ? "" : message;
    if (error)
        text = text + "\nMessage: " + error->message() + "\nStackTrace:\n" + error->stackText() + "\n";
    logger->error("{0}", text);
}

// This error is never thrown; it is created only for its stack trace.
Text ErrorUtils::getCurrentStackTrace() { return Error("YOU ARE HERE").stackText(); }
