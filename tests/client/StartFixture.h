/*
 * Starts the complete application inside a test process, with a temporary folder, a local sample
 * server, a manual clock and a window without a picture. StartTest prepares the folders and
 * installs the replacements, and start() writes the settings and adds the application to the
 * native stage, which sets off the start. WatchedApplication notes each step as it is reached, and
 * the log file shows how far the start has come. HTTP requests take real time while the game's
 * clock stands still, so tests wait for the server but move the clock for timers. TearDown undoes
 * what is shared by the process, so that the next test can start afresh.
 */
#pragma once

#include "sample/server/SampleServer.h"
#include "tests/Test.h"
#include "tests/platform/Await.h"

#include "ApplicationRestartHelper.h"
#include "OrvantaMobileApplication.h"
#include "gpu/GpuInitTask.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Window.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/http/curl/CurlHttp.h"
#include "platform/log/Log.h"
#include "platform/sound/manual/ManualSound.h"
#include "platform/zip/Zip.h"
#include "tools/starpak/PackageDescription.h"

#include <fstream>

// A window that never draws.
class StillWindow : public Window {
    CLASS()
public:
    StillWindow()
    {
        native->setStageWidth(1280);
        native->setStageHeight(720);
        // There is no drawing that would drive the frames, so the window takes them from the loop.
        Loop::the().add(Loop::Frame, {this, &StillWindow::enterFrame});
    }
    void enterFrame()
    {
        native->enterFrame();
        if (gpu) {
            // Input comes first, so that a touch reported since the last frame is handled before
            // the objects enter the new one.
            gpu->deliverInput();
            gpu->enterFrame();
        }
    }
    Ref<Stage> nativeStage() override { return native; }
    Ref<Stage> stage() override { return gpu; }
    void startGpu(Function<Ref<DisplayObject>()> makeRoot, Function<void(Ref<DisplayObject>)> rootCreated) override
    {
        // A stage made by an earlier start is replaced, so the root of a restarted game never
        // shares a stage with the old one.
        gpu = make<Stage>();
        gpu->setStageWidth(1280);
        gpu->setStageHeight(720);
        auto root = makeRoot();
        gpu->addChild(root);
        // The caller is told of its root in a later step of the loop, after startGpu has returned.
        // The function keeps a reference to the root until then.
        Loop::the().later({this, [rootCreated, root] { rootCreated(root); }});
    }
    bool rendering() const override { return true; }
    void setRendering(bool) override {}
    bool multitouch() const override { return false; }
    void setMultitouch(bool) override {}
    double width() const override { return 1280; }
    double height() const override { return 720; }
    Text displayState() const override { return "normal"; }
    void setDisplayState(Text) override {}
    void setAspectRatio(Text) override {}
    void maximize() override {}
    Ref<DisplayObject> focus() const override { return nullptr; }
    void setFocus(Ref<DisplayObject>) override {}
    void showKeyboard(Text, Rectangle) override {}
    double gpuMemory() const override { return -1; }
    Ref<DisplayObject> showStatistics(Text, Text, double) override { return make<Container>(); }
    void toggleStatistics() override {}
    void hideStatistics() override {}
    bool showsStatistics() const override { return false; }
    Ref<Bitmap> picture() override { return nullptr; }

    // The native stage exists from the beginning and holds the application. The gpu stage is null
    // until startGpu is called.
    Ref<Stage> native = make<Stage>(), gpu;
};

// An application that records the steps of its start.
class WatchedApplication : public OrvantaMobileApplication {
    CLASS()
public:
    std::string steps;
    // If this isn't null, the start fails with this error.
    Text failure;

protected:
    // The word is added before the real step runs, so a step that fails is still in the list.
    void firstTimeInit() override { steps += "first ", OrvantaMobileApplication::firstTimeInit(); }
    void initLogging() override { steps += "log ", OrvantaMobileApplication::initLogging(); }
    void initScreenOptimalSize() override { steps += "size ", OrvantaMobileApplication::initScreenOptimalSize(); }
    void initFileCache() override { steps += "cache ", OrvantaMobileApplication::initFileCache(); }
    void onInitSequenceStarts() override { steps += "splash ", OrvantaMobileApplication::onInitSequenceStarts(); }
    // The real check is left out. Its word just shows that the start got here.
    void checkGpuQuickTest() override { steps += "test "; }
    void initEnvironment() override { steps += "environment ", OrvantaMobileApplication::initEnvironment(); }
    // Replaces the real query and serves as the place where a test can make the start fail. The
    // word is noted before the error is thrown.
    void isClientLoggingEnabled_queryStatus() override
    {
        steps += "query ";
        if (!failure.isNull())
            throw Error(failure);
    }
    Ref<IApplicationContextBuilder> createMainApplicationContext() override
    {
        steps += "context ";
        return OrvantaMobileApplication::createMainApplicationContext();
    }
};

