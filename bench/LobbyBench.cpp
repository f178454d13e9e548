#include "tests/journeys/Journey.h"
#include "ui/lobby/SelvinaLobbyManager.h"

#include <benchmark/benchmark.h>

using sample::Json;

static void startWithRooms(Journey& player, int64_t count)
{
    player.start("many-rooms");
    Json& entries = player.game.player["lobby"]["lists"]["Slots"][0];
    entries.erase(entries.begin() + count, entries.end());
    player.waitForLobby();
}

// Building the lobby with its first page, from packages in memory and without drawing. It should take less than 100 ms.
static void BuildingTheLobby(benchmark::State& state)
{
    Journey player;
    startWithRooms(player, state.range());
    for (auto _ : state)
        turn([] {
            SelvinaLobbyManager::instance->initAndShow();
            SelvinaLobbyManager::instance->reshowLobby();
        });
}
BENCHMARK(BuildingTheLobby)->Arg(30)->Arg(200)->Unit(benchmark::kMillisecond);

// Building the lobby after the player has left a room, when its packages must be loaded from the disk. The time
// includes waiting for the next frame.
static void LoadingTheLobbyFromTheCache(benchmark::State& state)
{
    Journey player;
    startWithRooms(player, 200);
    for (auto _ : state) {
        state.PauseTiming();
        turn([] { SelvinaLobbyManager::instance->destroy(); });
        state.ResumeTiming();
        bool isLoaded = false;
        turn([&] {
            auto load = SelvinaLobbyManager::instance->createCoreLobbyAssetMediaLoadTask();
            load->getCompleteSignal()->add(load.object(), [&] { isLoaded = true; });
            load->execute();
        });
        while (!isLoaded)
            player.wait(1000. / 60);
        turn([] {
            SelvinaLobbyManager::instance->initAndShow();
            SelvinaLobbyManager::instance->reshowLobby();
        });
    }
}
BENCHMARK(LoadingTheLobbyFromTheCache)->Iterations(10)->Unit(benchmark::kMillisecond);

// Swipes by two screens and back, including all frames. The time should not depend on the length of the list.
static void SwipingThroughRooms(benchmark::State& state)
{
    Journey player;
    startWithRooms(player, state.range());
    for (auto _ : state)
        for (double way : {-500., -500., 500., 500.}) {
            player.drag("roomList", {way, 0}, 100);
            player.wait(400);
        }
}
BENCHMARK(SwipingThroughRooms)->Arg(40)->Arg(200)->Iterations(10)->Unit(benchmark::kMillisecond);
