#include "platform/clock/manual/ManualClock.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "v00/ui/slot/rooms/LegacySlotsRoomContextFactory.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

#include <benchmark/benchmark.h>

// Should take less than 5 ms, including the wire types and the machines of the modules. Only the first run in a process
// counts, because the classes remain registered.
static void OlderMachinesJoinTheCatalogue(benchmark::State& state)
{
    // At a real start, this has already happened.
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
