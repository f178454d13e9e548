#include "common/tasks/TaskSequence.h"

#include <benchmark/benchmark.h>
#include <chrono>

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

// A thousand steps that complete at once, in their first run.
static void SequenceOfSynchronousSteps(benchmark::State& state)
{
    auto counter = make<Counter>();
    for (auto _ : state) {
        auto steps = thousandSteps(counter);
        auto start = std::chrono::steady_clock::now();
        turn([&] { steps->execute(); });
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        turn([&] { steps = nullptr; });
    }
    if (counter->counted != 1000 * int(state.iterations()))
        state.SkipWithError("steps were left out");
}
BENCHMARK(SequenceOfSynchronousSteps)->Unit(benchmark::kMicrosecond)->UseManualTime();
