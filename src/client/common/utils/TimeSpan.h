#pragma once

#include "common/utils/TimeSpanFormat.h"

class ITextField;
class RaraClip;

// A duration in whole milliseconds, and how it is shown to players. Dates are milliseconds since 1970.
class TimeSpan : public Object {
    CLASS()
public:
    static constexpr double MILLISECONDS_IN_WEEK = 604'800'000;
    static constexpr double MILLISECONDS_IN_DAY = 86'400'000;
    static constexpr double MILLISECONDS_IN_HOUR = 3'600'000;
    static constexpr double MILLISECONDS_IN_MINUTE = 60'000;
    static constexpr double MILLISECONDS_IN_SECOND = 1'000;

    explicit TimeSpan(double milliseconds = 0) : _total(std::floor(milliseconds)) {}
    static Ref<TimeSpan> fromMilliseconds(double milliseconds) { return make<TimeSpan>(milliseconds); }
    static Ref<TimeSpan> fromSeconds(double seconds) { return make<TimeSpan>(seconds * MILLISECONDS_IN_SECOND); }
    static Ref<TimeSpan> fromMinutes(double minutes) { return make<TimeSpan>(minutes * MILLISECONDS_IN_MINUTE); }
    static Ref<TimeSpan> fromHours(double hours) { return make<TimeSpan>(hours * MILLISECONDS_IN_HOUR); }
    static Ref<TimeSpan> fromDays(double days) { return make<TimeSpan>(days * MILLISECONDS_IN_DAY); }
    static Ref<TimeSpan> fromDates(double start, double end) { return make<TimeSpan>(end - start); }

    // ---- First the parts that a countdown shows, then the total in each unit. Negative for a negative duration ----
    PROPERTY int days() const { return totalDays(); }
    PROPERTY int hours() const { return part(MILLISECONDS_IN_HOUR, 24); }
    PROPERTY int minutes() const { return part(MILLISECONDS_IN_MINUTE, 60); }
    PROPERTY int seconds() const { return part(MILLISECONDS_IN_SECOND, 60); }
    PROPERTY int milliseconds() const { return part(1, 1000); }
    PROPERTY int totalDays() const { return toInt32(_total / MILLISECONDS_IN_DAY); }
    PROPERTY int totalHours() const { return toInt32(_total / MILLISECONDS_IN_HOUR); }
    PROPERTY int totalMinutes() const { return toInt32(_total / MILLISECONDS_IN_MINUTE); }
    PROPERTY int totalSeconds() const { return toInt32(_total / MILLISECONDS_IN_SECOND); }
    PROPERTY double totalMilliseconds() const { return _total; }

    double add(double date) const { return date + _total; }

    // ---- The time left until a date, by the server's clock; null if the date has passed ----
    static Ref<TimeSpan> computeTimeLeftUntilDate(double targetTime, double fromTime = 0);
    static Text formatTimeLeftUntilDate(double targetDate, Ref<TimeSpanFormat> timeSpanFormat = nullptr);
    static Ref<List<int>> findTimeLeftUntilDate_DayHourMinuteSecond(double targetDate);
    // Returns the time until the date, in milliseconds. Negative if the date has passed.
    static double computeMillisLeft(double targetDate);

    // ---- Formatting ----
    // Returns the duration as a text in this format. From one day on, the text is always like "1:02:03:04".
    static Text getTimeString(Ref<TimeSpan> timeSpan, Ref<TimeSpanFormat> timeSpanFormat);
    // Returns a text such as "01:02:03".
    Text toHourMinuteSecondsString() const;
    // Returns a text such as "62:03".
    Text toMinuteSecondsString() const;
    // Returns only the seconds within the current minute. toTotalSecondsString() returns the whole duration in seconds.
    Text toSecondsString() const { return stringifyTimeUnit(seconds(), 1); }
    Text toTotalSecondsString() const { return stringifyTimeUnit(totalSeconds(), 1); }
    // Returns a text such as "1:02:03:04".
    Text toDayHourMinuteSecond() const;
    Ref<List<int>> toDayHourMinuteSecondParts() const;
    // Returns a text such as "2 days and 5 hours", always in English.
    Text toTextualDaysHours() const;
    // Adds zeros in front until the text has `digitsNumber` characters.
    static Text stringifyTimeUnit(int timeUnit, int digitsNumber = 2);

    // ---- In the format that the art specifies ----
    // Writes the duration into the field, in the format that the field's clip specifies.
    void formatTextField(Ref<ITextField> textField);
    // Returns the format that the clip specifies for the text in its child `childName`, or null if it specifies none.
    static Ref<TimeSpanFormat> findNumberFormatType(Ref<RaraClip> raraClip, Text childName);
    // Plays the sound that the clip specifies for a countdown with this many seconds left, if there is one.
    void playTickSound(Ref<RaraClip> view) const;

private:
    int part(double unit, double count) const { return toInt32(std::fmod(std::trunc(_total / unit), count)); }

    const double _total;
};
