#include "common/ApplicationRestartSignal.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/externalCommands/DynamicRaraClipCommandInjector.h"

#include <benchmark/benchmark.h>

// Converts the frame labels of 2,000 clips to commands. Each clip has twelve labels, and half of them are commands, as
// in the art of a slot machine. It should take less than 50 ms.
static constexpr const char* kLabels[] = {"#Up", "@stop", "#Down", "@play > this > #Up", "#Disabled", "#Show",
    "@wait_for > panel.coins > #Show", "#Shown", "@listen_to signal bigWin always", "[columns=3]", "#Hide",
    "@Init CurrencyView coins"};

static void CompileLabels(benchmark::State& state)
{
    // The benchmark runs several times. Remove the commands of the run before.
    ApplicationRestartSignal::signal()->dispatch();
    auto injectors = RaraClipCommandInjectionManager::instance();
    injectors->addRaraClipCommandInjector(make<ByOstrevo>());
    auto modules = DynamicRaraClipCommandInjector::instance();
    injectors->addRaraClipCommandInjector(modules);
    for (auto* prefix : {"@move_to_popup", "@move_to ", "@move_to_restore", "@fly_to ", "@register_idle", "@glow",
             "@sleep_random", ">", "@CurrencyLauncherTarget", "@hide_dimmer", "@mute", "@unmute", "@Id", "@brightness"})
        modules->addStartsWith(prefix, [] {});
    std::vector<Text> labels(std::begin(kLabels), std::end(kLabels));

    for (auto _ : state) {
        state.PauseTiming();
        std::vector<Ref<RaraClipDefinition>> clips(2000);
        std::vector<Ref<RaraClipFrame>> frames(clips.size() * labels.size());
        for (auto& clip : clips)
            clip = make<RaraClipDefinition>();
        for (auto& frame : frames)
            frame = make<RaraClipFrame>();
        state.ResumeTiming();
        for (size_t i = 0; i < frames.size(); ++i)
            injectors->injectCommandByFrameLabel(clips[i / labels.size()], frames[i], labels[i % labels.size()]);
        state.PauseTiming();
        frames.clear();
        clips.clear();
        Lives::freeUnheld();
        // A large block makes malloc tidy up now. Otherwise, it would do so during the next measurement.
        std::free(std::malloc(1 << 20));
        state.ResumeTiming();
    }
}
BENCHMARK(CompileLabels)->Unit(benchmark::kMillisecond);
