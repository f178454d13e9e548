/*
 * Times two searches by name, fishComponent() and fish(), over one tree of containers that is
 * built before the timed loop. Both run in the same iteration, so the reported time is their sum.
 */
#include "common/gui/ContainerUtils.h"
#include "platform/display/Container.h"

#include <benchmark/benchmark.h>

// Searches a screen with 4,000 objects. If no object has the name, the search visits all of them.
static void searchScreen(benchmark::State& state, Text name)
{
    auto screen = make<Container>();
    for (int i = 0; i < 400; ++i) {
        auto panel = make<Container>();
        panel->setName(Text("panel_") + i);
        screen->addChild(panel);
        // 400 panels and 400 * 9 labels make 4,000 objects. The label names repeat in every panel.
        for (int j = 0; j < 9; ++j) {
            auto label = make<Container>();
            label->setName(Text("label_") + j);
            panel->addChild(label);
        }
    }
    for (auto _ : state) {
        Turn turn;
        benchmark::DoNotOptimize(ContainerUtils::fishComponent(screen, name));
        benchmark::DoNotOptimize(ContainerUtils::fish(screen, name));
    }
}
BENCHMARK_CAPTURE(searchScreen, missing, "label_x")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(searchScreen, all, "*")->Unit(benchmark::kMicrosecond);
