/*
 * Computes the hours from a build time, given as text with slashes in the date and colons in the
 * time, until now. Returns -1 if a part is lacking.
 */
#include "common/utils/BuildTimeUtils.h"

#include "common/utils/TimeSpan.h"
#include "platform/clock/Clock.h"
#include "platform/data/DateFields.h"

static int numberIn(const Text& field)
{
    // After a leading zero only the second character is read, so "08" gives 8.
    return toInt32(wholeNumber(field.startsWith("0") ? field.charAt(1).view() : field.view()));
}

double BuildTimeUtils::findHoursPassedSinceBuild(Text buildTimeStr)
{
    auto parts = Text(buildTimeStr.orEmpty()).split(" ");
    if (parts.size() < 2)
        return -1;
    auto date = parts[0].split("/"), time = parts[1].split(":");
    if (date.size() < 3 || time.size() < 3)
        return -1;
    DateFields built{numberIn(date[0]), numberIn(date[2]), numberIn(date[1]), numberIn(time[0]), numberIn(time[1]),
        numberIn(time[2])};
    return TimeSpan::fromDates(built.fromLocal(), Clock::the().now())->totalHours();
}
