// Tests what covers the screen while the game starts, and on the way back to the lobby.

#include "tests/client/ui/application/InstalledArt.h"

#include "pm/DynamicAssetsPm.h"
#include "ui/application/AppSplashScreenContentTask.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/BackToLobbySplashScreen.h"

// Drives the splash screens through signals, taps and passing time, and checks what they show,
// send and call back. start() puts a fresh ApplicationSplashScreen on the stage and disposes of
// the previous one, so a test can begin again with other settings. Progress comes from the boot
// percentage and from report(), and is read back with percentage(). Callbacks made by call() add
// their names to `called`, while `mails` records what is sent. Later tests add banners, the
// content of a season and the screen shown on the way back to the lobby.
struct SplashScreensTest : InstalledArt {
    Ref<ApplicationSplashScreen> splash;
    std::string called;

    void SetUp() override
    {
        InstalledArt::SetUp();
        // Must be set before start(), which loads the package of this name.
        ApplicationSplashScreen::pakName = "gpu/brand/orvanta/application/application-splash-screen.starpak";
        start();
    }
    // Many tests have already disposed of the splash themselves, so dispose() must bear being
    // called again.
    void TearDown() override
    {
        splash->dispose();
        splash = nullptr;
        InstalledArt::TearDown();
    }
    void start(int bootPercentage = 0)
    {
        if (splash)
            splash->dispose();
        load(ApplicationSplashScreen::pakName);
        // Set before the splash is made, because its progress begins at this value.
        bootSprite->ORVANTA_BOOT_PERCENTAGE = bootPercentage;
        splash = make<ApplicationSplashScreen>(GuiUtils::createClip("com.orvanta.application.ApplicationSplashScreen"));
        ApplicationSplashScreen::instance = splash;
        StageHelper::addChild(splash->component(), StageLayer::Default);
    }
    // Only the pointer is captured, so `name` must outlive the callback, as a literal does. The
    // names end with a space, so `called` shows which callbacks ran and in what order.
    Function<void()> call(const char* name)
    {
        return {mails, [this, name] { called += name; }};
    }
    int percentage() { return splash->getReflectedProperty("currentProgress").toInt(); }
    void report(int progress) { GameSignals::instance->applicationStartupProgress->dispatch(progress); }
    Ref<RaraClip> part(Text name) { return splash->component()->fishRaraClip(name); }
};

TEST_F(SplashScreensTest, ProgressNeverStandsStillNorGoesBack)
{
    // The values are the boot percentage, the progress after a wait of 10 without any report, and
    // the progress after 80 was reported. With a boot percentage of 85 the report of 80 is lower,
    // so the bar stays at 85.
    for (auto [boot, creeps, afterHalf] : {std::tuple{0, 37, 80}, {40, 57, 80}, {85, 85, 85}}) {
        SCOPED_TRACE(boot);
        start(boot);
        EXPECT_EQ(percentage(), boot);
        wait(10);
        EXPECT_NEAR(percentage(), creeps, 1);
        // The 10 is below what is already shown and must not pull the bar back. The 80 is
        // approached gradually, so right after the report the bar is still near its old value.
        report(10);
        report(80);
        EXPECT_NEAR(percentage(), creeps, 1) << "it jumps";
        wait(10);
        wait(2);
        EXPECT_EQ(percentage(), afterHalf);
        EXPECT_EQ(textIn(splash->component(), "progressLabel"), Text::of(afterHalf) + "%");
        EXPECT_EQ(part("progressBar")->currentFrame(), afterHalf);
        report(100);
        pass(0.35);
        EXPECT_EQ(percentage(), 100);
        // This happens when the login is tried again.
        splash->startProgressFromStart();
        // The restart returns to the boot percentage rather than to 0.
        EXPECT_EQ(percentage(), boot);
    }
}

TEST_F(SplashScreensTest, OffersHelpWhenTheStartTakesLong)
{
    // The two waits enclose the moment at which the button appears, somewhere between 39 and 41.
    wait(39);
    EXPECT_FALSE(part("supportButton")->visible());
    wait(2);
    ASSERT_TRUE(part("supportButton")->visible());
    tap(part("supportButton"));
    EXPECT_EQ(mails->sent, "support:Splash Screen ");
}

