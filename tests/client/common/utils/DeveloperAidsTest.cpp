/*
 * Checks three aids for developers: functions bound to keys, a beep, and a periodic memory sample
 * in the log. Each runs against a stage, sound output or clock that the test controls. A restart
 * drops the key bindings but must not stop the sampling.
 */
#include "common/ApplicationRestartSignal.h"
#include "common/gui/StageUtils.h"
#include "common/utils/Beeper.h"
#include "common/utils/DevModeKeyboardEventHelper.h"
#include "common/utils/MemoryHistoryTracker.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Touch.h"
#include "platform/files/Directories.h"
#include "platform/sound/manual/ManualSound.h"
#include "tests/Test.h"
#include "tests/platform/log/LineKeeper.h"

class Counter : public Object {
    CLASS()
public:
    void open() { calls += "open "; }
    void close() { calls += "close "; }
    std::string calls;
};

TEST(DeveloperKeys, CallWhoRegisteredUntilARestart)
{
    auto stage = make<Stage>();
    StageUtils::init(stage, nullptr);
    auto keys = make<DevModeKeyboardEventHelper>();
    auto tool = make<Counter>();
    // The helper is given no stage; it hears the one that was passed to StageUtils beforehand.
    auto press = [&](int key) { stage->dispatchEvent(make<KeyEvent>("keyUp", key)); };

    keys->register_(120, {tool, &Counter::open});
    keys->register_(120, {tool, &Counter::close});
    press(120);
    press(192);
    // Reading the record also empties it, so the next check sees only later calls.
    EXPECT_EQ(std::exchange(tool->calls, ""), "open close ");
    keys->unregister(120, {tool, &Counter::open});
    press(120);
    EXPECT_EQ(std::exchange(tool->calls, ""), "close ");
    ApplicationRestartSignal::signal()->dispatch();
    press(120);
    EXPECT_EQ(tool->calls, "");
    keys->destroy();
}

TEST(Beeper, BeepsOverlap)
{
    auto directories = make<Directories>();
    directories->application = ".";
    Directories::install(directories);
    auto output = make<ManualSoundOutput>();
    SoundOutput::install(output);
    Beeper::beep();
    Beeper::beep();
    EXPECT_EQ(output->channels->size(), 2);
    SoundOutput::install(nullptr);
    Directories::install(nullptr);
}

TEST(MemoryHistory, IsSampledEveryFiveMinutesAlsoAfterARestart)
{
    auto clock = ManualClock::install();
    auto log = make<LineKeeper>();
    LogSetup::replace(LogLevel::Info, {log});
    // Empties the log, moves the clock and counts the samples: a text split at n marks gives n + 1
    // pieces, hence the - 1.
    auto samplesIn = [&](int minutes) {
        log->lines.clear();
        clock->advance(minutes * 60'000);
        return int(Text(log->lines).split("Memory Sample").size()) - 1;
    };
    auto history = MemoryHistoryTracker::getInstance();
    EXPECT_EQ(samplesIn(4), 0);
    // Without a fresh interval, the 4 + 4 minutes would already hold a sample. Two reports in a
    // row must also leave just one timer running, or the sixth minute would show two samples.
    history->printReport();
    history->printReport();
    EXPECT_EQ(samplesIn(4), 0) << "the interval starts again after a report";
    EXPECT_EQ(samplesIn(2), 1);
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_EQ(samplesIn(10), 2);
}

#include "tests/client/common/utils/DeveloperAidsTest.classes.h"
