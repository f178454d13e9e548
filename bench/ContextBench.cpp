/*
 * Times how long a room's context takes to deliver a message to its single listener; contexts,
 * listener and message are made before the loop, so only the sending is measured.
 */
#include "runtime/Runtime.h"

#include <benchmark/benchmark.h>

class SpinMessage : public Object {
    CLASS()
public:
    int bet = 1;
};

class SpinListener : public Object {
    CLASS()
public:
    HANDLES void onSpin(Ref<SpinMessage> spin) { benchmark::DoNotOptimize(bets += spin->bet); }
    int bets = 0;
};

static void MessageToOneHandler(benchmark::State& state)
{
    auto application = make<Context>();
    auto room = make<Context>(application);
    room->add(make<SpinListener>());
    room->build();
    auto message = make<SpinMessage>();
    for (auto _ : state)
        room->send(message);
}
BENCHMARK(MessageToOneHandler);

#include "bench/ContextBench.classes.h"
