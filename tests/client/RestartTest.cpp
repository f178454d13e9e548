// Tests restarting the game without ending its process.

#include "tests/client/common/gui/OnDevice.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "MatchSignals.h"
#include "OrvantaCommons.h"
#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/sound/manual/ManualSound.h"
#include "runtime/Context.h"
#include "runtime/Turn.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/TandivoGameController.h"

// Fails in the step that a restart runs on the controller, so that a test can see whether the
// later steps still happen.
class BrokenController : public Object, public virtual ITandivoGameController {
    CLASS()
public:
    void performExitToLobby() override {}
    void openInviteFriendsPopup() override {}
    void beforeApplicationRestart() override { throw Error("no room"); }
    Text getDeviceModel() override { return ""; }
};

// Answers a request for a system parameter with the same text, whatever name and default are
// passed. A test sets that text through minutes, which starts as null, like a parameter that
// doesn't exist.
class SystemParameters : public Object, public virtual IApplicationPm {
    CLASS()
public:
    bool devModeOrTestPlayer() override { return false; }
    bool isTestPlayer() override { return false; }
    Text getSystemParameter(Text, Text) override { return minutes; }
    Value clientInternalParams() override { return nullptr; }
    Ref<ApplicationLoginResponse> applicationLoginResponse() override { return nullptr; }
    void setAppUserProfileImage(Ref<RaraClip>) override {}
    bool isNewPlayer() override { return false; }
    Text minutes;
};

// Collects in told, in the order of the calls, what the callbacks of a test report. Each callback
// adds its own word, so one comparison shows which of them ran, how often and in which order.
struct RestartTest : OnDevice {
    std::string told;
    Ref<Container> ear = make<Container>();

    void SetUp() override
    {
        OnDevice::SetUp();
        hold(Platform::ANDROID, Brand::Orvanta, 1920, 1080);
    }
    void TearDown() override
    {
        // These are shared by the whole process. Without the reset, the next test would find the
        // controller, parameters or context of this one.
        ApplicationPm::instance = nullptr;
        TandivoGameController::instance = nullptr;
        OrvantaCommons::mainApplicationContext = nullptr;
        OnDevice::TearDown();
    }
    void restart()
    {
        // The callback stands for the new start of the game, so "start " in told marks the point
        // where the restart hands over to it.
        ApplicationRestartHelper::restartApplication({ear, [&] { told += "start "; }});
    }
    Function<void()> tell(const char* text)
    {
        return {ear, [this, text] { told += text; }};
    }
};

TEST_F(RestartTest, NotifiesObjectsThatSurviveTheRestart)
{
    auto signal = ApplicationRestartHelper::createSignal();
    signal->add(tell("signal "));
    ApplicationRestartHelper::onNextRestart(tell("next "));
    TimeoutHelper::invokeLater(tell("timer "), 50);
    auto output = make<ManualSoundOutput>();
    SoundOutput::install(output);
    output->load(nullptr)->play(0, 1000);
    ApplicationRestartHelper::isFirstLaunch = true;
    restart();
    // The callback for the next restart runs before the new start. The listener of the signal and
    // the timer haven't run yet, and the steps below show that they are gone.
    EXPECT_EQ(told, "next start ");
    EXPECT_FALSE(ApplicationRestartHelper::isFirstLaunch);
    EXPECT_EQ(stage->numChildren(), 0);
    EXPECT_TRUE(output->channels->last()->over);
    SoundOutput::install(nullptr);

    signal->dispatch();
    // The timer was due after 50 milliseconds. As "timer " doesn't appear after 1000, the restart
    // has cancelled it.
    clock->advance(1000);
    restart();
    // The second restart adds "start " but no "next ", because onNextRestart holds for a single
    // restart.
    EXPECT_EQ(told, "next start start ");
    // The restart removed the listener but not the signal itself, which still works for a new one.
    signal->add(tell("signal "));
    signal->dispatch();
    EXPECT_EQ(told, "next start start signal ");
}

