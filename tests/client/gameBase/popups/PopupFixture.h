/*
 * Provides the fixture on which the popup tests are built: a window with a touch screen, the
 * game's global state as after a start, and installed packages that are links into the build
 * folder. SetUp() fills the globals and TearDown() empties them again, so the two have to be
 * changed together. Time moves only when a test calls a helper such as pass(), and input goes
 * through the stage as it does on a device. fitsTheScreen() repeats the whole cycle within a
 * single test to try both orientations.
 */
#pragma once

#include "tests/client/starpak/SampleArt.h"
#include "tests/platform/Await.h"
#include "tests/platform/display/WindowTest.h"
#include "tests/platform/log/LineKeeper.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "CommonApplicationInformation.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/ApplicationExecution.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "common/geom/Dimension.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/loaders/RaraPakAvailabilityHelpers.h"

#include <filesystem>

// A test that shows popups on the screen of a phone, with the packages that are installed with the application.
struct PopupTest : WindowTest {
    static constexpr const char* kCommons = "gpu/core/application/commons.starpak";

    // Derived fixtures replace this size in their own constructors, which run before SetUp() reads
    // it.
    PopupTest()
    {
        width = 1280;
        height = 720;
    }
    void SetUp() override
    {
        WindowTest::SetUp();
        // Comes early so that messages from the rest of the setup are kept too.
        LogSetup::replace(LogLevel::Debug, {log});
        OrvixEnvironment::current = OrvixEnvironment::Production;
        Platform::current = Platform::ANDROID;
        GameProperties::init();
        GameProperties::putProperty(GameProperties::PLATFORM, Platform::ANDROID);
        Brand::init(brand());
        GameProperties::putProperty(GameProperties::BRAND, Brand::current);
        CommonApplicationInformation::applicationProgramName = Brand::current->programName();
        CommonSignals::init();
        GameSignals::instance = make<GameSignals>();
        // On phones, the application turns these animations off when it starts.
        BaseMessagePopup::DEFAULT_SHOW_DURATION = 0.3;
        BaseMessagePopup::DEFAULT_HIDE_DURATION = 0.4;
        // Popups are scaled against this size. In a window of 480 x 270, for example, the factor
        // is 480 / 1920 = 0.25.
        StageHelper::initD(make<Dimension>(1920, 1080));
        StageHelper::init(stage, window->nativeStage());
        GpuFonts::putFont("Manrope Bold", make<List<Text>>(std::vector<Text>{"Manrope Bold"}), 0);
        DeviceLayoutHelper::setInstance(nullptr);
        RaraPakLibrary::init();
        auto directories = make<Directories>();
        directories->application = installArt().string();
        Directories::install(directories);
        RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileApplicationDirectory>();
        OrvantaCommons::preFetched_raraPakAvailabilityHelper = RaraPakAvailabilityTask::defaultHelper;
    }
    void TearDown() override
    {
        ++ApplicationExecution::id;
        // Sent while the stage, the libraries and the signals still exist, because listeners may
        // need them to clean up.
        ApplicationRestartSignal::signal()->dispatch();
        StageHelper::destroy();
        RaraPakLibrary::clearLibrary();
        RaraPakAvailabilityTask::defaultHelper = OrvantaCommons::preFetched_raraPakAvailabilityHelper = nullptr;
        Directories::install(nullptr);
        std::filesystem::remove_all(installed);
        GameSignals::instance = nullptr;
        aspects::restart();
        LogSetup::replace(LogLevel::Off, {});
        WindowTest::TearDown();
    }

    // Installs the packages of the application. Also includes those that it would normally download at the start.
    const std::filesystem::path& installArt()
    {
        namespace fs = std::filesystem;
        // Finds the build folder by the running program, so the tests don't depend on the working
        // directory. This works on Linux, where /proc exists.
        auto build = fs::read_symlink("/proc/self/exe").parent_path();
        auto link = [](const fs::path& from, const fs::path& to) {
            fs::create_directories(to);
            // A folder is visited before its contents, so the parent of a link is there when the
            // link is created. Files are linked rather than copied, which keeps the setup fast.
            for (auto& entry : fs::recursive_directory_iterator(from)) {
                auto place = to / entry.path().lexically_relative(from);
                // The cast gives both branches the type void, which the conditional operator needs
                // here.
                entry.is_directory() ? void(fs::create_directory(place)) : fs::create_symlink(entry, place);
            }
        };
        // Creating a link fails if the place is taken, so leftovers have to go first.
        fs::remove_all(installed);
        link(build / "assets", installed / "assets");
        for (auto* part : {"gpu/core/application", "gpu/brand"})
            link(build / "served" / part, installed / "assets/bundled/assets" / part);
        return installed;
    }
    // The process id keeps tests that run at the same time out of each other's folders.
    const std::filesystem::path installed =
        std::filesystem::temp_directory_path() / ("popup-test-" + std::to_string(getpid()));

