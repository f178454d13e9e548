#include "sample/server/handlers/Economy.h"
#include "sample/server/slots/Machine.h"
#include "tests/journeys/Journey.h"

#include <benchmark/benchmark.h>

static double threadSeconds()
{
    timespec now;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

// The longest frame of a spin with an epic win, from the start of the reels until the paylines are shown in turn,
// without drawing. It should take less than 2 ms. "first_ms" is the time for the first such win in the room, for which
// many objects must be created.
static void WorstFrameOfABigWin(benchmark::State& state, const char* machine)
{
    Journey player;
    player.start();
    player.game.player["user"]["balance"] = 50'000'000;
    setLevel(player.game, 80, 0);
    player.enter(machine);
    player.wait(8000);

    auto worstFrame = [&] {
        // This grid is given instead of a wish, because searching for a result on this thread would be measured, too.
        player.game.player["prepared"] = sample::Json::array({"H1,H1,H1,H1,H1\nH1,H1,H1,H1,H1\nH1,H1,H1,H1,H1"});
        if (player.game.machine(machine).reels == 3)
            player.game.player["prepared"][0] = "H1,H1,H1\nH1,H1,H1\nH1,H1,H1";
        player.beginSpin();
        double worst = 0;
        for (int frame = 0; frame < 20 * 60; ++frame) {
            double began = threadSeconds();
            player.wait(1000. / 60);
            worst = std::max(worst, threadSeconds() - began);
        }
        return worst;
    };
    state.counters["first_ms"] = worstFrame() * 1000;
    for (auto _ : state)
        state.SetIterationTime(worstFrame());
}
BENCHMARK_CAPTURE(WorstFrameOfABigWin, VezirUV, "VezirUV")
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(WorstFrameOfABigWin, Fish, "Fish")->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
