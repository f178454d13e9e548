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

// A room whose packages are in the cache, without drawing. The time is that of building it of its loaded packages, and
// shall be less than 100 ms. The counters begin at the login's answer, so reading the packages is in them: on the
// program's thread, and with the decoding of the pictures beside it.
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

// From its text until all models have it, and the room is told. It shall take less than 0.2 ms.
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
    // The reels stand, and would not know what to do with it.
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
