/*
 * Scrolls a list up and down and measures a single frame of it. makePackage() builds a small
 * package with the list and its entry, Entries hands out new entry clips on request, and the loop
 * moves the pane, advances the stage and frees what is no longer held. The number of clips created
 * is reported along with the time.
 */
#include "common/gui/StageHelper.h"
#include "common/gui/scrollpane/entry/EntryScrollPane.h"
#include "common/gui/scrollpane/entry/EntryScrollPaneModel.h"
#include "platform/clock/manual/ManualClock.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "tools/starpak/PackageDescription.h"

#include "Platform.h"
#include "common/gui/scrollpane/entry/AbstractEntryScrollPaneModel.h"
#include "platform/display/Stage.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>

// A list that is scrolled by 30 pixels in each frame. Only about a dozen of its entries exist at a time.
class Entries : public AbstractEntryScrollPaneModel {
public:
    Entries(Ref<RaraPak> pak, int count) : _pak(std::move(pak)), _count(count) {}
    int getEntryCount() override { return _count; }
    Ref<Dimension> getEntrySize(int) override { return _size; }
    Ref<RaraClip> getEntryRaraClip(int) override
    {
        ++made;
        // Makes a new clip at each call, so the counter shows how often the pane asks for one.
        return _pak->createRaraClipInstance("Entry");
    }
    int made = 0;

private:
    Ref<RaraPak> _pak;
    int _count;
    // The plate is 48 high, which leaves a gap of 4. The window's height of 208 shows four
    // entries.
    Ref<Dimension> _size = make<Dimension>(248, 52);
};

// Writes the description to a folder, turns it into a package in memory and reads that.
static Ref<RaraPak> makePackage()
{
    // The process number keeps benchmarks that run at the same time apart.
    auto folder = std::filesystem::temp_directory_path() / ("list-bench" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    // The stream is a temporary object. It closes the file at the end of this statement, before
    // describePackage() reads it.
    std::ofstream(folder / "package.txt") << R"(
package name=bench
rectangle window width=248 height=208
rectangle plate width=248 height=48 color=#5b35a8
clip Content
    frame
clip Entry as=Entry
    frame
        place plate
clip List as=List
    frame @Y_Axis
        place window name=bounds
        place Content name=content
)";
    auto pak = RaraPak::readPak(describePackage(folder).write(), PakReadLevel::Full);
    std::filesystem::remove_all(folder);
    pak->setName("bench.starpak");
    pak->init();
    pak->setMediaState(RaraPakMediaState::InRAM);
    return pak;
}

static void scrollList(benchmark::State& state)
{
    auto clock = ManualClock::install();
    Platform::current = Platform::ANDROID;
    auto stage = make<Stage>();
    auto pak = makePackage();
    auto clip = pak->createRaraClipInstance("List");
    stage->addChild(clip);
    auto entries = make<Entries>(pak, int(state.range(0)));
    auto list = make<EntryScrollPane>(clip, entries);
    turn([&] { list->refreshContent(); });
    double step = -30;
    for (auto _ : state) {
        turn([&] {
            double before = list->contentPos();
            list->changeContentPosition(before + step);
            // At each end of the list, turn around.
            if (list->contentPos() == before)
                step = -step;
            stage->enterFrame();
        });
        // Freeing is part of the measured time.
        Lives::freeUnheld();
    }
    // Divided by the number of frames. The clips made by refreshContent() before the loop are
    // included.
    state.counters["entriesMade"] = benchmark::Counter(entries->made, benchmark::Counter::kAvgIterations);
}
BENCHMARK(scrollList)->Arg(100)->Arg(10'000)->Unit(benchmark::kMicrosecond);