TEST_F(SplashScreensTest, SendsTheLogAfterManyTouchesInACorner)
{
    for (auto [environment, touches] :
        {std::pair{OrvixEnvironment::Production.ref(), 25}, {OrvixEnvironment::Staging.ref(), 5}}) {
        OrvixEnvironment::current = environment;
        start();
        auto corner = splash->component()->fish("debugButton");
        // Stops one tap short: 24 in production, 4 in staging. The tap after the wait completes
        // the number, so the pause of 2.1 does not reset the count.
        for (int i = 1; i < touches; ++i)
            tap(corner);
        wait(2.1);
        EXPECT_EQ(mails->sent, "");
        tap(corner);
        // The screen is half transparent as a sign that the touches were recognised, until the log
        // has been sent.
        EXPECT_EQ(splash->component()->alpha(), 0.5);
        wait(2.1);
        EXPECT_EQ(splash->component()->alpha(), 1);
        // Reads the record and empties it, so that the next check sees new mail only.
        EXPECT_EQ(std::exchange(mails->sent, ""), "log ");

        for (int i = 0; i < touches; ++i)
            tap(corner);
        splash->dispose();
        wait(2.1);
        EXPECT_EQ(std::exchange(mails->sent, ""), "log ") << "the game has started in the meantime";
    }
}

TEST_F(SplashScreensTest, SaysThatItReconnectsUntilFilesArriveOrItTriesAgain)
{
    EXPECT_EQ(part("reconnectingMC")->currentFrame(), 0);
    for (bool triesAgain : {false, true}) {
        GameSignals::instance->reconnectingMessage->dispatch();
        pass(0.5);
        // The second message must not start the animation over, or the frame would be back near 0.
        GameSignals::instance->reconnectingMessage->dispatch();
        EXPECT_GT(part("reconnectingMC")->currentFrame(), 10);
        // Either a progress report or a restart of the progress hides the message.
        triesAgain ? splash->startProgressFromStart() : report(30);
        EXPECT_EQ(part("reconnectingMC")->currentFrame(), 0);
    }
}

TEST_F(SplashScreensTest, ShowsTheStepsOfTheStartFromTheChooserOn)
{
    auto panel = part("loadPhasePanel");
    GameSignals::instance->loadPhase->dispatch("early");
    splash->showApplicationDeploymentChooser(call("chosen "));
    pass(8.5);
    EXPECT_EQ(called, "chosen ");
    GameSignals::instance->loadPhase->dispatch("Fonts");
    EXPECT_TRUE(panel->visible());
    EXPECT_EQ(textIn(panel, "messageLabel"), "Fonts");

    // Without the chooser in the clip, a message takes its place and the callback runs after about
    // 2: not yet at 1.9, but at 2.1.
    splash->component()->fish("deploymentsChooser")->removeFromParent();
    splash->showApplicationDeploymentChooser(call("later "));
    EXPECT_EQ(textIn(panel, "messageLabel"), "Deployment Chooser Missing!");
    wait(1.9);
    EXPECT_EQ(called, "chosen ");
    pass(0.2);
    EXPECT_EQ(called, "chosen later ");
}

TEST_F(SplashScreensTest, EndsWithAFullProgressBar)
{
    // Nothing has been reported in this test, so the full bar comes from the outro itself.
    splash->playOutro(call("gone "));
    pass(0.1);
    EXPECT_EQ(called, "");
    pass(0.5);
    EXPECT_EQ(called, "gone ");
    EXPECT_EQ(percentage(), 100);
    splash->dispose();
    splash->dispose();
    EXPECT_FALSE(ApplicationSplashScreen::instance);
    EXPECT_EQ(shown(StageLayer::Default)->size(), 0);
    // These signals arrive too late, and must be ignored.
    report(50);
    GameSignals::instance->reconnectingMessage->dispatch();
    // Goes past the time at which the support button would appear, so a timer that is still
    // running would fire here.
    wait(45);
}

// Creates a banner. The area that must be visible on the screen is called "bounds".
static Ref<RaraClip> makeBanner(const std::string& height, const std::string& y)
{
    std::string path = (std::filesystem::temp_directory_path() / "banner-XXXXXX").string();
    // mkdtemp() replaces the X characters inside `path` itself, so `path` names the real folder
    // afterwards.
    auto folder = make<File>(mkdtemp(path.data()));
    // The area spans -400 to 400 across and ends at y = 0. `bounds` is the same area moved down by
    // `y`: with a height of 100 and y = 0.5 it reaches from -99.5 to 0.5.
    folder->resolve("package.txt")
        ->writeText("rectangle area x=-400 y=-" + height + " width=800 height=" + height
            + " color=#cc2244\n"
              "clip Banner as=ApplicationLoader\n"
              "    frame\n"
              "        place area\n"
              "        place area name=bounds y="
            + y);
    auto pak = RaraPak::readPak(describePackage(path).write(), PakReadLevel::Full);
    folder->remove();
    // This package is not registered in the library, so it is initialised and marked as loaded by
    // hand before a clip is made from it.
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    return pak->createRaraClipInstance("ApplicationLoader");
}

