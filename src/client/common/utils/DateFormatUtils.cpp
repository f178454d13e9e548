/*
 * Splits a time into local calendar fields and puts them into fixed text patterns. The two
 * functions for the time of day go through a helper that swaps -1 for the current time; the others
 * take -1 as a real time, one millisecond before 1970 began in UTC.
 */
#include "common/utils/DateFormatUtils.h"

#include "platform/data/DateFields.h"

static DateFields fieldsOf(double time) { return time == -1 ? DateFields::now() : DateFields::local(time); }

Text DateFormatUtils::formatDateAndTime(double time) { return DateFields::local(time).format("yyyy/MM/dd HH:mm:ss"); }
Text DateFormatUtils::formatTime(double time) { return fieldsOf(time).format("HH:mm:ss"); }
Text DateFormatUtils::formatTimeMillis(double time) { return fieldsOf(time).format("HH:mm:ss.SSS"); }

Text DateFormatUtils::formatDate(double time)
{
    // The numbers are joined without padding, so March gives "3" and not "03".
    auto date = DateFields::local(time);
    return Text::of(date.year) + "/" + date.month + "/" + date.day;
}

Text DateFormatUtils::formatDateShortMonthAndYear(double time)
{
    auto date = DateFields::local(time);
    return date.format("dd") + " " + toShortMonth(date.month);
}

Text DateFormatUtils::toShortMonth(int month)
{
    constexpr const char* months[] = {
        "JAN", "FEB", "MAR", "APR", "MAY", "JUN", "JUL", "AUG", "SEP", "OCT", "NOV", "DEC"};
    // Months count from 1 but the array from 0, so 12 reads element 11. The range check keeps 0
    // and 13 from reading outside the array.
    return month >= 1 && month <= 12 ? months[month - 1] : "--";
}
