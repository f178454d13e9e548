/*
 * Checks that a prize wheel or a sliding strip comes to rest exactly at the chosen prize. A test
 * starts a spin, names the result with stopSpin() and advances the clock. The frame loop then
 * drives the stage, the spinner turns the clip, and its signals write the phases into the log. The
 * final angle or position is compared with one worked out by hand.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "common/gui/prizewheel/PrizeWheelSpinner.h"
#include "common/gui/prizewheel/SpinDecelerationHelper.h"
#include "platform/data/StandardJson.h"
#include "platform/loop/Loop.h"
#include "runtime/Turn.h"

struct PrizeWheel : ScreenTest {
    void SetUp() override
    {
        ScreenTest::SetUp();
        Loop::the().add(Loop::Frame, {stage, &Stage::enterFrame});
    }
    // `more` is placed before the closing brace of the JSON text, so it must begin with a comma.
    static Ref<PrizeWheelSpinConfiguration> configuration(std::string more = "")
    {
        return PrizeWheelSpinConfiguration::fromDynamicObject(StandardJson::parse(
            R"({"spinStartDuration": 0.5, "spinStartEasing": "SineEaseIn", "maxSpeed": 10, "minimalSpinDuration": 1,
                "spinStopDuration": 0.5, "spinStopEasing": "SineEaseOut")"
            + more + "}")
                .as<MapBase>());
    }
    // Each call makes a new clip, and `wheel` and degrees() then refer to the newest one. The
    // height of 600 is needed by the reel style only: with 6 prizes each is 100 high.
    Ref<PrizeWheelSpinner> spinner(Ref<PrizeWheelSpinConfiguration> configuration, int prizes = 8,
        Ref<PrizeWheelStyle> style = PrizeWheelStyle::Pizza)
    {
        wheel = clip("wheel", screen);
        wheel->putClientProperty("REEL_HEIGHT", 600);
        auto spinner = make<PrizeWheelSpinner>(wheel, prizes, configuration, style);
        for (auto [signal, word] : {std::pair{spinner->starting(), "starting "}, {spinner->maxSpeedReached(), "max "},
                 {spinner->stopping(), "stopping "}, {spinner->stopped(), "stopped "}})
            signal->add(self, [this, word = word] { log += word; });
        return spinner;
    }
    double degrees() const { return wheel->rotation() * 180 / M_PI; }

    Ref<RaraClip> wheel;
};

TEST_F(PrizeWheel, ComesToRestWithTheSliceAtThePointer)
{
    // In the last case each of the 8 slices has 45 degrees and prize 1 covers three of them. It
    // reaches from 22.5 to 157.5, so its middle is at 90, and 6 prizes remain.
    struct {
        const char* more;
        int prizes;
        // The angles of the centers of the prizes, clockwise from the pointer.
        std::vector<double> middles;
    } cases[] = {
        {"", 4, {0, 90, 180, 270}},
        {R"(, "rotateDirection": "CounterClockWise")", 4, {0, 90, 180, 270}},
        {R"(, "geometricalSlices": 8, "specialSlices": [{"leadingIndex": 1, "slices": 3}])", 6,
            {0, 90, 180, 225, 270, 315}},
    };
    for (auto& [more, prizes, middles] : cases)
        for (size_t i = 0; i < middles.size(); ++i) {
            auto spinner = this->spinner(configuration(more), prizes);
            spinner->startSpin();
            spinner->stopSpin(int(i));
            clock->advance(3500);
            EXPECT_EQ(written(), "starting max stopping stopped ");
            // The turn of the wheel must cancel the angle of the prize. Prize 1 of 4 is at 90, so
            // the wheel must rest at 270 or -90, plus full turns.
            EXPECT_NEAR(std::remainder(middles[i] + degrees(), 360), 0, 1e-6) << more << " " << i;
            EXPECT_GT(std::abs(degrees()), 360);
            double atRest = degrees();
            clock->advance(500);
            EXPECT_EQ(degrees(), atRest);
        }
}

TEST_F(PrizeWheel, StopsAlsoWithoutSpeed)
{
    auto still = configuration();
    still->maxSpeed = 0;
    auto spinner = this->spinner(still);
    spinner->startSpin();
    spinner->stopSpin(6);
    clock->advance(3500);
    EXPECT_EQ(written(), "starting max stopping stopped ");
    // With 8 prizes, number 6 is at 6 * 45 = 270 degrees, so another 90 bring it to the pointer.
    EXPECT_NEAR(std::remainder(degrees(), 360), 90, 1e-6);
}

TEST_F(PrizeWheel, SlowsDownFromItsTopSpeed)
{
    auto deceleration = SpinDecelerationHelper::computeDecelerationDegrees(configuration());
    auto& steps = deceleration->speedValues->items();
    // There is one step for each frame: 0.5 seconds at 60 frames a second give 30.
    EXPECT_EQ(steps.size(), 30u);
    EXPECT_LT(steps[0], 10);
    EXPECT_GT(steps[0], 9);
    EXPECT_NEAR(steps.back(), 0, 1e-9);
    // Read backwards the steps grow, so the speed never rises while the wheel slows down.
    EXPECT_TRUE(std::is_sorted(steps.rbegin(), steps.rend()));
    EXPECT_DOUBLE_EQ(deceleration->totalDistance, std::accumulate(steps.begin(), steps.end(), 0.));
}

TEST_F(PrizeWheel, SpinsForItsShortestTime)
{
    auto spinner = this->spinner(configuration());
    // With 8 prizes the valid results are 0 to 7.
    EXPECT_THROW(spinner->stopSpin(8), Error);
    EXPECT_THROW(spinner->stopSpin(-1), Error);
    spinner->startSpin();
    clock->advance(50);
    spinner->stopSpin(3);
    // Only 950 ms have passed, less than the 500 ms to gain speed and the 1000 ms of the shortest
    // spin. So the wheel may not stop yet, although its result is known.
    clock->advance(900);
    EXPECT_EQ(written(), "starting max ");

    // The next spin must not use the result of the last one.
    spinner->startSpin();
    clock->advance(5000);
    EXPECT_EQ(written(), "starting max ");
    spinner->stopSpin(0);
    clock->advance(2000);
    EXPECT_EQ(written(), "stopping stopped ");
    EXPECT_NEAR(std::remainder(degrees(), 360), 0, 1e-6);
}

TEST_F(PrizeWheel, CanBeStoppedAtOnce)
{
    auto spinner = this->spinner(configuration());
    spinner->startSpin();
    spinner->stopSpin(3);
    // The jump to prize 2 replaces the rest of the slowdown, so "stopped" is not logged. The prize
    // is at 90 degrees, and the wheel stands at 360 - 90 = 270 without extra turns.
    spinner->stopping()->addOnce(spinner, [&] { spinner->stopImmediately(2); });
    clock->advance(5000);
    EXPECT_EQ(written(), "starting max stopping ");
    EXPECT_NEAR(degrees(), 270, 1e-9);

    spinner->startSpin();
    spinner->stopSpin(3);
    // The spinner is destroyed inside its own signal, and the second destroy() below must be
    // accepted too.
    spinner->stopped()->addOnce(spinner, &PrizeWheelSpinner::destroy);
    clock->advance(5000);
    EXPECT_EQ(written(), "starting max stopping stopped ");
    spinner->destroy();
}

TEST_F(PrizeWheel, CanBeDestroyedByAListenerWhileItSlowsDown)
{
    auto spinner = this->spinner(configuration());
    // The second listener is added when the slowdown begins, so destroy() runs in the middle of an
    // angle update. After that no "stopped" may follow.
    spinner->stopping()->addOnce(
        self, [&] { spinner->degreesUpdatedSignal()->addOnce(self, [&] { spinner->destroy(); }); });
    spinner->startSpin();
    spinner->stopSpin(3);
    clock->advance(5000);
    EXPECT_EQ(written(), "starting max stopping ");
}

TEST_F(PrizeWheel, SlidesAsAStrip)
{
    auto spinner = this->spinner(configuration(), 6, PrizeWheelStyle::Reel);
    struct {
        int slice;
        double y;
    } cases[] = {{0, -500}, {3, -200}, {1, 0}, {5, -400}};
    // Slice 1 is at y = 0 and each later one is 100 higher. Slice 0 comes after slice 5, at -500.
    for (auto [slice, y] : cases) {
        spinner->setSlice(slice);
        EXPECT_NEAR(wheel->y(), y, 1e-9) << slice;
    }
    // The top speed varies from 7.7 to 15.4, so the spins cover different distances. The strip
    // must still end at the same place in both directions.
    for (const char* direction : {"ClockWise", "CounterClockWise"})
        for (auto [slice, y] : cases)
            for (int speed = 7; speed < 15; ++speed) {
                auto spins = configuration(std::string(R"(, "rotateDirection": ")") + direction + "\"");
                spins->maxSpeed = speed * 1.1;
                auto spinner = this->spinner(spins, 6, PrizeWheelStyle::Reel);
                spinner->startSpin();
                spinner->stopSpin(slice);
                clock->advance(5000);
                EXPECT_NEAR(wheel->y(), y, 1e-6) << slice << " " << direction << " " << spins->maxSpeed;
                spinner->destroy();
            }
    EXPECT_THROW(make<PrizeWheelSpinner>(clip("", screen), 6, configuration(), PrizeWheelStyle::Reel), Error)
        << "no height";
}
