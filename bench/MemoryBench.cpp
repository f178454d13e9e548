#include "platform/display/GpuPixels.h"
#include "platform/display/Window.h"
#include "sample/server/slots/Machine.h"
#include "tests/journeys/CasinoJourney.h"

#include <benchmark/benchmark.h>

#include <fstream>
#include <malloc.h>

namespace {

// A GPU with its own memory, as on a phone.
struct CountingGpu final : Gpu {
    bool takes(GpuImage::Format) const override { return true; }
    bool upload(GpuImage& image, size_t) override
    {
        if (!std::exchange(image.handle, 1))
            held += double(image.pixels().size());
        image.pixels().release();
        return true;
    }
    void free(GpuImage& image) override { held -= double(image.pixels().size()); }
    void draw(const Frame&, int, int) override {}
    double memory() const override { return held; }
    void visitReferences(ReferenceVisitor&) override {}

    double held = 0;
};

double resident()
{
    std::ifstream status("/proc/self/status");
    for (std::string word; status >> word;)
        if (double kilobytes; word == "VmRSS:" && status >> kilobytes)
            return kilobytes / 1024;
    return 0;
}

struct Player : CasinoJourney {
    // Returns the machines in landscape format. For the others, the window and its GPU would be replaced.
    std::vector<std::string> machines() const
    {
        std::vector<std::string> keys;
        for (auto& machine : game.machines())
            if (machine.row.value("inLobby", true) && machine.row.value("orientation", "") != "Portrait")
                keys.push_back(machine.row["key"]);
        return keys;
    }
    void visit(const std::string& machine)
    {
        enter(machine);
        wait(1000);
        closePopups();
        for (auto* wish : {"win", "Big"})
            spin(wish);
        look();
        wait(3000);
        closePopups();
        leave();
        // Like the client, returns the freed memory to the system.
        malloc_trim(0);
    }
    void look() const
    {
        if (hasRealGpu)
            Window::the().picture();
    }

    bool hasRealGpu = true;
};

} // namespace

// The memory that the game uses, in megabytes, compared with an empty window of the same size. It should be at most 150
// MB after an hour of play. The log and the sample server in this process are included, and grow by 15 MB in 100 rooms.
static void Memory(benchmark::State& state, bool countsTextures)
{
    // Like the client, returns the memory of the largest objects to the system as soon as they are freed.
    mallopt(M_MMAP_THRESHOLD, 4 << 20);
    for (auto _ : state) {
        Player player;
        player.checksBalance = false;
        player.allowError("");
        player.startRich("many-rooms");
        // The first picture makes the graphics driver allocate its memory.
        player.look();
        double empty = resident();
        player.hasRealGpu = countsTextures;
        if (!countsTextures)
            Gpu::install(make<CountingGpu>());
        auto tell = [&](const std::string& when) {
            player.wait(20'000);
            player.look();
            state.counters[when] = resident() - empty;
        };
        player.waitForLobby();
        tell("the lobby");
        player.wait(3'600'000);
        tell("an hour later");
        auto machines = player.machines();
        for (size_t rooms = 0; rooms < 100;) {
            player.visit(machines[rooms % machines.size()]);
            if (++rooms == 10 || rooms == 100)
                tell("after " + std::to_string(rooms) + " rooms");
        }
        state.counters["textures"] = Gpu::the().memory() / 1e6;
    }
}
BENCHMARK_CAPTURE(Memory, OfTheProgram, false)->Iterations(1)->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(Memory, WithItsTextures, true)->Iterations(1)->Unit(benchmark::kSecond);
