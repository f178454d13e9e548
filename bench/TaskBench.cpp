/*
 * Times the execution of a sequence of a thousand method steps. Each iteration builds a new
 * sequence around the same counter, and only the turn that executes it is timed, not its creation
 * or release.
 */
#include "common/tasks/TaskSequence.h"

#include <benchmark/benchmark.h>
#include <ctime>

class Counter : public Object {
public:
    void count() { ++counted; }
    int counted = 0;
};

static Ref<TaskSequence> thousandSteps(Ref<Counter> counter)
{
    auto steps = make<TaskSequence>();
    for (int i = 0; i < 1000; ++i)
        steps->appendMethod({counter, &Counter::count});
    return steps;
}

// Runs a thousand steps that complete immediately.
static void SequenceOfSynchronousSteps(benchmark::State& state)
{
    auto counter = make<Counter>();
    for (auto _ : state) {
        auto steps = thousandSteps(counter);
        const std::clock_t start = std::clock();
        turn([&] { steps->execute(); });
        state.SetIterationTime(double(std::clock() - start) / CLOCKS_PER_SEC);
        turn([&] { steps = nullptr; });
    }
    // The counter runs on over all iterations, so 3 iterations must give 3,000.
    if (counter->counted != 1000 * int(state.iterations()))
        state.SkipWithError("steps were left out");
}
BENCHMARK(SequenceOfSynchronousSteps)->Unit(benchmark::kMicrosecond)->UseManualTime();
