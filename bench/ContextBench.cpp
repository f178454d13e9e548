#include "runtime/Runtime.h"

#include <benchmark/benchmark.h>

struct SpinMessage : Object {
    int bet = 1;
};

class SpinListener : public Object {
public:
    const Class& classOf() const override
    {
        static const auto& record = *new Class({"", "SpinListener", nullptr, {},
            [](Class& record) { record.operation<&SpinListener::onSpin>("onSpin").marked("HANDLES", ""); }});
        return record;
    }
    void onSpin(Ref<SpinMessage> spin) { benchmark::DoNotOptimize(bets += spin->bet); }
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

BENCHMARK_MAIN();
