#include "tests/journeys/Journey.h"

#include "GameSignals.h"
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

double processorSeconds() { return double(std::clock()) / CLOCKS_PER_SEC; }

} // namespace

// From the login's answer until the room is built, with its packages in the cache: all threads, and the frames of the
// room loader meanwhile, but no drawing. It shall take less than 100 ms.
static void RoomIsBuilt(benchmark::State& state, const char* machine)
{
    Player player;
    player.start();
    player.enter(machine);
    double began = 0, seconds = 0;
    GameSignals::instance->loadingRoom->add({player.clock, [&] { began = processorSeconds(); }});
    GameSignals::instance->roomReadyForView->add({player.clock, [&] { seconds = processorSeconds() - began; }});
    for (auto _ : state) {
        player.leave();
        player.enter(machine);
        state.SetIterationTime(seconds);
    }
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
    room->signals()->spinResultArrived()->add({player.clock, [&] { ++arrived; }});

    for (auto _ : state)
        turn([&] {
            auto response = OrvixRPCObjectRepository::fromJSONObject(JSONObject::fromString(answer));
            command->handleSlotMachineSpinResult(as<SpinResponse>(response));
        });
    if (arrived != state.iterations())
        state.SkipWithError("answers were lost");
}
BENCHMARK(SpinAnswerIsReadAndPublished)->Unit(benchmark::kMicrosecond);