TEST_F(RestartTest, GoesOnWhenAStepFails)
{
    std::string errors;
    // The same function object is needed again to remove the listener, since uncaughtErrors()
    // outlives the test.
    Function<void(Error)> hear{ear, [&](Error error) { errors += error.message().view(); }};
    uncaughtErrors()->add(hear);
    TandivoGameController::instance = make<BrokenController>();
    auto context = make<Context>();
    context->add(make<MatchSignals>());
    context->build();
    OrvantaCommons::mainApplicationContext = context;
    EXPECT_TRUE(MatchSignals::instance->matchStarting);
    restart();
    uncaughtErrors()->remove(hear);
    // The error of the controller is reported once, and yet the steps after it were done: the
    // signals of the match are gone and the new start was called.
    EXPECT_EQ(errors, "no room");
    EXPECT_EQ(MatchSignals::instance, nullptr);
    EXPECT_EQ(told, "start ");
}

TEST_F(RestartTest, CanBeRequestedByObjectsThatItDestroys)
{
    Function<void(Text)> hear{ear, [&](Text reason) { told += reason.view(); }};
    ApplicationRestartHelper::restartRequested()->add(hear);
    // This request is delivered when the clock moves on, while requestRestart calls its listeners
    // at once. The restart between the two drops neither the pending request nor the listener, so
    // told grows from "now start " to "now start later".
    ApplicationRestartHelper::requestRestartOnNativeThread("later");
    ApplicationRestartHelper::requestRestart("now ");
    restart();
    EXPECT_EQ(told, "now start ");
    clock->advance(100);
    EXPECT_EQ(told, "now start later");
    ApplicationRestartHelper::restartRequested()->remove(hear);
}

TEST_F(RestartTest, IsDueAfterALongSleep)
{
    EXPECT_FALSE(ApplicationRestartHelper::isRestartRequired(-1)) << "before the login";
    auto parameters = make<SystemParameters>();
    ApplicationPm::instance = parameters;
    // The number at the beginning of the text counts minutes: " 12.5 minutes" gives 12.5 * 60000 =
    // 750000 milliseconds. Without a number the result is the largest int. Production raises "0"
    // to ten minutes, while dev takes the value as it is, even a negative one.
    struct {
        const char *environment, *minutes;
        double minimum;
    } rows[] = {
        {"production", nullptr, 2147483647},
        {"production", "soon", 2147483647},
        {"production", "0", 600000},
        {"production", " 12.5 minutes", 750000},
        {"dev", "0", 0},
        {"dev", "-1", -60000},
    };
    for (auto& row : rows) {
        launch(row.environment);
        parameters->minutes = row.minutes;
        EXPECT_EQ(ApplicationRestartHelper::minimumTimeToRestart(), row.minimum) << row.environment;
    }
    // The last row has left the environment at dev, so the ten minutes of production don't apply
    // and "1" means 60000 milliseconds. The limit itself isn't enough: a restart is due from 60001
    // on.
    parameters->minutes = "1";
    int asleep = clock->milliseconds();
    clock->advance(60000);
    EXPECT_FALSE(ApplicationRestartHelper::isRestartRequired(asleep));
    clock->advance(1);
    EXPECT_TRUE(ApplicationRestartHelper::isRestartRequired(asleep));
}

TEST_F(RestartTest, ReplacesTheSignalsOfTheApplication)
{
    GameSignals::init();
    // A second init must not add to the 50 lines of the status counted below.
    GameSignals::init();
    auto before = GameSignals::instance;
    before->beep->add(tell("beep "));
    // Drops what was logged so far, so that the count covers printStatus alone.
    logged();
    GameSignals::printStatus();
    std::string status = logged();
    EXPECT_EQ(std::ranges::count(status, '\n'), 50);
    // The name is padded to 34 characters: 4 for "beep" and 30 spaces.
    EXPECT_NE(status.find("Signal beep" + std::string(30, ' ') + "1 Listener(s)"), std::string::npos);
    EXPECT_NE(status.find("Signal vipLevelUp "), std::string::npos);

    // The second call for the same signal does nothing, so "beep " is told once.
    OnceSignalHelper::dispatchOnce(before->beep);
    OnceSignalHelper::dispatchOnce(before->beep);
    EXPECT_EQ(told, "beep ");
    restart();
    EXPECT_NE(GameSignals::instance, before);
    // The restart has removed the listener from the old signals too, so this adds nothing to told.
    before->beep->dispatch();
    EXPECT_EQ(told, "beep start ");
    before->beep->add(tell("again"));
    // The restart also made the helper forget which signals it had dispatched. Otherwise this call
    // would be skipped like the second one above.
    OnceSignalHelper::dispatchOnce(before->beep);
    EXPECT_EQ(told, "beep start again");
}

#include "tests/client/RestartTest.classes.h"
