/*
 * Sets up the global state that widgets read, in the order in which the parts depend on each
 * other, and takes it down again after the test. Tests derive from WidgetTest, put clips on the
 * stage with show() and read their fields with textOf(). The services are static, so whatever a
 * test leaves in them would be seen by the next one.
 */
#pragma once

#include "tests/client/starpak/SampleArt.h"
#include "tests/platform/display/WindowTest.h"

#include "Brand.h"
#include "GameClock.h"
#include "GameProperties.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "common/geom/Dimension.h"
#include "common/gui/StageHelper.h"
#include "pm/UserPm.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/externalCommands/ByOstrevo.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

// A test with the clips of sample/packages/widgets on the screen of a phone, and a player who has 1,000 coins.
struct WidgetTest : WindowTest {
    void SetUp() override
    {
        // This goes first, because the stage and the clock used below belong to the base class.
        WindowTest::SetUp();
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        Platform::current = Platform::ANDROID;
        GameProperties::init();
        GameProperties::putProperty(GameProperties::PLATFORM, Platform::ANDROID);
        Brand::init(edition);
        GameProperties::putProperty(GameProperties::BRAND, edition);
        CommonSignals::init();
        StageHelper::initD(make<Dimension>(400, 300));
        StageHelper::init(stage, make<Stage>());
        GpuFonts::putFont("DejaVu Sans Bold", make<List<Text>>(std::vector<Text>{"DejaVu Sans Bold"}), 0);
        RaraPakLibrary::init();
        RaraClipCommandInjectionManager::instance()->addRaraClipCommandInjector(make<ByOstrevo>());
        RaraPakLibrary::registerLibrary(widgets());
        GameClock::init(clock->now());
        UserPm::instance = make<UserPm>();
        // The user has to be in place before coins are added to the balance.
        UserPm::instance->user = make<User>();
        UserPm::instance->addToUserBalance(1000);
        // This comes last, since show() needs both the registered library and the stage. Clips
        // that a test shows later are added after this one in the same layer.
        show("Night", 0, 0);
    }
    void TearDown() override
    {
        // The static instances are released before the base class takes down the window.
        UserPm::instance = nullptr;
        GameClock::instance = nullptr;
        StageHelper::destroy();
        ApplicationRestartSignal::signal()->dispatch();
        RaraPakLibrary::clearLibrary();
        WindowTest::TearDown();
    }

    static Ref<RaraPak> widgets() { return samplePackage("widgets"); }

    // SetUp() reads this for both the Brand and the BRAND property, so a test that wants another
    // one must set it earlier, for example in its constructor.
    Ref<Brand> edition = Brand::WELKOR;

    Ref<RaraClip> show(const char* name, double x, double y)
    {
        // Callers pass the short name: "Night" becomes "com.orvanta.widgets.Night".
        auto clip = RaraPakLibrary::createRaraClip(Text("com.orvanta.widgets.") + name);
        clip->setX(x);
        clip->setY(y);
        StageHelper::addChild(clip, StageLayer::Default);
        return clip;
    }
    static Text textOf(const Ref<RaraClip>& clip, const char* name)
    {
        return as<ITextField>(clip->fishSmartTextField(name))->text();
    }
};
