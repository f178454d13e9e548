/*
 * Sends clips to frames whose labels hold commands, such as "@disable button", and checks how the
 * application responds. showFrames() adds a test's frames to a ready-made Screen clip, and going
 * to a frame runs its commands. Effects are read from the services themselves or from small
 * replacements that write to a log, which written() returns and empties. Services are static
 * instances, so tests that install a replacement take it out again at the end.
 */
#include "tests/client/starpak/externalCommands/LabelFixture.h"

#include "Brand.h"
#include "GameProperties.h"
#include "common/geom/Dimension.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/tomahawk/CoinsLauncherUserBalanceView.h"
#include "common/persistent/HostCookieManager.h"
#include "common/sound/GameSoundMixer.h"
#include "data/dynamiccontent/DynamicAssetDecorator.h"
#include "gameBase/GameGlobalVolume.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "platform/files/Directories.h"
#include "platform/sound/manual/ManualSound.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/UserPm.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/vibration/VibrationService.h"
#include "ui/application/ApplicationPm.h"

// Tests frame labels that are commands for the application, for example to pause its sounds.
struct ApplicationCommands : LabelTest {
    // The given frames continue the Screen clip, so they need its indentation of four spaces.
    // Screen stops on #Idle, so their commands wait until a test goes to the frame.
    Ref<RaraClip> showFrames(std::string frames)
    {
        describe(
            "clip Button\n    frame #Up\n    frame #Over\n    frame #Down\n    frame #Disabled\n    frame #Pressed_Up\n"
            "clip Screen as=Screen\n    frame #Idle @stop\n        place Button name=button\n"
            + frames);
        return show("Screen");
    }
    static std::string sounds() { return GameSoundMixer::instance()->currentState()->name().str(); }
};

TEST_F(ApplicationCommands, GameSoundsPauseAsLongAsTheClipIsThere)
{
    auto screen = showFrames("    frame #Pause @PauseGameSounds\n    frame #Resume @ResumeGameSounds\n");
    for (bool resumes : {true, false}) {
        // The property decides what happens when the clip leaves the stage while sounds are
        // paused: with true they play again, with false they stay paused.
        screen->putClientProperty("resumeOnRemovedFromStage", resumes);
        screen->gotoAndStop("#Pause");
        EXPECT_EQ(sounds(), "Pause");
        screen->gotoAndStop("#Resume");
        EXPECT_EQ(sounds(), "Play");
        screen->gotoAndStop("#Pause");
        screen->removeFromParent();
        EXPECT_EQ(sounds(), resumes ? "Play" : "Pause");
        // The round with false ends in Pause. Without this request the shared mixer would carry
        // that state into later tests.
        GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::SoundTest);
        screen = pak->createRaraClipInstance("Screen");
        stage->addChild(screen);
    }
}

TEST_F(ApplicationCommands, ButtonsAreMadeAndSwitched)
{
    // Commands with a space are put in quotes. "@enable nobody" names no child of the screen and
    // must not keep the button from being enabled.
    auto screen =
        showFrames("    frame #Off \"@disable button\"\n    frame #On \"@enable button\" \"@enable nobody\"\n");
    auto button = screen->getRaraClip("button");
    screen->gotoAndStop("#Off");
    ASSERT_TRUE(SmartButton::getSmartButton(button));
    EXPECT_EQ(button->currentLabel(), "#Disabled");
    screen->gotoAndStop("#On");
    EXPECT_EQ(button->currentLabel(), "#Up");

    EXPECT_FALSE(SmartButton::getSmartButton(screen));
    showFrames("    frame #Button @SmartButton\n")->gotoAndStop("#Button");
    // The first screen is still on the stage, so the second one has index 1. Here the command
    // makes a button of the clip that holds the frame, not of a child.
    EXPECT_TRUE(SmartButton::getSmartButton(as<RaraClip>(stage->getChildAt(1))));
}

