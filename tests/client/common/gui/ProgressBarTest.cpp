/*
 * Runs a clip of a hundred frames through the functions that move a progress bar, and checks the
 * frame it stands at and the words its listeners leave in a shared log. SetUp() builds the stopped
 * clip, logged() and logs() make the listeners, and pass() runs stage frames. The clock is
 * separate from these frames: advancing it ends the burning but doesn't move the bar.
 */
#include "tests/client/common/gui/ScreenFixture.h"

#include "common/gui/ProgressBarAdvancerUtil.h"

struct ProgressBar : ScreenTest {
    void SetUp() override
    {
        ScreenTest::SetUp();
        auto frames = emptyFrames(100);
        frames.insert(frames.begin() + 80, frameLabel("down"));
        add("Bar", frames);
        // The slide starts at the label, frame 80, and this event is sent two frames later, within
        // reach of the pass(3) in the slide test.
        at("Bar", 82, [](Ref<RaraClip> clip) { clip->dispatchEventWith("complete"); });
        bar = clip("bar", screen, "Bar");
        bar->stop();
    }
    Ref<Signal<>> logged(std::string word)
    {
        auto signal = make<Signal<>>();
        signal->add(self, [this, word] { log += word + " "; });
        return signal;
    }
    Function<void()> logs(std::string word)
    {
        return {self, [this, word] { log += word + " "; }};
    }
    void pass(int frames)
    {
        while (frames-- > 0)
            stage->enterFrame();
    }

    Ref<RaraClip> bar;
};

TEST_F(ProgressBar, StandsAtThePartThatIsDone)
{
    // 29 of 100 gives frame 27, which fits 29 / 100 * 100 being slightly below 29 in doubles: it
    // is cut to 28, and frames count from 0. A target of 0 gives the first frame.
    for (auto [value, target, frame] : {std::tuple{50., 100., 49}, {29, 100, 27}, {1, 100, 0}, {0, 100, 0},
             {300, 100, 99}, {5, 0, 0}, {0, 0, 0}, {-5, 100, 0}}) {
        ProgressBarAdvancerUtil::gotoPercentage(bar, value, target, false, logged("done"));
        EXPECT_EQ(bar->currentFrame(), frame) << value << " of " << target;
        EXPECT_EQ(written(), "done ");
    }
}

TEST_F(ProgressBar, PlaysUpToItsGoalAndNoFurther)
{
    // Four frames lead from 10 to 14, so after three the listener must still be silent. A bar that
    // already plays must not overshoot either.
    for (bool plays : {false, true}) {
        bar->gotoAndStopFrame(10);
        if (plays)
            bar->play();
        ProgressBarAdvancerUtil::gotoProgress(bar, 14, true, logged("done"));
        pass(3);
        EXPECT_EQ(written(), "");
        pass(5);
        EXPECT_EQ(bar->currentFrame(), 14);
        EXPECT_EQ(written(), "done ");
    }
    ProgressBarAdvancerUtil::gotoProgress(bar, 5, true, logged("back"));
    EXPECT_EQ(bar->currentFrame(), 5);
    EXPECT_EQ(written(), "back ") << "backwards at once";
    ProgressBarAdvancerUtil::gotoProgress(bar, 500, true, logged("end"));
    pass(200);
    EXPECT_EQ(bar->currentFrame(), 99);
    EXPECT_EQ(written(), "end ") << "the bar can't go beyond its last frame";
}

TEST_F(ProgressBar, ANewGoalReplacesTheLastOne)
{
    ProgressBarAdvancerUtil::gotoProgress(bar, 50, true, logged("far"));
    pass(2);
    ProgressBarAdvancerUtil::gotoProgress(bar, 10, true, logged("near"));
    EXPECT_EQ(written(), "far ") << "the listener of the replaced animation is notified";
    pass(60);
    EXPECT_EQ(bar->currentFrame(), 10);
    EXPECT_EQ(written(), "near ");

    ProgressBarAdvancerUtil::gotoProgress(bar, 50, true, logged("far"));
    ProgressBarAdvancerUtil::gotoProgress(bar, 20, false, logged("jump"));
    EXPECT_EQ(written(), "far jump ");
    bar->play();
    // Sixty frames from 20 lead to 80, well past the replaced goal of 50.
    pass(60);
    EXPECT_EQ(bar->currentFrame(), 80) << "the old goal no longer stops the bar";
}

TEST_F(ProgressBar, BurnsLongEnoughToBeSeen)
{
    bar->gotoAndStopFrame(10);
    ProgressBarAdvancerUtil::gotoProgressWithBurning(bar, 20, logs("fire"), logs("out"), logged("done"));
    EXPECT_EQ(written(), "fire ");
    clock->advance(499);
    EXPECT_EQ(written(), "");
    clock->advance(2);
    EXPECT_EQ(written(), "out ") << "after 30 frames, not 10";
    pass(20);
    EXPECT_EQ(written(), "done ");
    // The bar stands at 20, so this goal lies behind it, and no callback for the end is given.
    // Even the first callback stays silent then.
    ProgressBarAdvancerUtil::gotoProgressWithBurning(bar, 10, logs("fire"), nullptr);
    EXPECT_EQ(written(), "") << "the animation only ends if somebody waits for it";
}

TEST_F(ProgressBar, SlidesDownBeforeItRisesAgain)
{
    struct {
        Ref<Platform> platform;
        const char *during, *after;
    } cases[] = {{Platform::ANDROID, "fire extra ", ""}, {Platform::WEB, "fire fire extra ", "out "}};
    for (auto& [platform, during, after] : cases) {
        play(platform);
        bar->gotoAndStopFrame(30);
        // This goal is still pending when the slide starts, and must not carry the bar on to 60.
        ProgressBarAdvancerUtil::gotoProgress(bar, 60);
        ProgressBarAdvancerUtil::slideDown(bar, "down", 5, logs("fire"), logs("out"), logs("extra"));
        EXPECT_EQ(bar->currentFrame(), 80);
        pass(3);
        EXPECT_EQ(written(), during);
        EXPECT_EQ(bar->currentFrame(), 5);
        clock->advance(2000);
        EXPECT_EQ(written(), after);
    }
}
