#include "Brand.h"
#include "GameSignals.h"
#include "InstallGame.h"
#include "OrvantaMobileApplication.h"
#include "platform/application/sdl/SdlApplication.h"
#include "platform/clock/Timers.h"
#include "platform/clock/system/SystemClock.h"
#include "platform/display/Bitmap.h"
#include "platform/display/sdl/SdlWindow.h"
#include "platform/extensions/desktop/LinkMailComposer.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/http/curl/CurlHttp.h"
#include "platform/loop/Loop.h"
#include "platform/sound/openal/OpenAlOutput.h"
#include "platform/worker/Worker.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#ifdef __GLIBC__
#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>
#endif

// The ids of further copies for testing are this one, followed by a number.
constexpr auto kApplicationId = "com.orvanta.lab";

constexpr auto kUsage = R"(client [options]
  --size WIDTHxHEIGHT       the size of the window. Phones and tablets are turned to the orientation of the edition
  --device DEVICE           phone, tablet or desktop
  --edition NAME            another edition than Orvanta, such as mirtaz or harvale
  --server URL              the address of the game server
  --picture FILE --after N  runs without a screen, saves a picture of the game after N seconds, and ends
)";

struct Options {
    int width = 1280, height = 720;
    bool hasSize = false;
    Text device = "phone", edition, server, picture;
    double after = 10;
};

// The application on a desktop. Command line options replace some of its launch values.
class DesktopApplication : public OrvantaMobileApplication {
public:
    explicit DesktopApplication(Options options) : _options(std::move(options)) {}

    void visitReferences(ReferenceVisitor& visitor) override { OrvantaMobileApplication::visitReferences(visitor); }

protected:
    Ref<Record> getHostVarsObject() override
    {
        auto values = OrvantaMobileApplication::getHostVarsObject();
        values->set("platform", _options.device == "desktop" ? "WINDOWS" : "ANDROID");
        if (_options.edition)
            values->set("brand", _options.edition);
        if (_options.server)
            for (auto* name : {"orvixRPC_address", "staticApplicationUrl"})
                values->set(name, _options.server);
        return values;
    }
    void onInitSequenceStarts() override
    {
        OrvantaMobileApplication::onInitSequenceStarts();
        GameSignals::instance->lobbyBecameVisible->add(this, &DesktopApplication::onLobby);
    }

private:
    // Returns memory to the system after the player has left a room.
    void onLobby()
    {
        if (!std::exchange(_hasSeenLobby, true))
            return;
#ifdef __GLIBC__
        malloc_trim(0);
#endif
    }

    Options _options;
    bool _hasSeenLobby = false;
};

static bool read(int count, char** arguments, Options& options)
{
    bool& hasSize = options.hasSize;
    for (int i = 1; i + 1 < count; i += 2) {
        std::string_view name = arguments[i];
        const char* value = arguments[i + 1];
        if (name == "--size")
            hasSize = std::sscanf(value, "%dx%d", &options.width, &options.height) == 2 && options.width > 0
                && options.height > 0;
        else if (name == "--device")
            options.device = value;
        else if (name == "--edition")
            options.edition = value;
        else if (name == "--server")
            options.server = value;
        else if (name == "--picture")
            options.picture = value;
        else if (name == "--after")
            options.after = std::atof(value);
        else
            return false;
        if (name == "--size" && !hasSize)
            return false;
    }
    if (options.device == "tablet" && !hasSize)
        options.width = 1024, options.height = 768;
    bool isKnown = options.device == "phone" || options.device == "tablet" || options.device == "desktop";
    return count % 2 == 1 && isKnown && options.after >= 0;
}

static void savePicture(const Text& path)
{
    try {
        make<File>(std::filesystem::absolute(path.str()).string())->write(Window::the().picture()->toPng());
        Loop::the().quit();
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The picture can't be saved: %s\n", error.what());
        Loop::the().quit(1);
    }
}

