/*
 * Plays scripted visits to the lobby, popups and rooms and finds the frames that take longest on
 * the main thread. FrameTimer hooks into the phases of the loop and splits the processor time of a
 * frame into five parts. A Player labels the frames with what is going on and marks those that
 * belong to loading. The function frames() repeats a script, merges the runs frame by frame, drops
 * the loading frames and reports the rest as counters and as a list on stderr.
 */
#include "Frames.h"
#include "platform/display/GpuPixels.h"
#include "platform/display/Painter.h"
#include "platform/display/Window.h"
#include "platform/loop/Loop.h"
#include "sample/server/handlers/Economy.h"
#include "tests/journeys/CasinoJourney.h"

#include <benchmark/benchmark.h>

#include <cstdio>
#include <numeric>

namespace {

// A GPU that does nothing, so that drawing takes no time.
struct FreeGpu final : Gpu {
    bool takes(GpuImage::Format) const override { return true; }
    bool upload(GpuImage& image, size_t) override
    {
        // The pixels are given up and the upload counts as successful, since no GPU is going to
        // read them.
        image.pixels().release();
        return true;
    }
    void free(GpuImage&) override {}
    void draw(const Frame&, int, int) override {}
    double memory() const override { return 0; }
    void visitReferences(ReferenceVisitor&) override {}
};

// The order must match the indices that FrameTimer passes to endPart. The length also sets the
// size of FrameTime::parts.
const char* const kParts[] = {"events", "frame", "tweens", "painting", "end"};

struct FrameTime {
    std::string during;
    bool isLoading = false;
    // The milliseconds that each part has taken.
    std::array<double, std::size(kParts)> parts{};
    double all() const { return std::accumulate(parts.begin(), parts.end(), 0.); }
};

// Measures each frame of the main thread, including the preparation of what the window would draw.
struct FrameTimer final : Object {
    // The GPU is replaced before the handlers are added, so no measured frame draws for real. Each
    // handler closes the part that has been running since the previous one, which is why the
    // phases are numbered in the order in which the loop runs them.
    FrameTimer()
    {
        Gpu::install(make<FreeGpu>());
        Loop& loop = Loop::the();
        loop.later({this, &FrameTimer::begin});
        loop.add(Loop::Events, {this, [this] { endPart(0); }});
        loop.add(Loop::Frame, {this, [this] { endPart(1); }});
        loop.add(Loop::Tweens, {this, [this] { endPart(2); }});
        loop.add(Loop::Drawing, {this, &FrameTimer::paint});
        loop.add(Loop::FrameEnd, {this, &FrameTimer::end});
    }
    void visitReferences(ReferenceVisitor&) override {}

    // The loop also handles events between two frames. Only the first call in a frame starts the measurement.
    void begin()
    {
        // Asks for the next call right away, because a call requested with later() happens once.
        Loop::the().later({this, &FrameTimer::begin});
        if (std::exchange(_number, Loop::the().frameNumber()) == _number)
            return;
        // Copies the label at the start of the frame and sets the parts back to 0. If a script
        // changes the label in the middle of a frame, it applies from the next one.
        _current = {during, isLoading};
        _last = processorSeconds();
    }
    void endPart(size_t part)
    {
        double now = processorSeconds();
        // The end of one part is the start of the next, so no time is lost between them. If the
        // last time was 2.000 s and it is now 2.003 s, the part gets 3 ms.
        _current.parts[part] += 1000 * (now - std::exchange(_last, now));
    }
    void paint()
    {
        auto native = Window::the().nativeStage(), stage = Window::the().stage();
        // The picture is collected again if something has asked for it since the last frame or if
        // one of the stages has changed. The application's stage may be null, but the native stage
        // must exist.
        bool isSame =
            Painter::asked() == _asked && !Painter::hasChanged(*native) && (!stage || !Painter::hasChanged(*stage));
        _asked = Painter::asked();
        if (!isSame) {
            _painter.beginFrame(Window::the().width(), Window::the().height(), 0);
            if (stage)
                _painter.drawStage(*stage);
            _painter.drawStage(*native);
        }
        // Also closes the part when nothing was painted, so the check itself counts as painting.
        endPart(3);
    }
    void end()
    {
        endPart(4);
        frames.push_back(_current);
    }

    std::string during;
    bool isLoading = false;
    std::vector<FrameTime> frames;

private:
    int _number = -1;
    FrameTime _current;
    double _last = 0;
    uint32_t _asked = 0;
    Painter _painter;
};

struct Player : CasinoJourney {
    void begin(const std::string& scene)
    {
        checksBalance = false;
        allowError("");
        startRich(scene);
        // Made after the start, so earlier frames aren't recorded. It must exist before loading(),
        // which writes into it.
        timer = make<FrameTimer>();
        loading("the start");
    }
    // Frames labelled here are recorded but dropped in the end. Those labelled by now() count.
    void loading(const std::string& what) { timer->during = what, timer->isLoading = true; }
    void now(const std::string& what) { timer->during = what, timer->isLoading = false; }
    void openAndClose(const std::string& button)
    {
        now("opening " + button);
        tap(button);
        wait(3000);
        now("closing " + button);
        closePopups();
    }

