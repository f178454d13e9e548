/*
 * Measures one advance of 10,000 tweens by a sixtieth, either with one property each or with two
 * and an easing. They last so long that none ends while the loop runs, and are removed afterwards.
 */
#include "platform/display/Container.h"
#include "platform/tween/Tween.h"

#include <benchmark/benchmark.h>

// A frame with 10,000 running tweens.
static void TenThousandTweens(benchmark::State& state)
{
    std::vector<Ref<Container>> objects;
    for (int i = 0; i < 10'000; ++i) {
        objects.push_back(make<Container>());
        if (state.range(0) == 1)
            Tween::to(objects.back(), 1e9, {{"x", 100}});
        else
            Tween::to(objects.back(), 1e9, {{"x", 100}, {"y", 100}}, {Easing::sineInOut});
    }
    for (auto _ : state)
        Tween::advance(1 / 60.);
    Tween::killAll();
    Tween::advance(0);
}
BENCHMARK(TenThousandTweens)->Arg(1)->Arg(2)->Unit(benchmark::kMicrosecond);
