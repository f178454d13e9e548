#include "platform/clock/manual/ManualClock.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

#include <benchmark/benchmark.h>

// With their wire types and the modules' machines it shall take less than 5 ms. Only the first time in a process
// counts: the classes are there from then on.
static void OlderMachinesJoinTheCatalogue(benchmark::State& state)
{
    // What the start has done before.
    ManualClock::install();
    auto catalogue = make<SlotsRoomContextFactory>();
    OrvixDtoLibrary_Shared::init();
    OrvixDtoLibrary_Slots::init();
    OrvixDtoLibrary_Mobile::init();

    for (auto _ : state)
        OrvantaLegacyRoomsHelper::helpMeOut(catalogue);
    state.counters["keys"] = catalogue->contextByName()->size();
}
BENCHMARK(OlderMachinesJoinTheCatalogue)->Iterations(1)->Repetitions(1)->Unit(benchmark::kMillisecond);
