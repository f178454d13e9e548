#include "common/logging/DefaultLogFormatter.h"

#include "common/logging/Secrets.h"
#include "platform/data/DateFields.h"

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
    int package = category.indexOf("::");
    add(includeCategory, package < 0 ? category : category.substring(package + 2));
    return line + "- " + withoutSecrets(message);
}
