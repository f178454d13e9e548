#include "platform/tween/Tween.h"

#include <benchmark/benchmark.h>

class Mover : public Object {
public:
    const Class& classOf() const override
    {
        static const auto& record = *new Class({"", "Mover", nullptr, {}, [](Class& record) {
                                                    record.property<&Mover::x, &Mover::setX>("x");
                                                    record.property<&Mover::y, &Mover::setY>("y");
                                                }});
        return record;
    }
    double x() const { return _x; }
    virtual void setX(double x) { _x = x; }
    double y() const { return _y; }
    virtual void setY(double y) { _y = y; }

private:
    double _x = 0, _y = 0;
};

// One frame of 10,000 running tweens.
static void TenThousandTweens(benchmark::State& state)
{
    std::vector<Ref<Mover>> movers;
    for (int i = 0; i < 10'000; ++i) {
        movers.push_back(make<Mover>());
        if (state.range(0) == 1)
            Tween::to(movers.back(), 1e9, {{"x", 100}});
        else
            Tween::to(movers.back(), 1e9, {{"x", 100}, {"y", 100}}, {Easing::sineInOut});
    }
    for (auto _ : state)
        Tween::advance(1 / 60.);
    Tween::killAll();
    Tween::advance(0);
}
BENCHMARK(TenThousandTweens)->Arg(1)->Arg(2)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