// Phones and tablets are used in the orientation for which the edition is made.
static void turnAsHeld(Options& options)
{
    if (options.device == "desktop")
        return;
    bool isUpright = Brand::current->nativeMobileDeviceOrientation() == StageOrientation::Portrait;
    // A window of this size fits on a desktop's screen.
    if (isUpright && options.device == "phone" && !options.hasSize)
        options.width = 540, options.height = 960;
    if (isUpright != (options.height > options.width))
        std::swap(options.width, options.height);
}

// Two copies that use the same folder would overwrite each other's values.
static bool isRunningAlready()
{
    try {
        return !File::storage()->resolve(Text(kApplicationId) + ".running")->reserve();
    } catch (const Error&) {
        // The disk is full, or can't be written to. The game tells the player about this as soon as it is on the
        // screen.
        return false;
    }
}

static void run(Options options)
{
    Clock::install(make<SystemClock>());
    Timers::install(make<Timers>());
    Loop::install(make<Loop>());
    Directories::install(Directories::ofDesktop("orvanta"));
    if (options.edition)
        Brand::init(Brand::fromLowerCasedProgramName(options.edition));
    if (isRunningAlready())
        throw Error("it is already running.");
    Http::install(make<CurlHttp>());
    SoundOutput::install(make<OpenAlOutput>());
    turnAsHeld(options);
    auto window = make<SdlWindow>(Brand::current->uiName(), options.width, options.height);
    Window::install(window);
    if (!options.picture && !window->isSeen())
        throw Error("there is no screen. With --picture FILE it plays without one.");
    auto application = make<SdlApplication>(kApplicationId);
    // The window represents the whole screen of the device, however many pixels it has.
    if (options.device != "desktop")
        application->pixelsPerInch =
            std::min(window->width(), window->height()) / (options.device == "phone" ? 2.25 : 6.4);
    Application::install(application);
    MailComposer::install(make<LinkMailComposer>());

    turn([&] { window->nativeStage()->addChild(make<DesktopApplication>(options)); });
    if (options.picture)
        Timers::the().setTimeout({window, [path = options.picture] { savePicture(path); }}, options.after * 1000);
    Loop::the().run();
    turn([&] { window->close(); });
}

// Takes memory from the system in large pieces. In small pages, this would take a third of the time for the start.
static void takeMemoryInLargePieces()
{
#ifdef __GLIBC__
    constexpr int kHeap = 64 << 20;
    constexpr uintptr_t kHugePage = 2 << 20;
    mallopt(M_TOP_PAD, kHeap);
    mallopt(M_TRIM_THRESHOLD, 2 * kHeap);
    // The largest pieces are returned to the system when the player has left a room, and leave no gaps.
    mallopt(M_MMAP_THRESHOLD, 4 << 20);
    mallopt(M_ARENA_MAX, 1);
    // This piece is larger than the rest of the heap, so the heap must grow.
    void* volatile piece = std::malloc(1 << 20);
    std::free(piece);
    uintptr_t end = reinterpret_cast<uintptr_t>(sbrk(0)), begin = (end - kHeap) / kHugePage * kHugePage;
    madvise(reinterpret_cast<void*>(begin), end - begin, MADV_HUGEPAGE);
#endif
}

int main(int count, char** arguments)
{
    takeMemoryInLargePieces();
    Options options;
    if (!read(count, arguments, options)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    if (options.picture)
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
    // The game goes on when the program that reads its output has ended. This is a handler instead of SIG_IGN, because
    // a browser that the game opens would inherit SIG_IGN.
    std::signal(SIGPIPE, [](int) {});
    installGame();
    Brand::init(Brand::Orvanta);
    try {
        run(options);
    } catch (const std::exception& error) {
        std::string message = std::string("The game can't start: ") + error.what();
        std::fprintf(stderr, "%s\n", message.c_str());
        // A player who has started the game from a menu doesn't see its output.
        if (!options.picture)
            SdlWindow::showMessage(Brand::current->uiName(), message);
        return 1;
    }
    Worker::endProcess(Loop::the().exitCode());
}
