/*
 * Shows banners on a native stage and reads their texts back from the log. The clock is moved by
 * hand, so a banner ends only when a test advances the time, clicks it or restarts the
 * application. The switch `Enabled` and the stages are global, which is why SetUp and TearDown set
 * and reset them around each test.
 */
#include "tests/client/Launched.h"

#include "common/ApplicationExecution.h"
#include "common/ApplicationRestartSignal.h"
#include "common/gui/StageUtils.h"
#include "starpak/utils/NativeStageMessage.h"

struct Banners : Launched {
    void SetUp() override
    {
        Launched::SetUp();
        StageUtils::init(stage, make<NativeStageHolder>(native));
        NativeStageMessage::Enabled = true;
    }
    void TearDown() override
    {
        // Lets the time of waiting banners run out while their stages still exist.
        clock->advance(100000);
        NativeStageMessage::Enabled = false;
        StageUtils::init(nullptr, nullptr);
        Launched::TearDown();
    }
    // Returns the messages that have been shown since the last call. They are also in the log.
    std::string shown()
    {
        std::string lines = logged(), texts;
        const std::string words = "Showing Message: ";
        for (size_t at = 0; (at = lines.find(words, at)) != std::string::npos; at += words.size())
            texts += lines.substr(at + words.size(), lines.find('\n', at) - at - words.size()) + " ";
        return texts;
    }
    Ref<Stage> stage = make<Stage>(), native = make<Stage>();
};

TEST_F(Banners, ShowOneAfterTheOther)
{
    NativeStageMessage::showNotification("one");
    NativeStageMessage::showNotification("two", 0xff, 500);
    NativeStageMessage::showNotification("three");
    EXPECT_EQ(shown(), "one ");
    EXPECT_EQ(native->numChildren(), 1);
    EXPECT_EQ(stage->numChildren(), 1) << "nothing below it is touched";
    clock->advance(3999);
    EXPECT_EQ(shown(), "");
    // Without a duration a banner stays for 4000 ms, and the next one follows at once.
    clock->advance(1);
    EXPECT_EQ(shown(), "two ");
    native->getChildAt(0)->dispatchEventWith("click");
    EXPECT_EQ(shown(), "three ");
    // "two" had 500 ms but was clicked away. Its timer would fire within these 600 ms and must
    // leave "three" alone.
    clock->advance(600);
    EXPECT_EQ(native->numChildren(), 1) << "the time of the one before does not end it";

    ++ApplicationExecution::id;
    ApplicationRestartSignal::signal()->dispatch();
    // The child on the ordinary stage belongs to the banner too and has to go with it.
    EXPECT_EQ(native->numChildren() + stage->numChildren(), 0);
    NativeStageMessage::showNotification("after the restart");
    EXPECT_EQ(shown(), "after the restart ");
}

TEST_F(Banners, AreNotForPlayers)
{
    NativeStageMessage::Enabled = false;
    NativeStageMessage::showNotification("secret");
    NativeStageMessage::showNotificationForce("x", "secret");
    EXPECT_EQ(native->numChildren(), 0);
    // Launched as "dev", the banners appear even though `Enabled` is still false.
    launch("dev");
    NativeStageMessage::showNotification("to developers");
    EXPECT_EQ(native->numChildren(), 1);
}

TEST_F(Banners, StandBelowANotch)
{
    for (auto [system, y] :
        {std::pair{"iOS 13.1 iPhone11,8", 60}, {"iOS 13.1 iPhone12,1", 90}, {"Android 9", 0}, {"", 0}}) {
        application->system = system;
        EXPECT_EQ(NativeStageMessage::computeY(), y) << system;
    }
}
