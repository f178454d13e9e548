#pragma once

#include "tests/client/starpak/SampleArt.h"
#include "tests/client/starpak/ui/ClipFixture.h"

#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "common/utils/ScriptingUtils.h"
#include "platform/display/Bitmap.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/externalCommands/DynamicRaraClipCommandInjector.h"
#include "starpak/utils/RaraClipSharedSignal.h"

#include <fstream>

// A test with clips whose frame labels are commands. describe() creates them in the format that artists use.
struct LabelTest : ClipTest {
    void SetUp() override
    {
        Platform::current = Platform::ANDROID;
        // In this environment, errors are logged but not shown on the screen, because there is no window.
        _environment = std::exchange(OrvixEnvironment::current, OrvixEnvironment::Staging);
        CommonSignals::init();
        installCommands();
    }
    void TearDown() override
    {
        restart();
        OrvixEnvironment::current = _environment;
        Platform::current = nullptr;
    }

    // Registers the commands, like the start of the application.
    static void installCommands()
    {
        auto injectors = RaraClipCommandInjectionManager::instance();
        injectors->addRaraClipCommandInjector(make<ByOstrevo>());
        injectors->addRaraClipCommandInjector(DynamicRaraClipCommandInjector::instance());
    }
    static void restart()
    {
        RaraClipSharedSignal::reset();
        ScriptingUtils::restart();
        ApplicationRestartSignal::signal()->dispatch();
    }

    void describe(std::string_view package)
    {
        std::string path = (std::filesystem::temp_directory_path() / "labels-XXXXXX").string();
        std::filesystem::path folder = mkdtemp(path.data());
        std::ofstream(folder / "package.txt") << package;
        // A picture for a bitmap font with twelve letters.
        std::ofstream(folder / "letters.png", std::ios::binary) << make<Bitmap>(12, 1)->toPng()->view();
        pak = packageIn(folder, "labels.starpak");
        std::filesystem::remove_all(folder);
    }
    static void tell(Text signal, Ref<RaraClip> clip = nullptr) { RaraClipSharedSignal::dispatch(signal, clip); }
    void pass(int frames)
    {
        for (int i = 0; i < frames; ++i)
            stage->enterFrame();
    }
    // Returns the frame, and whether the clip plays, for example "3 plays" or "3 stands".
    static std::string stateOf(const Ref<RaraClip>& clip)
    {
        return std::to_string(clip->currentFrame()) + (clip->isPlaying() ? " plays" : " stands");
    }

private:
    Ref<OrvixEnvironment> _environment;
};
