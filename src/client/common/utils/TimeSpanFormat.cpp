/*
 * Translates between formats and their names in the art; the name table must follow the declared
 * order of the constants.
 */
#include "common/utils/TimeSpanFormat.h"

Text TimeSpanFormat::propertyName() const
{
    constexpr const char* names[] = {"HMS", "MS", "Secs", "SecsS"};
    return names[ordinal()];
}

Ref<TimeSpanFormat> TimeSpanFormat::fromPropertyName(Text propertyName)
{
    for (auto format : constantsOf<TimeSpanFormat>())
        if (format->propertyName() == propertyName)
            return format;
    return HoursMinutesSeconds;
}