// A test that starts the complete application with a server. Time passes when the test moves the clock.
struct StartTest : testing::Test {
    std::string path = (std::filesystem::temp_directory_path() / "start-test-XXXXXX").string();
    // mkdtemp replaces the X's of path in place. The members are initialized in the order they are
    // declared, so this has to stay between path and server, which takes its folders from the
    // finished path.
    Ref<File> folder = make<File>(mkdtemp(path.data()));
    SampleServer server{path + "/answers", path + "/server"};
    Ref<ManualClock> clock = ManualClock::install();
    Ref<StillWindow> window = make<StillWindow>();
    Ref<WatchedApplication> application = make<WatchedApplication>();
    // The inside of a JSON object without its braces. start() adds them together with the address
    // of the server, so a test can append or replace values before that.
    std::string launchValues = R"("environment": "dev", "platform": "ANDROID", "brand": "orvanta", "version": "1.0.0")";

    void SetUp() override
    {
        auto directories = make<Directories>();
        directories->application = path + "/application";
        directories->storage = path + "/storage";
        directories->cache = path + "/cache";
        directories->documents = path + "/documents";
        Directories::install(directories);
        // The requests really go over HTTP to the sample server. The manual clock doesn't speed
        // them up.
        Http::install(make<CurlHttp>());
        auto device = make<ManualApplication>();
        device->name = "com.orvanta.lab";
        Application::install(device);
        SoundOutput::install(make<ManualSoundOutput>());
        Window::install(window);
        server.start();
        // The usual answer to the login. A test can write another one before it starts the game.
        answer(R"({"$": "uOKa"})");
        // A font package with an empty dictionary is enough here, since nothing is drawn.
        folder->resolve("application/assets/bundled/native-paks/gpu/core/application/native-paks/app-fonts.pak")
            ->write(Zip::pack(make<Map<Text, Ref<Bytes>>>(
                std::initializer_list<Map<Text, Ref<Bytes>>::Entry>{{"dictionary.json", make<Bytes>("[]")}})));
        writeSplash(
            "application/assets/bundled/assets/gpu/brand/orvanta/application/application-splash-screen.starpak");
    }
    void TearDown() override
    {
        // Clear everything that the next test would see, because the process doesn't end here.
        ApplicationRestartHelper::restartRequested()->removeAll();
        // Cleans up the state of the game as a restart does, but with an empty function in place
        // of a new start. It runs while the window, the sound and the folders are still installed,
        // and after the listeners for requests are gone.
        ApplicationRestartHelper::restartApplication([] {});
        uncaughtErrors()->removeAll();
        OrvixGpuRoot::instance = nullptr;
        LogSetup::replace(LogLevel::Off, {});
        Window::install(nullptr);
        Application::install(nullptr);
        SoundOutput::install(nullptr);
        Http::install(nullptr);
        Directories::install(nullptr);
        // The folder goes last, when the log and the directories no longer refer to it.
        folder->remove();
    }
    void write(const std::string& name, const std::string& text) { folder->resolve(name)->writeText(text); }
    void answer(const std::string& json) { write("answers/mobileLobbyFacade.bootLogin.json", json); }
    // Builds a small splash package from a text description. The description stays in the art
    // folder, where a test may overwrite it for a package of its own; the file written here isn't
    // affected.
    void writeSplash(const std::string& name)
    {
        write("art/package.txt", R"(font title name="Manrope Bold"
text label text="" font=title size=32 box=0,0,200,44
clip Bar
    frames 101
clip Splash as=com.orvanta.application.ApplicationSplashScreen
    frame @stop
        place Bar name=progressBar
        place label name=progressLabel
)");
        folder->resolve(name)->write(describePackage(path + "/art").write());
    }

    // The settings are read from this file during the start, so launchValues and the answers have
    // to be prepared before the call. Adding the application to the stage is what starts it.
    void start()
    {
        write("application/assets/host-vars.json",
            "{" + launchValues + R"(, "orvixRPC_address": ")" + server.address() + R"("})");
        turn([&] { window->native->addChild(application); });
    }
    std::string logged()
    {
        // Before the log is created this gives an empty text, so that waiting for a line can begin
        // at once.
        auto file = folder->resolve("storage/logs/log.txt");
        return file->exists() ? file->readText().str() : "";
    }
    // The whole file is searched, so a line that was already there ends the wait immediately.
    bool waitForLog(const char* text)
    {
        return waitUntil([&] { return logged().find(text) != std::string::npos; });
    }
    bool hasStarted() { return waitForLog("#### Game Controller Init Started ####"); }
    int logins()
    {
        int count = 0;
        // The list has requests without a call too, which count as an empty name.
        for (auto& entry : server.asked())
            count += entry.value("call", "") == "mobileLobbyFacade.bootLogin";
        return count;
    }
};