    Ref<FrameTimer> timer;
};

void lobby(Player& player)
{
    player.begin("many-rooms");
    player.waitForLobby();
    player.now("swiping");
    // The distances add up to zero, so the list is swiped there and back.
    for (double way : {-500., -500., 500., 500.}) {
        player.drag("roomList", {way, 0}, 100);
        player.wait(1000);
    }
    for (auto* page : {"casinoLobbyButton", "vipLobbyButton"}) {
        player.now(page);
        player.tap(page);
        player.wait(2000);
    }
}

void popups(Player& player)
{
    player.begin("");
    player.waitForLobby();
    for (auto* button : {"shopButton", "settingsButton"})
        player.openAndClose(button);
}

void machine(Player& player, const char* key)
{
    player.begin("classic-features");
    player.waitForLobby();
    player.loading("the way in");
    player.enter(key);
    player.wait(1000);
    // From here on, the frames count, including those in which the popups close.
    player.now("the idle room");
    player.closePopups();
    for (auto* wish : {"loss", "win", "Big"}) {
        player.now(std::string("a spin: ") + wish);
        player.spin(wish);
        player.wait(4000);
        player.closePopups();
    }
    player.loading("the way out");
    player.leave();
}

void table(Player& player, const char* key)
{
    player.begin("");
    player.loading("the way in");
    player.walkTo(key);
    player.wait(1000);
    player.now("the table");
    std::string name = key;
    // The first two tables need a chip before the round can start, and they start it with
    // different objects. A key that isn't named here, such as "Atlantic", takes the last branch.
    if (name == "Nevada" || name == "Macau") {
        player.tap("chip3");
        player.tap(name == "Nevada" ? "dealButton" : "group_Player/area");
    } else if (name == "Jacks") {
        player.tap("dealButton");
    } else {
        player.tap("chipButton2");
        player.tap("bet_Red");
        player.tap("spinButton");
    }
    player.wait(20'000);
}

// The player does the same in each run. So the shortest time of each frame is the one with the least influence from
// other programs.
template <class Play> void frames(benchmark::State& state, Play play)
{
    std::vector<FrameTime> least;
    for (auto _ : state) {
        Player player;
        play(player);
        auto& frames = player.timer->frames;
        // The first run sets the length, and a shorter run cuts it. With 900 and then 895 frames,
        // 895 remain, so the index below is valid in both lists.
        least.resize(least.empty() ? frames.size() : std::min(least.size(), frames.size()));
        // An empty label marks an entry that has no frame yet, so recorded frames need a label. A
        // quicker frame replaces the old one as a whole, so its parts belong to the same run.
        for (size_t i = 0; i < least.size(); ++i)
            if (least[i].during.empty() || frames[i].all() < least[i].all())
                least[i] = frames[i];
    }
    // Has to wait until all runs are merged, because frames are matched by their index.
    std::erase_if(least, [](auto& frame) { return frame.isLoading; });
    // The slowest frame comes first, which the counters and the list below depend on.
    std::ranges::sort(least, std::greater(), &FrameTime::all);
    if (least.empty())
        return;
    state.counters["worst (ms)"] = least[0].all();
    state.counters["over 4 ms"] = double(std::ranges::count_if(least, [](auto& frame) { return frame.all() > 4; }));
    state.counters["median (ms)"] = least[least.size() / 2].all();
    state.counters["frames"] = double(least.size());
    for (size_t i = 0; i < std::min<size_t>(least.size(), 8); ++i) {
        std::fprintf(stderr, "  %5.1f ms  %s:", least[i].all(), least[i].during.c_str());
        for (size_t part = 0; part < std::size(kParts); ++part)
            std::fprintf(stderr, " %s %.1f", kParts[part], least[i].parts[part]);
        std::fprintf(stderr, "\n");
    }
}

} // namespace

// Apart from loading, no frame should take more than 4 ms. Prints the slowest frames.
static void Frames(benchmark::State& state, void (*play)(Player&)) { frames(state, play); }
static void FramesAt(benchmark::State& state, void (*play)(Player&, const char*), const char* room)
{
    frames(state, [&](Player& player) { play(player, room); });
}
BENCHMARK_CAPTURE(Frames, Lobby, lobby)->Iterations(3)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Frames, Popups, popups)->Iterations(3)->Unit(benchmark::kSecond);
// The name of the room becomes both the name of the benchmark and the key for the script:
// AT(table, Jacks) runs table(player, "Jacks") as FramesAt/Jacks.
#define AT(play, room) BENCHMARK_CAPTURE(FramesAt, room, play, #room)->Iterations(3)->Unit(benchmark::kSecond)
AT(machine, VezirUV);
AT(machine, Fish);
AT(machine, Buffalo);
AT(machine, Egypt);
AT(machine, Bell);
AT(machine, Harvale);
AT(machine, Vuzedivaza);
AT(table, Nevada);
AT(table, Macau);
AT(table, Jacks);
AT(table, Atlantic);
