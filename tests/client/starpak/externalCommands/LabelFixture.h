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

// Clips whose frame labels are commands, from a package as artists write it.
struct LabelTest : ClipTest {
    void SetUp() override
    {
        Platform::current = Platform::ANDROID;
        // What testers are told is logged, but not shown: there is no window.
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

    // As every start of the application does it.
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
        // Of a bitmap font with twelve of them.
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
    // "3 plays"
    static std::string stateOf(const Ref<RaraClip>& clip)
    {
        return std::to_string(clip->currentFrame()) + (clip->isPlaying() ? " plays" : " stands");
    }

private:
    Ref<OrvixEnvironment> _environment;
};