    // SetUp() asks for the brand after the size is known, so the portrait round of fitsTheScreen()
    // runs with another brand than the landscape round.
    virtual Ref<Brand> brand() const { return height > width ? Brand::Corvalle : Brand::Orvanta; }
    // Loads the simple clips in tests/client/gameBase/popups/clips.
    void loadClips()
    {
        auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        auto folder = build.parent_path() / "tests/client/gameBase/popups/clips";
        RaraPakLibrary::registerLibrary(packageIn(folder, "clips.starpak"));
    }
    void load(Text name)
    {
        bool isLoaded = false;
        auto task = make<RaraPakAvailabilityTask>(name, AvailabilityLevel::GPU);
        task->getCompleteSignal()->add(task, [&] { isLoaded = true; });
        task->execute();
        // Loading ends outside of this call, so the method waits for the signal of the task. On
        // failure the assertion returns from here but doesn't stop the calling test.
        ASSERT_TRUE(waitUntil([&] { return isLoaded; }));
    }
    void pass(double seconds)
    {
        // Advances in frames of 1/60 s and rounds up: 0.5 s are 30 frames, 0.01 s is one frame,
        // and 0 s is none.
        for (int frame = 0; frame < seconds * 60; ++frame)
            clock->advance(1000. / 60);
    }
    // Checks that the close button of a popup is on the screen, and takes pictures, in landscape and portrait
    // orientation.
    template <class F> void fitsTheScreen(F show)
    {
        for (bool upright : {false, true}) {
            // The test framework has already set up the fixture once, so it is torn down before
            // the size changes. The last setup stays for the framework's own TearDown(). Both
            // calls are virtual and include the steps of derived fixtures.
            TearDown();
            width = upright ? 720 : 1280;
            height = upright ? 1280 : 720;
            SetUp();
            show();
            picture(upright ? "Upright" : "");
            // A popup without such a button passes without this check.
            if (auto button = ContainerUtils::fish(stage, "closeButton")) {
                Rectangle wayOut = button->getBounds(stage);
                EXPECT_GE(wayOut.x, 0);
                EXPECT_LE(wayOut.right(), width);
            }
        }
    }
    void tap(Ref<DisplayObject> object)
    {
        Rectangle bounds = object->getBounds(stage);
        tap({bounds.x + bounds.width / 2, bounds.y + bounds.height / 2});
    }
    void tap(Point point)
    {
        // Input is delivered after the start and again after the end of the touch, so the stage
        // sees two separate steps instead of one batch.
        for (auto* phase : {&TouchPhase::Began, &TouchPhase::Ended}) {
            stage->reportTouch(1, *phase, point);
            stage->deliverInput();
        }
    }
    void press(int key) { StageHelper::stage()->dispatchEvent(make<KeyEvent>("keyUp", key)); }
    // Closes a popup as the device's Back key does.
    void goBack()
    {
        if (!BaseMessagePopup::hasOpenModalWindow())
            return;
        auto topmost = BaseMessagePopup::getOpenedModalWindows()->last();
        // Only the topmost modal popup is asked. If it refuses the key, the popups below it don't
        // get it either.
        if (topmost->closePopupOnBackButton())
            topmost->doRequiredActionAndClosePopup();
    }
    // Returns the objects in a layer of the stage, the topmost last.
    static Ref<List<Ref<DisplayObject>>> shown(Ref<StageLayer> layer = StageLayer::Popup)
    {
        return StageHelper::getLayerChildren(layer);
    }
    // Searches everything logged so far. Tests that expect a message to be absent in a later round
    // have to clear the lines first.
    bool hasLogged(const char* text) const { return log->lines.find(text) != std::string::npos; }

    Ref<LineKeeper> log = make<LineKeeper>();
};
