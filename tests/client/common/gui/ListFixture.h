/*
 * Prepares a touch screen for tests of lists. SetUp() loads the sample package and calls hold(),
 * which sets up the platform, the properties and the stage and shows a first clip. A test then
 * shows its own clips, sends touches frame by frame, and checks the log or the colors in a picture
 * of the window. TearDown() resets the static state that would otherwise reach the next test.
 */
#pragma once

#include "tests/client/starpak/SampleArt.h"
#include "tests/platform/display/WindowTest.h"

#include "Brand.h"
#include "GameProperties.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "common/geom/Dimension.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/utils/ScriptingUtils.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"

// A test with the clips of sample/packages/lists on a touch screen.
struct ListTest : WindowTest {
    void SetUp() override
    {
        WindowTest::SetUp();
        OrvixEnvironment::current = OrvixEnvironment::Dev;
        CommonSignals::init();
        Brand::init(Brand::WELKOR);
        GpuFonts::putFont("DejaVu Sans Bold", make<List<Text>>(std::vector<Text>{"DejaVu Sans Bold"}), 0);
        RaraPakLibrary::init();
        RaraPakLibrary::registerLibrary(samplePackage("lists"));
        // This must come last, because hold() reads the current brand and creates a clip from the
        // registered library.
        hold(Platform::ANDROID);
    }
    void TearDown() override
    {
        ScriptingUtils::restart();
        StageHelper::destroy();
        ApplicationRestartSignal::signal()->dispatch();
        RaraPakLibrary::clearLibrary();
        Platform::current = nullptr;
        WindowTest::TearDown();
    }
    // A test may call this again to change the platform. The old StageHelper is destroyed first,
    // and the properties are filled before the new one starts.
    void hold(Ref<Platform> platform)
    {
        StageHelper::destroy();
        Platform::current = platform;
        GameProperties::init();
        GameProperties::putProperty(GameProperties::PLATFORM, platform);
        GameProperties::putProperty(GameProperties::BRAND, Brand::current);
        StageHelper::initD(make<Dimension>(400, 300));
        StageHelper::init(stage, make<Stage>());
        show("Night", 0, 0);
    }

    static Ref<RaraClip> clip(const char* name)
    {
        return RaraPakLibrary::createRaraClip(Text("com.orvanta.lists.") + name);
    }
    static Ref<RaraClip> show(const char* name, double x = 40, double y = 30)
    {
        auto shown = clip(name);
        shown->setX(x);
        shown->setY(y);
        StageHelper::addChild(shown, StageLayer::Default);
        return shown;
    }
    static Ref<RaraClip> named(Ref<RaraClip> clip, Text text)
    {
        as<ITextField>(clip->fishSmartTextField("name"))->setText(text);
        return clip;
    }

    // These functions report touches. Each takes one frame.
    void touch(Constant<TouchPhase>& phase, Point place, int finger = 1)
    {
        stage->reportTouch(finger, phase, place);
        clock->advanceFrames();
        finger_ = place;
    }
    void press(Point place) { touch(TouchPhase::Began, place); }
    void moveBy(double x, double y) { touch(TouchPhase::Moved, {finger_.x + x, finger_.y + y}); }
    void lift() { touch(TouchPhase::Ended, finger_); }
    void tap(Point place)
    {
        press(place);
        lift();
    }
    // Writes `word` into the log whenever the button with this name is clicked.
    void listenTo(Ref<RaraClip> clip, const char* name, std::string word)
    {
        clip->fishSmartButton(name)->clicked()->add(root, [this, word] { log += word + " "; });
    }
    struct Spot {
        const char* what;
        int x, y, color;
    };
    // One picture serves all spots, so they are compared at the same moment.
    void expectColors(std::initializer_list<Spot> spots)
    {
        auto seen = picture();
        for (auto& [what, x, y, color] : spots)
            EXPECT_EQ(pixelAt(seen, x, y), color) << what;
    }
    // Empties the log, so each call returns only what was written since the last one.
    std::string written() { return std::exchange(log, {}); }

    static constexpr int kFrameColor = 0x1c0f45, kGoldColor = 0xffdf7a, kPageColor = 0x4b2a96;
    std::string log;

private:
    Point finger_;
};
