/*
 * Converts between milliseconds since 1970 and calendar fields by splitting the time into whole
 * days and the rest of a day. The calendar arithmetic is done in UTC, and the local variants shift
 * the time by the clock's offset, so they need an installed Clock. weekday() and the texts build
 * on these conversions.
 */
#include "platform/data/DateFields.h"

#include "platform/clock/Clock.h"

#include <chrono>

constexpr double kMinuteMs = 60'000;
constexpr double kDayMs = 1440 * kMinuteMs;

DateFields DateFields::utc(double epochMilliseconds)
{
    // Invalid times, and times outside of the calendar, count as 1970.
    if (!(std::abs(epochMilliseconds) <= 8.64e15))
        epochMilliseconds = 0;
    // Rounding down keeps the rest positive before 1970: -1 gives day -1 and 86,399,999 ms, which
    // is 23:59:59.999 on 31 December 1969.
    double days = std::floor(epochMilliseconds / kDayMs);
    int inDay = toInt32(epochMilliseconds - days * kDayMs);
    std::chrono::year_month_day date{std::chrono::sys_days(std::chrono::days(toInt32(days)))};
    return {int(date.year()), toInt32(unsigned(date.month())), toInt32(unsigned(date.day())), inDay / 3'600'000,
        inDay / 60'000 % 60, inDay / 1000 % 60, inDay % 1000};
}

DateFields DateFields::local(double epochMilliseconds)
{
    return utc(epochMilliseconds + Clock::the().minutesAheadOfUtc(epochMilliseconds) * kMinuteMs);
}

DateFields DateFields::now() { return local(Clock::the().now()); }

double DateFields::fromUtc() const
{
    int monthsOn = month - 1;
    // Integer division rounds towards zero, so months below 1 need their own formula: month 0
    // gives -1 year and December, month 14 gives 1 year and February.
    int years = monthsOn >= 0 ? monthsOn / 12 : -((11 - monthsOn) / 12);
    std::chrono::year_month_day first{
        std::chrono::year(year + years), std::chrono::month(unsigned(monthsOn - years * 12 + 1)), std::chrono::day(1)};
    double days = double(std::chrono::sys_days(first).time_since_epoch().count()) + day - 1;
    return days * kDayMs + hours * 60 * kMinuteMs + minutes * kMinuteMs + seconds * 1000. + milliseconds;
}

double DateFields::fromLocal() const
{
    double asUtc = fromUtc();
    // Ask for the offset twice: the first guess may lie on the other side of a change to or from daylight saving time.
    double guess = asUtc - Clock::the().minutesAheadOfUtc(asUtc) * kMinuteMs;
    // Say the offset changes from 60 to 120 at 01:00 UTC. For 01:30 local time, the first answer
    // is 120 and the guess 23:30 UTC, where the offset is still 60, so the result is 00:30 UTC.
    return asUtc - Clock::the().minutesAheadOfUtc(guess) * kMinuteMs;
}

int DateFields::weekday() const
{
    // 1 January 1970 was a Thursday.
    int day = toInt32(std::fmod(std::floor(fromUtc() / kDayMs) + 4, 7));
    // fmod() keeps the sign: 27 December 1969 is day -5, which gives -1 and then 6, a Saturday.
    return day < 0 ? day + 7 : day;
}

static std::string padded(int value, size_t width)
{
    std::string digits = std::to_string(value);
    return std::string(width - std::min(digits.size(), width), '0') + digits;
}

Text DateFields::format(const Text& pattern) const
{
    std::pair<std::string_view, int> fields[] = {{"yyyy", year}, {"MM", month}, {"dd", day}, {"HH", hours},
        {"mm", minutes}, {"ss", seconds}, {"SSS", milliseconds}};
    std::string result(pattern.view());
    // Only the first occurrence of each name is replaced, and upper and lower case differ: MM is
    // the month, mm the minutes.
    for (auto& [name, value] : fields)
        if (size_t at = result.find(name); at != std::string::npos)
            result.replace(at, name.size(), padded(value, name.size()));
    return result;
}

Text defaultDateText(double epochMilliseconds)
{
    constexpr std::string_view days = "SunMonTueWedThuFriSat";
    constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
    auto fields = DateFields::local(epochMilliseconds);
    int ahead = Clock::the().minutesAheadOfUtc(epochMilliseconds);
    // The offset is written as hours and minutes: 330 becomes 530 and then "+0530".
    std::string offset = (ahead < 0 ? "-" : "+") + padded(std::abs(ahead) / 60 * 100 + std::abs(ahead) % 60, 4);
    auto letters = [](std::string_view names, int number) { return Text(names.substr(size_t(number) * 3, 3)); };
    return letters(days, fields.weekday()) + " " + letters(months, fields.month - 1) + " " + fields.day
        + fields.format(" HH:mm:ss GMT") + offset + " " + fields.year;
}
