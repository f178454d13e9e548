#pragma once

#include "common/utils/TimeSpanFormat.h"

class ITextField;
class RaraClip;

// A duration in whole milliseconds, and how players read it. Dates are milliseconds since 1970.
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

    // ---- The parts of a clock that runs backwards, then the whole in one unit; below 0 all of them are ----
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

    // ---- Until a date, by the server's clock; null when it has passed ----
    static Ref<TimeSpan> computeTimeLeftUntilDate(double targetTime, double fromTime = 0);
    static Text formatTimeLeftUntilDate(double targetDate, Ref<TimeSpanFormat> timeSpanFormat = nullptr);
    static Ref<List<int>> findTimeLeftUntilDate_DayHourMinuteSecond(double targetDate);
    // Below 0 when it has passed.
    static double computeMillisLeft(double targetDate);

    // ---- As texts ----
    // From one day on "1:02:03:04", whatever the format.
    static Text getTimeString(Ref<TimeSpan> timeSpan, Ref<TimeSpanFormat> timeSpanFormat);
    // "01:02:03"
    Text toHourMinuteSecondsString() const;
    // "62:03"
    Text toMinuteSecondsString() const;
    // The seconds part.
    Text toSecondsString() const { return stringifyTimeUnit(seconds(), 1); }
    Text toTotalSecondsString() const { return stringifyTimeUnit(totalSeconds(), 1); }
    // "1:02:03:04"
    Text toDayHourMinuteSecond() const;
    Ref<List<int>> toDayHourMinuteSecondParts() const;
    // "2 days and 5 hours", in English.
    Text toTextualDaysHours() const;
    // With zeros in front, up to that many characters.
    static Text stringifyTimeUnit(int timeUnit, int digitsNumber = 2);

    // ---- As the art wants it ----
    // Writes into the field in the format that its clip names.
    void formatTextField(Ref<ITextField> textField);
    // Null when the clip names none.
    static Ref<TimeSpanFormat> findNumberFormatType(Ref<RaraClip> raraClip, Text childName);
    // The sound that the clip has for this second, if any.
    void playTickSound(Ref<RaraClip> view) const;

private:
    int part(double unit, double count) const { return toInt32(std::fmod(std::trunc(_total / unit), count)); }

    const double _total;
};
