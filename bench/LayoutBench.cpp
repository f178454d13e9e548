/*
 * Measures one pass of the edge layout over 200 components on a 1920 by 1080 stage. The clock, the
 * properties and the stage are set up once before the loop, so that only layoutContainer() and its
 * turn are timed.
 */
#include "Brand.h"
#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "platform/clock/manual/ManualClock.h"
#include "runtime/Turn.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"
#include "ui/application/layout2/TestLayoutComponent.h"

#include <benchmark/benchmark.h>

// The time for laying out a screen with 200 components, which happens at each change of the window's size.
static void LayoutOf200Components(benchmark::State& state)
{
    auto clock = ManualClock::install();
    GameProperties::init();
    GameProperties::putProperty(GameProperties::PLATFORM, Platform::current = Platform::WINDOWS);
    GameProperties::putProperty(GameProperties::BRAND, Brand::current = Brand::Orvanta);
    auto stage = make<Stage>();
    stage->setStageWidth(1920);
    stage->setStageHeight(1080);
    StageHelper::init(stage, make<Stage>());
    auto screen = make<Container>();
    StageHelper::addChild(screen, StageLayer::Default);

    auto layout = make<ContainerEdgeLayoutManager>(screen);
    // The last two numbers repeat the height and the width of the stage, in this order.
    layout->setInsets(make<Insets>(0, 0, 1080, 1920));
    auto edges = constantsOf<AnchorEdge>();
    for (int i = 0; i < 200; ++i) {
        auto edge = (*edges)[i % edges->size()];
        // The edges take turns. Multiplying by 37 scatters the positions: 0, 37, 74, 11 and so on,
        // without a repetition in the first 100 components.
        auto component = make<TestLayoutComponent>("part", 200, 100, "red", edge->name(), i * 37 % 100,
            LayoutLocation::ContainerEdge, ScaleOrientation::ScaleWidth, 0.01, edge, true, true, false);
        layout->addLayoutComponent(component);
    }
    for (auto _ : state)
        turn([&] { layout->layoutContainer(); });
    if (layout->layoutComponents()->size() != 200)
        state.SkipWithError("components were left out");
}
BENCHMARK(LayoutOf200Components)->Unit(benchmark::kMicrosecond);