TEST_F(SplashScreensTest, HasABannerBelowTheBar)
{
    // A banner 100 high fits below the bar at full size, while one 200 high has to be scaled down.
    for (auto [height, smaller] : {std::pair{"100", false}, {"200", true}}) {
        auto banner = makeBanner(height, "0.5");
        splash->showBanner(banner);
        ASSERT_TRUE(banner->stage());
        Rectangle seen = banner->getBounds(stage), bar = part("progressBar")->getBounds(stage);
        EXPECT_GT(seen.y, bar.y + bar.height);
        EXPECT_NEAR(seen.x + seen.width / 2, width / 2, 1);
        EXPECT_EQ(banner->scaleX() < 1, smaller);
    }
    // An offset of 0.5 was accepted above, but 2 is too far from the origin, so the banner is
    // refused and the reason logged.
    auto banner = makeBanner("100", "2");
    splash->showBanner(banner);
    EXPECT_FALSE(banner->stage());
    EXPECT_TRUE(hasLogged("Application Loader 'bounds' must reside on (0,0)"));
}

// Content that the server has scheduled for a season.
class SeasonBanner : public DynamicAsset {
    CLASS()
public:
    // Keeps the clip, so that the test can tell whether the banner was ever asked for.
    Ref<RaraClip> createRaraClip(Text) override { return banner = makeBanner("100", "0"); }
    Ref<RaraClip> banner;
};
class Season : public DynamicAssetsPm {
    CLASS()
public:
    // Gives the same content for every type, and null until the test sets it.
    Ref<DynamicAsset> getDynamicAsset(Ref<DynamicAssetType>) override { return content; }
    Ref<SeasonBanner> content;
};

TEST_F(SplashScreensTest, ShowsTheBannerOfTheSeason)
{
    auto season = make<Season>();
    DynamicAssetsPm::instance = season;
    EXPECT_FALSE(make<AppSplashScreenContentTask>()->wantsToStart());

    season->content = make<SeasonBanner>();
    EXPECT_FALSE(make<AppSplashScreenContentTask>()->wantsToStart()) << "without a package";
    season->content->url = "gpu/core/application/commons.starpak";
    auto isLoaded = [&] {
        return RaraPakLibrary::getLibraryMediaState(season->content->url) == RaraPakMediaState::InRAM;
    };
    for (bool inTime : {true, false}) {
        auto task = make<AppSplashScreenContentTask>();
        int completed = 0;
        task->getCompleteSignal()->add(season, [&] { ++completed; });
        ASSERT_TRUE(task->wantsToStart());
        task->execute();
        // Checked right after execute(): the task reports completion without waiting for the
        // package, so loading a banner does not hold up the launch.
        EXPECT_EQ(completed, 1) << "the launch waits for it";
        if (!inTime)
            splash->dispose();
        ASSERT_TRUE(
            waitUntil([&] { return hasLogged("RaraPak Loaded ###: {\"pakName\":\"gpu/core/application/commons"); }));
        // If the splash has gone before the package arrives, no banner is made and the package
        // does not stay in memory.
        EXPECT_EQ(bool(season->content->banner), inTime);
        EXPECT_EQ(isLoaded(), inTime);
        splash->dispose();
        EXPECT_FALSE(isLoaded());
        // The second round waits for the same log line, and would find the one from the first
        // round at once.
        log->lines = "";
        season->content->banner = nullptr;
        start();
    }
    // The instance is static, so later tests would otherwise still find this season.
    DynamicAssetsPm::instance = nullptr;
}

TEST_F(SplashScreensTest, ShowStart)
{
    fitsTheScreen([&] {
        GameSignals::instance->reconnectingMessage->dispatch();
        // By now the support button is visible as well, so it is on the screen together with the
        // reconnecting message.
        wait(41);
        pass(0.3);
        expectNothingBare();
    });
}
TEST_F(SplashScreensTest, ShowBackToLobby)
{
    fitsTheScreen([&] {
        // Clears the start screen away first, so that the picture shows the lobby screen alone.
        splash->dispose();
        load("gpu/brand/orvanta/lobby/back-to-lobby.starpak");
        auto screen = make<BackToLobbySplashScreen>();
        StageHelper::addChild(screen->mainRaraClip(), StageLayer::Default);
        EXPECT_EQ(BackToLobbySplashScreen::current, screen);
        pass(0.05);
        expectNothingBare();
    });
    // `screen` is local to the lambda, so the screen is reached through `current`, which destroy()
    // must empty.
    BackToLobbySplashScreen::current->destroy();
    EXPECT_FALSE(BackToLobbySplashScreen::current);
    EXPECT_EQ(shown(StageLayer::Default)->size(), 0);
}

#include "tests/client/ui/application/SplashScreensTest.classes.h"
