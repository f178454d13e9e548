/*
 * Builds a log line from the wanted fields, each followed by the separator, then a dash and the
 * message. The message is shortened before secrets are masked, which keeps the work small for huge
 * messages.
 */
#include "common/logging/DefaultLogFormatter.h"

#include "common/logging/Secrets.h"
#include "platform/data/DateFields.h"

// Longer messages are cut off, such as answers of several megabytes.
constexpr int kLongest = 100'000;

static Text shortened(const Text& message)
{
    if (message.orEmpty().size() <= kLongest)
        return message;
    return message.substring(0, kLongest) + " ... (" + message.length() + " characters)";
}

Text DefaultLogFormatter::format(LogLevel level, const Text& message, const Text& category)
{
    Text line = "";
    auto add = [&](bool isWanted, const Text& field) {
        if (isWanted)
            line += field + fieldSeparator;
    };
    auto now = DateFields::now();
    add(includeDate, now.format("yyyy/MM/dd"));
    add(includeTime, now.format("HH:mm:ss.SSS"));
    add(includeLevel, " [" + nameOf(level) + "]");
    // Drops the part up to the first "::". For "com.orvanta::SpinButton" the index is 11, so
    // substring(13) gives "SpinButton".
    int package = category.indexOf("::");
    add(includeCategory, package < 0 ? category : category.substring(package + 2));
    return line + "- " + withoutSecrets(shortened(message));
}
