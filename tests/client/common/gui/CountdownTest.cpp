/*
 * Runs countdown timers on a manually advanced clock and reads the text they write into a label.
 * The label sits in a panel whose client properties choose the format and the final text. The game
 * clock and the game timer are static, so the fixture sets them up for each test and clears them
 * afterwards. The tests cover formatting, ticking, leaving the stage, timers that end one another,
 * and clips that hide at the end.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "GameClock.h"
#include "common/gui/CountdownTimer.h"
#include "platform/data/StandardJson.h"
#include "ui/GameTimer.h"

struct Countdown : ScreenTest {
    void SetUp() override
    {
        ScreenTest::SetUp();
        // Both clocks start from the same moment, so advancing the test's clock by 2000 takes 2000
        // ms off a countdown.
        GameClock::init(clock->now());
        // Make the game create a new timer, which uses the clock of this test.
        GameTimer::record().setStatic("_instance", nullptr);
        panel = clip("panel", screen);
        label = field("endTimeLabel", panel);
    }
    void TearDown() override
    {
        // Both are static and would otherwise carry this test's clock into the next test.
        GameTimer::record().setStatic("_instance", nullptr);
        GameClock::instance = nullptr;
    }

    // The formats go on the panel while only the label is handed over, so the formatter has to
    // find them through the label's parent.
    Text written(const char* formats, double duration)
    {
        panel->putClientProperty("json_CountdownTimer", StandardJson::parse(formats));
        CountdownTimer::formatDuration(label, duration);
        return label->text();
    }
    double in(double milliseconds) { return GameClock::instance->nowTime() + milliseconds; }

    Ref<RaraClip> panel;
    Ref<DynamicTextField> label;
};

constexpr double kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

TEST_F(Countdown, IsWrittenAsItsClipSays)
{
    // This is 26 hours, 3 minutes and 4 seconds. Hours show as 02 beside a day field but as 26
    // without one, and the total is 26 * 60 + 3 = 1563 minutes. Minutes alone do not take in the
    // hours: 1:05:07 gives 05:07. A second {ss} stays as it is, because a field is replaced once.
    constexpr double time = kDay + 2 * kHour + 3 * kMinute + 4 * kSecond;
    struct {
        Text pattern;
        double time;
        const char* text;
    } cases[] = {
        {"{d}d {hh}:{mm}:{ss}", time, "1d 02:03:04"},
        {"{hh}:{mm}:{ss}", time, "26:03:04"},
        {"{mm}:{ss}", kHour + 5 * kMinute + 7 * kSecond, "05:07"},
        {"{totalMinutes} {ss} {ss}", time, "1563 04 {ss}"},
        {"{dd} {dd+1}", time, "01 02"},
        {"{d+1}", time, "{d+1}"},
        {"{textualDaysHoursUpperCase} left", time, "1 DAY AND 2 HOURS left"},
        {"in {h} |hours|", time, "in 26 hours"},
    };
    for (auto& [pattern, time, text] : cases)
        EXPECT_EQ(
            written(("{\"formats\": [{\"min_time_left\": 0, \"date_format\": \"" + pattern + "\"}]}").chars(), time),
            text);

    // The thresholds are out of order on purpose. Five hours passes both the minute and the hour
    // threshold, and the larger one wins although it is listed last. Ten seconds is below all
    // three and falls back to the smallest.
    const char* three = R"({"formats": [{"min_time_left": 86400000, "date_format": "days"},
        {"min_time_left": 60000, "date_format": "minutes"}, {"min_time_left": 3600000, "date_format": "hours"}]})";
    EXPECT_EQ(written(three, 2 * kDay), "days");
    EXPECT_EQ(written(three, 5 * kHour), "hours");
    EXPECT_EQ(written(three, 10 * kSecond), "minutes");

    panel->removeClientProperty("json_CountdownTimer");
    panel->putClientProperty("timeSpanFormat", "MS");
    CountdownTimer::formatDuration(label, 90 * kSecond);
    EXPECT_EQ(label->text(), "01:30");
}

TEST_F(Countdown, TicksUntilTheTimeIsUp)
{
    panel->putClientProperty("textOnCountdownComplete", "over");
    // 2500 ms is written as 2 seconds, so fractions are cut off. Ticks follow at 1500 and 500 ms
    // left. At 500 the label already reads zero, but the timer has not expired; the third second
    // completes it without another tick.
    auto timer = CountdownTimer::install(label, in(2500), {self, [this] { log += "complete "; }});
    timer->tickSignal()->add(self, [this](double left) { log += std::to_string(int(left)) + " "; });
    EXPECT_EQ(label->text(), "00:00:02");
    // The panel holds the timer under this key while it runs and loses the key on completion.
    EXPECT_EQ(panel->getClientProperty("__ViewManager__"), Value(timer));
    clock->advance(2000);
    EXPECT_EQ(label->text(), "00:00:00");
    EXPECT_FALSE(timer->isExpired());
    clock->advance(1000);
    EXPECT_EQ(label->text(), "over");
    EXPECT_EQ(std::exchange(log, ""), "1500 500 complete ");
    EXPECT_FALSE(panel->containsClientProperty("__ViewManager__"));

    timer->setEndsOnTime(in(5000));
    clock->advance(2000);
    EXPECT_EQ(label->text(), "00:00:05") << "it is written, but does not run again";
    timer->destroy();
}

TEST_F(Countdown, StopsWithItsLabel)
{
    // Both kinds stand still while the label is off the stage. On return the resuming kind catches
    // up at once, from 60 to 58 seconds, and the other keeps its old text for good.
    for (bool resumes : {true, false}) {
        auto timer = resumes ? CountdownTimer::install(label, in(60000))
                             : CountdownTimer::installUntilRemovedFromStage(label, in(60000));
        screen->removeFromParent();
        clock->advance(2000);
        EXPECT_EQ(label->text(), "00:01:00");
        stage->addChild(screen);
        EXPECT_EQ(label->text(), resumes ? "00:00:58" : "00:01:00");
        clock->advance(2000);
        EXPECT_EQ(label->text(), resumes ? "00:00:56" : "00:01:00");
        timer->destroy();
        clock->advance(2000);
        EXPECT_EQ(label->text(), resumes ? "00:00:56" : "00:01:00");
    }
}

TEST_F(Countdown, CanCloseAnotherCountdownAtItsEnd)
{
    auto closed = make<CountdownTimer>(nullptr, in(60000), false);
    // This timer ends on the first tick and destroys a timer that was started after it, while that
    // same tick is still being handed round. The label's timer comes last, so it shows whether the
    // round goes on after the removal.
    CountdownTimer::install(nullptr, in(500), {closed, &CountdownTimer::destroy});
    closed->start();
    CountdownTimer::install(label, in(60000));
    clock->advance(1000);
    EXPECT_EQ(label->text(), "00:00:59") << "the others go on";
}

TEST_F(Countdown, AClipHidesWhenItsTimeIsUpAlready)
{
    // A null clip must be accepted without an error.
    CountdownTimer::installOnRaraClip(nullptr, in(0));
    CountdownTimer::installOnRaraClip(panel, in(5000));
    EXPECT_EQ(label->text(), "00:00:05");
    EXPECT_TRUE(panel->visible());
    // The end time equals the present time, which already counts as over, so the panel is hidden
    // at once.
    CountdownTimer::installOnRaraClip(panel, in(0));
    EXPECT_FALSE(panel->visible());
}