TEST_F(ApplicationCommands, AButtonMutesAllSounds)
{
    auto folder = std::filesystem::temp_directory_path() / "mute-test";
    auto directories = make<Directories>();
    directories->storage = folder.string();
    Directories::install(directories);
    HostCookieManager::getAppCookie()->close();
    SoundOutput::install(make<ManualSoundOutput>());
    GameGlobalVolume::setGlobalSoundVolume(0.3);
    describe("clip Mute as=Mute\n    frame #Up \"@VolumeMuteToggleButton \" @stop\n    frame #Over\n    frame #Down\n  "
             "  frame #Pressed_Up\n");
    auto clip = show("Mute");
    auto button = SmartButton::getSmartButton(clip);
    // From 0.3 the first click mutes to 0, after which the button counts as pressed. The second
    // click gives 1, not the earlier 0.3, and the third mutes again. pressed() is read before the
    // click, so it is true only in the round that ends at 1.
    for (double volume : {0, 1, 0}) {
        EXPECT_EQ(button->pressed(), volume == 1);
        button->clickedWithButton()->dispatch(button);
        EXPECT_EQ(GameGlobalVolume::globalSoundVolume(), volume);
    }
    // The cookie is closed while its folder is still set; the folder itself is deleted last.
    HostCookieManager::getAppCookie()->close();
    SoundOutput::install(nullptr);
    Directories::install(nullptr);
    std::filesystem::remove_all(folder);
}

TEST_F(ApplicationCommands, TheDeviceVibrates)
{
    struct Recorder : MuteVibrationService {
        explicit Recorder(std::string& log) : log(log) {}
        void vibrateOnce(int milliseconds) override { log += std::to_string(milliseconds) + " "; }
        std::string& log;
    };
    VibrationService::setInstance(make<Recorder>(log));
    showFrames("    frame #Go @vibrate=200 @vibrate=50ms @vibrate=long\n")->gotoAndStop("#Go");
    VibrationService::setInstance(nullptr);
    // A number is read as far as it goes: "50ms" gives 50, and "long" gives 0.
    EXPECT_EQ(written(), "200 50 0 ");
}

TEST_F(ApplicationCommands, CoinsFlyToAClipOnTheStage)
{
    UserPm::instance = make<UserPm>();
    GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);
    describe(R"(
font title name=Title
text balance text=0 font=title
clip Screen as=Screen
    frame #Idle @stop
        place balance name=userBalanceLabel
    frame #Target "@CoinsLauncherTarget= prizes" @stop
)");
    auto screen = show("Screen");
    // Removing the clip takes its target away. The second round puts the same clip back and enters
    // #Target again by way of #Idle, which must register the target anew. Its name is stored
    // without the space after the equals sign.
    for (bool again : {false, true}) {
        screen->gotoAndStop("#Idle");
        screen->gotoAndStop("#Target");
        EXPECT_TRUE(CoinsLauncherUserBalanceView::getTarget("prizes")) << again;
        screen->removeFromParent();
        EXPECT_FALSE(CoinsLauncherUserBalanceView::getTarget("prizes"));
        stage->addChild(screen);
    }
    UserPm::instance = nullptr;
}

TEST_F(ApplicationCommands, ThePlayersPictureIsShownOnce)
{
    struct Model : Object, virtual IApplicationPm {
        explicit Model(std::string& log) : log(log) {}
        Object* object() const override { return Object::object(); }
        bool devModeOrTestPlayer() override { return false; }
        bool isTestPlayer() override { return false; }
        Text getSystemParameter(Text, Text) override { return nullptr; }
        Value clientInternalParams() override { return nullptr; }
        Ref<ApplicationLoginResponse> applicationLoginResponse() override { return nullptr; }
        void setAppUserProfileImage(Ref<RaraClip> holder) override { log += holder->name().str() + " "; }
        bool isNewPlayer() override { return false; }
        std::string& log;
    };
    ApplicationPm::instance = make<Model>(log);
    auto screen = showFrames("    frame #Picture \"@app_user_profile_image button\"\n");
    // The frame is entered twice, yet the log must hold one entry: a clip that has asked for the
    // picture doesn't ask again.
    for (int i = 0; i < 2; ++i) {
        screen->gotoAndStop("#Picture");
        screen->gotoAndStop("#Idle");
    }
    ApplicationPm::instance = nullptr;
    EXPECT_EQ(written(), "button ");
}

// ---- Popups ----

