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

// The longest frame from the start of the reels until the payouts of an epic win go round, without drawing. It shall
// take less than 2 ms. The first such win of a visit, which finds nothing made, is told apart.
static void WorstFrameOfABigWin(benchmark::State& state, const char* machine)
{
    Journey player;
    player.start();
    player.game.player["user"]["balance"] = 50'000'000;
    setLevel(player.game, 80, 0);
    player.enter(machine);
    player.wait(8000);

    auto worstFrame = [&] {
        // A grid, not a wish: the server shares this thread, and its search for a win would count.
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
