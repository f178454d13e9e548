/*
 * Checks how durations and dates are turned into text and how the remaining time is computed.
 * Tests that depend on the present moment install a manual clock, and those about server dates
 * also start GameClock on top of it, so the time stands still unless a test moves it. The last
 * tests cover TimedFormat, which selects a pattern by the time left and reports what that pattern
 * contains.
 */
#include "GameClock.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/TimeSpan.h"
#include "common/utils/TimeUnit.h"
#include "common/utils/TimedFormat.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/data/DateFields.h"
#include "tests/Test.h"

TEST(TimeSpan, ReadsAsTheArtWantsIt)
{
    // The first row is 1 h 2 min 3 s, or 62 min 3 s, or 3723 s. From 86'400'000 ms, one day, all
    // four formats change to days and hours. One millisecond less still reads 23:59:59, as
    // fractions of a second are cut off and not rounded.
    struct {
        double milliseconds;
        const char* texts[4];
    } cases[] = {
        {3'723'000, {"01:02:03", "62:03", "3723", "3723S"}},
        {93'784'000, {"1:02:03:04", "1:02:03:04", "1:02:03:04", "1:02:03:04"}},
        {86'399'999, {"23:59:59", "1439:59", "86399", "86399S"}},
        {86'400'000, {"1:00:00:00", "1:00:00:00", "1:00:00:00", "1:00:00:00"}},
        {0, {"00:00:00", "00:00", "0", "0S"}},
    };
    const char* formats[] = {"HMS", "MS", "Secs", "SecsS"};
    for (auto& [milliseconds, texts] : cases)
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(
                TimeSpan::getTimeString(make<TimeSpan>(milliseconds), TimeSpanFormat::fromPropertyName(formats[i])),
                texts[i]);
    EXPECT_EQ(TimeSpanFormat::fromPropertyName("other"), TimeSpanFormat::HoursMinutesSeconds);
    // This method doesn't split off days, so the hours may exceed 23.
    EXPECT_EQ(make<TimeSpan>(49 * TimeUnit::HOUR->toMilliseconds())->toHourMinuteSecondsString(), "49:00:00");
}

TEST(TimeSpan, HasParts)
{
    auto month = make<TimeSpan>(30 * TimeSpan::MILLISECONDS_IN_DAY + 250.9);
    EXPECT_EQ(month->days(), 30);
    EXPECT_EQ(month->milliseconds(), 250);
    // A negative span is cut towards zero and each part keeps the sign: -90 s gives -1 minute and
    // -30 seconds.
    auto late = make<TimeSpan>(-90'000);
    EXPECT_EQ(late->minutes(), -1);
    EXPECT_EQ(late->seconds(), -30);
}

TEST(TimeSpan, ReadsInWords)
{
    // 53 hours are 2 × 24 + 5. A part that is zero is left out, and one of a kind is written in
    // the singular.
    for (auto [hours, words] : {std::pair{53, "2 days and 5 hours"}, {25, "1 day and 1 hour"}, {24, "1 day"},
             {3, "3 hours"}, {0, "less than an hour"}})
        EXPECT_EQ(TimeSpan::fromHours(hours)->toTextualDaysHours(), words);
}

TEST(TimeSpan, IsLeftUntilADateOfTheServer)
{
    auto clock = ManualClock::install();
    GameClock::init(10'000);
    // A date that is due right now still gives a text; one millisecond later the result is null.
    // The plain difference below may become negative instead.
    EXPECT_EQ(TimeSpan::formatTimeLeftUntilDate(10'000), "00:00:00");
    EXPECT_EQ(TimeSpan::formatTimeLeftUntilDate(9'999), nullptr);
    EXPECT_EQ(TimeSpan::computeMillisLeft(9'000), -1'000);
    // The second argument takes the place of the present time: 10'000 - 4'000 ms are 6 s.
    EXPECT_EQ(TimeSpan::computeTimeLeftUntilDate(10'000, 4'000)->totalSeconds(), 6);
    // 75'000 - 10'000 ms are 65 s, thus 0 days, 0 hours, 1 minute and 5 seconds.
    EXPECT_EQ(TimeSpan::findTimeLeftUntilDate_DayHourMinuteSecond(75'000)->items(), std::vector({0, 0, 1, 5}));
    GameClock::instance = nullptr;
}

TEST(Dates, AreWrittenInLocalTime)
{
    auto clock = ManualClock::install();
    // Local time is two hours ahead, so 07:05 UTC must read 09:05.
    clock->minutesAhead = 120;
    double time = DateFields{2026, 3, 7, 7, 5, 2, 45}.fromUtc();
    // The functions without an argument take the time from the clock.
    clock->epoch = time;
    EXPECT_EQ(DateFormatUtils::formatDateAndTime(time), "2026/03/07 09:05:02");
    EXPECT_EQ(DateFormatUtils::formatTime(), "09:05:02");
    EXPECT_EQ(DateFormatUtils::formatTimeMillis(), "09:05:02.045");
    EXPECT_EQ(DateFormatUtils::formatDate(time), "2026/3/7");
    EXPECT_EQ(DateFormatUtils::formatDateShortMonthAndYear(time), "07 MAR");
    EXPECT_EQ(DateFormatUtils::toShortMonth(13), "--");
}

TEST(TimedFormat, ChangesWithTheTimeLeft)
{
    auto formats = make<List<Ref<TimedFormat>>>();
    for (double from : {0., 60'000., 86'400'000.})
        formats->push(make<TimedFormat>(from));
    // Chooses the format with the largest start that is not above the time left; the start itself
    // belongs to the format. A negative time gets the first one.
    for (auto [left, from] : {std::pair{-5., 0.}, {59'999., 0.}, {60'000., 60'000.}, {1e9, 86'400'000.}})
        EXPECT_EQ(TimedFormat::find(formats, left)->minTime(), from);
}

TEST(TimedFormat, KnowsWhatItsPatternShows)
{
    // Words enclosed by two bars are string ids. The last bar has no partner, so "rest" is not
    // one. The placeholder {d+1} doesn't count as showing days.
    auto format = make<TimedFormat>(0, "{d+1} |in| {totalHours} |left| {textualDaysHoursUpperCase} | rest");
    EXPECT_FALSE(format->hasDays());
    EXPECT_TRUE(format->hasHours());
    EXPECT_FALSE(format->textualDaysHours());
    EXPECT_TRUE(format->textualDaysHoursCapitalUpperCase());
    EXPECT_EQ(format->stringIds()->items(), std::vector<Text>({"in", "left"}));
    // A pattern without ids gives null and not an empty list.
    EXPECT_EQ(make<TimedFormat>(0, "{ss}")->stringIds(), nullptr);
}