TEST_F(ApplicationCommands, AFullScreenPopupHidesWhatIsBehind)
{
    GameProperties::init();
    GameProperties::putProperty(GameProperties::PLATFORM, Platform::current);
    GameProperties::putProperty(GameProperties::BRAND, Brand::fromLowerCasedProgramName("orvanta"));
    StageHelper::initD(make<Dimension>(1920, 1080));
    StageHelper::init(stage, make<Stage>());
    auto lobby = make<Container>();
    StageHelper::addChild(lobby, StageLayer::Default);
    describe(R"(
clip Popup as=Popup
    frame #Shown @FullScreenPopup @stop
    frame #Aside "@event restore_all_behind_popup"
    frame #Back "@event hide_all_behind_popup"
)");
    auto popup = pak->createRaraClipInstance("Popup");
    // Creating the popup hides nothing yet; its first frame takes effect when it is added to the
    // stage.
    EXPECT_TRUE(lobby->visible());
    StageHelper::addChild(popup, StageLayer::Popup);
    EXPECT_FALSE(lobby->visible());
    popup->gotoAndStop("#Aside");
    EXPECT_TRUE(lobby->visible());
    popup->gotoAndStop("#Back");
    EXPECT_FALSE(lobby->visible());
    // The lobby is hidden at this point, so its return is due to the removal alone.
    popup->removeFromParent();
    EXPECT_TRUE(lobby->visible());
    StageHelper::destroy();
}

TEST_F(ApplicationCommands, PopupsOpenAndClose)
{
    struct Assets : DynamicAssetsPm {
        Ref<List<Ref<DynamicAsset>>> getDynamicAssets(Ref<DynamicAssetType>) override { return all; }
        Ref<List<Ref<DynamicAsset>>> all = make<List<Ref<DynamicAsset>>>();
    };
    auto assets = make<Assets>();
    // News is there twice, so the index 1 in the log shows that the first match is opened.
    for (auto* name : {"Sale", "News", "News"}) {
        assets->all->push(make<DynamicAsset>());
        assets->all->last()->programName = name;
    }
    DynamicAssetsPm::instance = assets;
    // Runs at the call of show(): it logs the index of the asset and the linkage name of the
    // popup, then halts the call so that no real popup opens.
    ScriptingUtils::registerAspect("BaseMessagePopup.show",
        {self, [&](Value point) {
             auto popup = point.as<AspectJoinPoint>()->data().to<Ref<DynamicAssetPopup>>();
             log +=
                 std::to_string(assets->all->indexOf(popup->dynamicAsset())) + " " + popup->linkageName().str() + " ";
             point.as<AspectJoinPoint>()->setHaltExecution(true);
         }});
    auto screen = showFrames(R"(    frame #News "@open_popup News"
    frame #None "@open_popup Nothing"
    frame #Rules "@open_popup this.Rules"
    frame #Close @close_popup
)");
    // Goes to a frame and returns what was logged. As written() empties the log, each check sees
    // only entries made since the last one.
    auto at = [&](Text label) {
        screen->gotoAndStop(label);
        return written();
    };
    EXPECT_EQ(at("#News"), "1 Popup ");
    EXPECT_EQ(at("#None"), "");
    EXPECT_EQ(at("#Rules"), "") << "it has no root";
    // With the root mark and the decorator the screen can open Rules. The decorator gets no asset,
    // so indexOf() finds none and the log shows -1.
    screen->putClientProperty("@Root", true);
    make<DynamicAssetDecorator>(nullptr, screen);
    // The screen is still on #Rules and has to leave it, so that the command runs again on the
    // next visit.
    at("#Idle");
    EXPECT_EQ(at("#Rules"), "-1 Rules ");

    struct Closing : BaseMessagePopup {
        explicit Closing(std::string& log) : log(log) {}
        void popupCloseRequest(Function<void()>, Function<void()>) override { log += "closed "; }
        std::string& log;
    };
    EXPECT_EQ(at("#Close"), "") << "it is in no popup";
    // The command finds the popup to close through this client property; without it, nothing
    // happens.
    screen->putClientProperty("BaseMessagePopup.this", make<Closing>(log));
    at("#Idle");
    EXPECT_EQ(at("#Close"), "closed ");
    DynamicAssetsPm::instance = nullptr;
}
