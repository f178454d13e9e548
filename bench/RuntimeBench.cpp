/*
 * Measures basic operations of the runtime, each in a loop of its own: a virtual call, a signal,
 * hooks without a listener, access to a member by name and the search for cycles. EmptyLoop shows
 * what the loop itself costs, for comparison with the shortest of them.
 */
#include "common/utils/AspectHooks.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"

#include <benchmark/benchmark.h>

class Ticker : public Object {
public:
    void visitReferences(ReferenceVisitor&) override {}
    // Without noinline, the compiler could merge the body into the loop, and no call would be left
    // to measure.
    [[gnu::noinline]] virtual void tick() { benchmark::DoNotOptimize(++ticks); }
    int ticks = 0;
};

static void VirtualCall(benchmark::State& state)
{
    auto ticker = make<Ticker>();
    for (auto _ : state) {
        // Makes the compiler assume that the pointer has changed, so it can't work out the target
        // of the call in advance.
        benchmark::DoNotOptimize(ticker);
        ticker->tick();
    }
}
BENCHMARK(VirtualCall);

static void SignalToOneListener(benchmark::State& state)
{
    auto ticker = make<Ticker>();
    auto signal = make<Signal<>>();
    signal->add(ticker, &Ticker::tick);
    for (auto _ : state)
        signal->dispatch();
}
BENCHMARK(SignalToOneListener);

static void EmptyLoop(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(false);
}
BENCHMARK(EmptyLoop);

static void UnheardHook(benchmark::State& state)
{
    auto ticker = make<Ticker>();
    for (auto _ : state)
        benchmark::DoNotOptimize(notifyAspect<"Ticker.tick">(ticker, 1, "text"));
}
BENCHMARK(UnheardHook);

static void UnheardPreparedHook(benchmark::State& state)
{
    auto ticker = make<Ticker>();
    // The name "Ticker7.tick" is put together at run time, but only once, before the loop. In
    // UnheardHook, it's a template argument.
    AspectHook hook(Text("Ticker") + 7 + ".tick");
    for (auto _ : state)
        benchmark::DoNotOptimize(notifyAspect(hook, ticker, 1, "text"));
}
BENCHMARK(UnheardPreparedHook);

static void MemberByName(benchmark::State& state)
{
    auto point = make<AspectJoinPoint>();
    Text name = "haltExecution";
    for (auto _ : state)
        benchmark::DoNotOptimize(point->getReflectedProperty(name));
}
BENCHMARK(MemberByName);

// Searches for objects that can be freed, as at the end of a screen, while this many objects are still in use.
static void CollectCycles(benchmark::State& state)
{
    auto screen = make<Container>();
    // The screen holds all images, so each search finds the same objects in use.
    for (int i = 0; i < state.range(0); ++i)
        screen->addChild(make<Image>(nullptr));
    for (auto _ : state)
        Lives::collectCycles();
}
BENCHMARK(CollectCycles)->Arg(10'000)->Arg(50'000)->Unit(benchmark::kMillisecond);
