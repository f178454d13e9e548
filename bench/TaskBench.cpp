#include "common/tasks/TaskSequence.h"

#include <benchmark/benchmark.h>

class Counter : public Object {
public:
    void count() { ++counted; }
    int counted = 0;
};

// A thousand steps that complete at once. What a run lets go of is freed within the measured time.
static void SequenceOfSynchronousSteps(benchmark::State& state)
{
    auto counter = make<Counter>();
    auto steps = make<TaskSequence>();
    for (int i = 0; i < 1000; ++i)
        steps->appendMethod({counter, &Counter::count});
    for (auto _ : state)
        turn([&] { steps->execute(); });
    if (counter->counted != 1000 * int(state.iterations()))
        state.SkipWithError("steps were left out");
}
BENCHMARK(SequenceOfSynchronousSteps)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
