#include "bench/Frames.h"
#include "sample/server/handlers/Economy.h"
#include "tests/journeys/Journey.h"

#include <benchmark/benchmark.h>

// The player can only take part in one of these at a time. During it, there are no star jackpots, and some leaderboards
// pause.
enum class Played { Nothing, Match, Tournament, AceTournament };

static void sitDown(Journey& player, Played played)
{
    sample::Json& of = player.game.player;
    auto choose = [&](const std::string& room) {
        player.waitForLobby();
        player.wait(1000);
        player.tap("tournamentsButton");
        player.wait(1000);
        player.tap("tournamentsLobbyPanel/room_" + room);
    };
    if (played == Played::Nothing) {
        player.enter("Kites");
        player.closePopups();
    } else if (played == Played::Match) {
        player.game.enterScene("match-running");
        of["matches"]["played"].back()["left"] = 50;
        player.enter("Fish");
    } else if (played == Played::Tournament) {
        player.game.enterScene("tournaments");
        of["tournaments"]["spins"] = 50;
        choose("Fish");
        player.tap("playButton");
        player.waitForRoom();
    } else {
        player.game.enterScene("ace-tournament");
        of["aceTournament"].update({{"seconds", 600}, {"waitSeconds", 0}});
        choose("Vuzedivaza");
        player.tap("joinButton1");
    }
    player.wait(8000);
}

// The longest frame of a spin in a room with all jackpots and contests, without drawing: from the start of the reels
// until all stars and letters have arrived and a reward of the fire jackpot has been counted up. It should take less
// than 2 ms. The sample server runs in the same thread, so frames with a request are counted separately, as
// "with_server_ms".
static void WorstFrameAmongJackpotsAndContests(benchmark::State& state, Played played)
{
    Journey player;
    player.start("all-jackpots");
    for (auto* scene : {"leaderboards", "cash-race"})
        player.game.enterScene(scene);
    player.game.player["user"]["balance"] = 50'000'000;
    player.game.player["fireJackpots"]["lucky"] = false;
    setLevel(player.game, 80, 0);
    sitDown(player, played);

    double withServer = 0;
    auto worstFrame = [&] {
        sample::Json& of = player.game.player;
        of["fireJackpots"]["next"] = sample::Json::array({sample::Json::array({"MINI", "BALL_BIG"})});
        of["raraJackpot"]["next"] = sample::Json::array({{2, 5, 1}});
        of["lingoJackpot"].update({{"letters", ""}, {"next", {"LO"}}});
        of["prepared"] =
            sample::Json::array({played == Played::Nothing ? "H1,H1,H1,L1,L2\nL1,L2,L3,L2,L1\nL2,L3,L1,L3,L3" : "win"});
        if (played == Played::Match || played == Played::Tournament)
            of["boosters"]["prepared"] = sample::Json::array({"Score250"});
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

static void fiveSpins(benchmark::internal::Benchmark* bench)
{
    bench->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(WorstFrameAmongJackpotsAndContests, leaderboards, Played::Nothing)->Apply(fiveSpins);
BENCHMARK_CAPTURE(WorstFrameAmongJackpotsAndContests, match, Played::Match)->Apply(fiveSpins);
BENCHMARK_CAPTURE(WorstFrameAmongJackpotsAndContests, tournament, Played::Tournament)->Apply(fiveSpins);
BENCHMARK_CAPTURE(WorstFrameAmongJackpotsAndContests, ace, Played::AceTournament)->Apply(fiveSpins);
