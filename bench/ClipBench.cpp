/*
 * Builds a package with a single clip in memory, writes it out and reads it back, then puts 500
 * instances of that clip on a stage. Each iteration steps the stage by one frame and, in the drawn
 * variants, also paints it. The variants differ in the records that the timeline holds after its
 * first frame, so packageOf decides what playClips measures.
 */
#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Stage.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "tools/starpak/PackageWriter.h"

#include <benchmark/benchmark.h>

// 500 clips with 20 children each play at the same time. In each frame, all children move ("all"), one child moves
// ("one"), or one child is replaced by another ("new").
enum Change { AllMove, OneMoves, OneIsNew };

static PackageWriter packageOf(Change change)
{
    PackageWriter writer;
    auto square = make<RectangleDefinition>();
    square->width = square->height = 10;
    int box = writer.add(square);
    auto clip = make<ClipRecord>();
    clip->setLinkageName("Clip");
    for (int frame = 0; frame < 30; ++frame) {
        for (int depth = 1; depth <= 20; ++depth) {
            // Frame 0 places all 20 children. Later frames of the other two variants touch a
            // single depth: frame 1 takes depth 2, frame 19 depth 20 and frame 20 depth 1 again.
            if (frame > 0 && change != AllMove && depth != frame % 20 + 1)
                continue;
            auto place = make<RaraClipPlaceObject>();
            place->depth = depth;
            // A record without an id moves the child that is already at this depth.
            if (frame == 0 || change == OneIsNew)
                place->objectDefinitionId = box;
            place->matrix = Matrix{1, 0, 0, 1, depth * 12., frame * 3.};
            if (frame > 0 && change == OneIsNew) {
                auto remove = make<RaraClipRemoveObject>();
                remove->depth = depth;
                // The removal has to precede the placement in the same frame, so that the depth is
                // free for the new child.
                clip->timeline.push_back(remove);
            }
            clip->timeline.push_back(place);
        }
        clip->timeline.push_back(make<RaraClipShowFrame>());
    }
    writer.add(clip);
    return writer;
}

static void playClips(benchmark::State& state, Change change, bool draws)
{
    auto clock = ManualClock::install();
    auto pak = RaraPak::readPak(packageOf(change).write(), PakReadLevel::Full);
    pak->setName("bench.starpak");
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    auto stage = make<Stage>();
    stage->setStageWidth(1200);
    stage->setStageHeight(800);
    for (int i = 0; i < 500; ++i) {
        auto clip = pak->createRaraClipInstance("Clip");
        // 25 clips form a row, so clip 499 has its origin at (960, 570).
        clip->setX(i % 25 * 40);
        clip->setY(i / 25 * 30);
        stage->addChild(clip);
    }
    Painter painter;
    for (auto _ : state) {
        turn([&] {
            stage->enterFrame();
            if (!draws)
                return;
            painter.beginFrame(1200, 800, 0);
            painter.drawStage(*stage);
        });
        // This is inside the timed loop, so freeing replaced children counts as part of the frame.
        Lives::freeUnheld();
    }
}

BENCHMARK_CAPTURE(playClips, all, AllMove, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(playClips, all_drawn, AllMove, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(playClips, one_drawn, OneMoves, true)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(playClips, new_drawn, OneIsNew, true)->Unit(benchmark::kMillisecond);
