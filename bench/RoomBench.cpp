#include "tests/journeys/Journey.h"

#include "GameSignals.h"
#include "common/utils/ScriptingUtils.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinRequestExtraData.h"
#include "data/slot/SpinResponse.h"
#include "rpc/serialization/JSONObject.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "runtime/Context.h"
#include "sample/server/slots/Machine.h"
#include "services/slot/SlotRoomCommand.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"

#include <benchmark/benchmark.h>

namespace {

struct Player : Journey {
    void TestBody() override {}
};

double secondsOf(clockid_t processor)
{
    timespec time;
    clock_gettime(processor, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

} // namespace

// Entering a room whose packages are in the cache, without drawing. The measured time is that for building the room
// from its loaded packages. It should be less than 100 ms. The counters also include loading: from the server's answer
// to the login, on the main thread alone and on all threads, which decode the pictures.
static void RoomIsBuilt(benchmark::State& state, const char* machine)
{
    Player player;
    player.start();
    player.enter(machine);
    double building = 0, ownThread = 0, allThreads = 0;
    auto signals = GameSignals::instance;
    auto countLoading = [&](int sign) {
        ownThread += sign * secondsOf(CLOCK_THREAD_CPUTIME_ID);
        allThreads += sign * secondsOf(CLOCK_PROCESS_CPUTIME_ID);
    };
    signals->loadingRoom->add(player.clock, [&] { countLoading(-1); });
    ScriptingUtils::subscribe("SlotRoomManagerBase.initializeRoomManagerPostLoad",
        {player.clock, [&] { building = secondsOf(CLOCK_THREAD_CPUTIME_ID); }});
    signals->roomReadyForView->add(player.clock, [&] {
        state.SetIterationTime(secondsOf(CLOCK_THREAD_CPUTIME_ID) - building);
        countLoading(1);
    });
    for (auto _ : state) {
        player.leave();
        player.enter(machine);
    }
    state.counters["loading, own thread (ms)"] = {1000 * ownThread, benchmark::Counter::kAvgIterations};
    state.counters["all threads (ms)"] = {1000 * allThreads, benchmark::Counter::kAvgIterations};
}
BENCHMARK_CAPTURE(RoomIsBuilt, VezirUV, "VezirUV")->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(RoomIsBuilt, Fish, "Fish")->UseManualTime()->Iterations(10)->Unit(benchmark::kMillisecond);

// Reads the answer to a spin, updates all models and notifies the room. It should take less than 0.2 ms.
static void SpinAnswerIsReadAndPublished(benchmark::State& state)
{
    Player player;
    player.start();
    player.enter("Fish");
    player.game.player["prepared"] = sample::Json::array({"Big"});
    Text answer =
        player.game.call("roomFacade.performSpin", {{"roomId", player.game.machine("Fish").roomId}, {"totalBet", 1000}})
            .dump();
    auto room = SlotRoomManager::instance;
    auto command = room->context()->find<SlotRoomCommand>();
    // Nothing has started the reels, so they must not receive the result.
    int64_t arrived = 0;
    room->signals()->spinResultArrived()->removeAll();
    room->signals()->spinResultArrived()->add(player.clock, [&] { ++arrived; });

    for (auto _ : state)
        turn([&] {
            auto response = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(answer));
            command->handleSlotMachineSpinResult(as<SpinResponse>(response));
        });
    if (arrived != state.iterations())
        state.SkipWithError("answers were lost");
}
BENCHMARK(SpinAnswerIsReadAndPublished)->Unit(benchmark::kMicrosecond);
