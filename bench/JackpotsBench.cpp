#include "bench/Frames.h"
#include "sample/server/handlers/Economy.h"
#include "tests/journeys/Journey.h"

#include <benchmark/benchmark.h>

// The longest frame of a spin in a room with every jackpot and all contests that run beside them, without drawing: from
// the start of the reels until stars and letters have flown and a reward of the fire jackpot is counted. It shall take
// less than 2 ms. The sample server shares the thread, so a frame in which it is asked is told apart.
static void WorstFrameAmongJackpotsAndContests(benchmark::State& state)
{
    Journey player;
    player.start("all-jackpots");
    for (auto* scene : {"leaderboards", "cash-race"})
        player.game.enterScene(scene);
    player.game.player["user"]["balance"] = 50'000'000;
    player.game.player["fireJackpots"]["lucky"] = false;
    setLevel(player.game, 80, 0);
    player.enter("Kites");
    player.closePopups();
    player.wait(8000);

    double withServer = 0;
    auto worstFrame = [&] {
        sample::Json& of = player.game.player;
        of["fireJackpots"]["next"] = sample::Json::array({sample::Json::array({"MINI", "BALL_BIG"})});
        of["raraJackpot"]["next"] = sample::Json::array({{2, 5, 1}});
        of["lingoJackpot"].update({{"letters", ""}, {"next", {"LO"}}});
        of["prepared"] = sample::Json::array({"H1,H1,H1,L1,L2\nL1,L2,L3,L2,L1\nL2,L3,L1,L3,L3"});
        player.closePopups();
        player.tap("_spinButton");
        double worst = 0;
        size_t asked = player.server.asked().size();
        for (int frame = 0; frame < 12 * 60; ++frame) {
            double began = processorSeconds();
            player.wait(1000. / 60);
            double took = processorSeconds() - began;
            size_t before = std::exchange(asked, player.server.asked().size());
            double& record = asked > before ? withServer : worst;
            record = std::max(record, took);
        }
        return worst;
    };
    state.counters["first_ms"] = worstFrame() * 1000;
    for (auto _ : state)
        state.SetIterationTime(worstFrame());
    state.counters["with_server_ms"] = withServer * 1000;
}
BENCHMARK(WorstFrameAmongJackpotsAndContests)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
