// Tests the virtual stage: its place on different devices, its rotation and its layers.

#include "tests/client/common/gui/OnDevice.h"

#include "common/gui/StageUtils.h"
#include "starpak/utils/RaraMap.h"
#include "tests/client/starpak/SamplePackage.h"

struct VirtualStageTest : OnDevice {};

// In landscape the margin for the notch is taken from both sides, 1792 - 2 * 60 = 1672, but in
// portrait only from the top, 1792 - 90 = 1702. The iPad row loses width for another reason: an
// upright layout keeps 1157 of the 1536 pixels and is centred, which leaves 189.47 on either side.
TEST_F(VirtualStageTest, LeavesOutTheNotchAndIsNoWiderThanSuitsAnUprightScreen)
{
    Ref<Brand> landscape = Brand::WELKOR, portrait = Brand::Corvalle;
    struct {
        Ref<Platform> platform;
        Ref<Brand> brand;
        // The margin depends on the model in this text, and its case counts: "iPhone10,3" gets 90
        // pixels on each side, "iphone10,3" on the same screen gets none. The model may stand
        // alone or follow other words.
        const char* system;
        double width, height;
        double x, y;
        int virtualWidth, virtualHeight;
        const char* ratio;
    } rows[] = {
        {Platform::IOS, landscape, "iPhone OS 14.2 iPhone11,8", 1792, 828, 60, 0, 1672, 828, "#Wide"},
        {Platform::IOS, landscape, "iPhone10,3", 2436, 1125, 90, 0, 2256, 1125, "#Wide"},
        {Platform::IOS, landscape, "iPhone OS 14.2 iphone10,3", 2436, 1125, 0, 0, 2436, 1125, "#Wide"},
        {Platform::IOS, portrait, "iPhone OS 14.2 iPhone12,1", 828, 1792, 0, 90, 828, 1702, "#Wide"},
        {Platform::IOS, portrait, "iPhone OS 14.2 iPad8,1", 1536, 2048, 189.47, 0, 1157, 2048, "#Narrow"},
        {Platform::ANDROID, portrait, "", 1080, 2340, 0, 0, 1080, 2340, "#Wide"},
        {Platform::ANDROID, landscape, "", 2340, 1080, 0, 0, 2340, 1080, "#Wide"},
        {Platform::EMULATOR, portrait, "", 1000, 2100, 0, 77.78, 1000, 2022, "#Wide"},
        {Platform::WINDOWS, portrait, "", 1600, 900, 0, 0, 1600, 900, "#Narrow"},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(std::string(row.system) + " " + std::to_string(int(row.width)));
        hold(row.platform, row.brand, row.width, row.height, row.system);
        auto virtualStage = StageHelper::virtualStage();
        // Offsets can be fractions while the sizes are whole numbers: the emulator row starts at
        // 77.78, and the 2022.22 pixels left of 2100 are reported as 2022.
        EXPECT_NEAR(virtualStage->x(), row.x, 0.01);
        EXPECT_NEAR(virtualStage->y(), row.y, 0.01);
        EXPECT_EQ(StageHelper::virtualStageWidth(), row.virtualWidth);
        EXPECT_EQ(StageHelper::virtualStageHeight(), row.virtualHeight);
        EXPECT_EQ(RaraMap::map()->getValue("screen_ratio"), Value(row.ratio));
    }
}

// Returns the place of the virtual stage on the GPU stage, in pixels.
static Rectangle shownAt()
{
    auto virtualStage = StageHelper::virtualStage();
    double width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();
    // Mapping through the matrix takes in offset, scale and rotation alike, so the result can be
    // compared before and after a turn. The sizes are whole numbers, so an edge can be off by a
    // fraction of a pixel, which is why callers allow a difference of 1.
    return virtualStage->matrixTo(StageHelper::stage()).map(Rectangle{0, 0, width, height});
}

// A turn swaps the width and height that the content sees, while the area covered on the screen
// has to stay the same.
TEST_F(VirtualStageTest, TurnsWithThePhoneAndStaysOnTheScreen)
{
    struct {
        Ref<Brand> brand;
        const char* system;
        double width, height;
    } rows[] = {
        {Brand::Orvanta, "iPhone10,3", 2436, 1125},
        {Brand::Corvalle, "iPhone12,1", 828, 1792},
        {Brand::Corvalle, "iPad8,1", 1536, 2048},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(std::string(row.system) + " " + std::to_string(int(row.width)));
        hold(Platform::IOS, row.brand, row.width, row.height, row.system);
        // The native orientation belongs to the device held just above, so it has to be read after
        // hold() and before the first turn.
        auto native = StageHelper::deviceOrientation();
        auto other =
            native == StageOrientation::Portrait ? StageOrientation::Landscape.ref() : StageOrientation::Portrait.ref();
        // This child sits directly on the stage, beside the virtual stage, to show that such
        // children are turned and put back too.
        auto notice = make<Container>();
        notice->setY(40);
        stage->addChild(notice);
        Rectangle upright = shownAt();
        int width = StageHelper::virtualStageWidth(), height = StageHelper::virtualStageHeight();

        StageHelper::setDeviceOrientation(other);
        EXPECT_EQ(StageHelper::virtualStageWidth(), height);
        EXPECT_EQ(StageHelper::virtualStageHeight(), width);
        Rectangle turned = shownAt();
        EXPECT_NEAR(turned.x, upright.x, 1);
        EXPECT_NEAR(turned.y, upright.y, 1);
        EXPECT_NEAR(turned.right(), upright.right(), 1);
        EXPECT_NEAR(turned.bottom(), upright.bottom(), 1);
        // The turn moves the child down by the full screen height, so in the first row it goes
        // from 40 to 40 + 1125 = 1165.
        EXPECT_EQ(notice->y(), 40 + row.height);

        // The system covers a part of the screen while the phone is turned.
        resize(row.width, row.height - 100);
        // The screen is now 100 pixels shorter, so the turned stage has to shrink or move to fit.
        // The limit of height - 99 is the new height plus one pixel for rounding.
        EXPECT_GE(shownAt().y, 0);
        EXPECT_LE(shownAt().bottom(), row.height - 99);
        // Added while the stage is turned, so it never had the shift that the notice got. Turning
        // back must leave it at 0 rather than take a screen height off its position.
        auto late = make<Container>();
        stage->addChild(late);
        StageHelper::setDeviceOrientation(native);
        EXPECT_EQ(shownAt().y, upright.y);
        // The height has changed since the turn, so subtracting the present height would give 40 +
        // 100 = 140. The earlier position has to come back exactly.
        EXPECT_EQ(notice->y(), 40);
        EXPECT_EQ(notice->rotation(), 0);
        EXPECT_EQ(late->y(), 0);
    }
}

TEST_F(VirtualStageTest, TurnsOnlyWhereAHandCanTurnIt)
{
    int told = 0;
    auto ear = make<Container>();
    for (auto platform : {Platform::WEB.ref(), Platform::WINDOWS.ref(), Platform::ANDROID.ref()}) {
        hold(platform, Brand::Orvanta, 1600, 900);
        // The listener is added again for each platform, after hold() has set up the device, and
        // all of them add to one counter.
        StageHelper::mobileDeviceOrientationChanged()->add(ear, [&] { ++told; });
        StageHelper::setDeviceOrientation(StageOrientation::Landscape);
        StageHelper::setDeviceOrientation(StageOrientation::Portrait);
        EXPECT_EQ(StageHelper::deviceOrientation() == StageOrientation::Portrait, platform->isMobile());
    }
    // Only the Android pass counts, and only once: the stage is already in landscape there, so the
    // first call changes nothing and the second one is told.
    EXPECT_EQ(told, 1);
    // 1080 is neither side of the 1600 by 900 screen, so this size is not measured in pixels of
    // the device.
    EXPECT_EQ(StageHelper::getCurrentOrientationStageSize()->width, 1080);
}

// ---- Layers ----

struct StageLayerTest : OnDevice {
    void SetUp() override
    {
        OnDevice::SetUp();
        hold(Platform::ANDROID, Brand::Orvanta, 1920, 1080);
    }
    Ref<Container> add(Text name, Ref<StageLayer> layer)
    {
        auto child = make<Container>();
        child->setName(name);
        StageHelper::addChild(child, layer);
        return child;
    }
    // Each name is followed by a space, so expected texts end with one, and an empty layer gives
    // an empty text. The order is that of the children in the layer.
    static std::string namesIn(Ref<StageLayer> layer)
    {
        std::string names;
        for (auto child : StageHelper::getLayerChildren(layer))
            names += child->name().str() + " ";
        return names;
    }
};

TEST_F(StageLayerTest, KeepsItsPlaceWhateverTheOrderInWhichThingsCome)
{
    // The popup comes first although its layer lies above others, so the layers cannot simply
    // follow the order of adding.
    auto popup = add("popup", StageLayer::Popup);
    add("bar", StageLayer::TopBar);
    add("mask", StageLayer::AboveAll);
    add("lobby", StageLayer::Default);
    add("room", StageLayer::Default);
    EXPECT_EQ(namesIn(StageLayer::Default), "lobby room ");
    EXPECT_EQ(namesIn(StageLayer::TopBar), "bar ");
    EXPECT_EQ(namesIn(StageLayer::Popup), "popup ");
    EXPECT_EQ(namesIn(StageLayer::AboveAll), "mask ");
    EXPECT_EQ(namesIn(StageLayer::GlassPane), "");

    // Add children that are already in a lower layer, in a higher layer, and in the same layer.
    StageHelper::addChild(StageHelper::getLayerChildren(StageLayer::Default)->first(), StageLayer::TopBar);
    // A child that is added again leaves its old layer and goes to the end of the new one: the
    // popup follows "room", as "lobby" has just followed "bar".
    StageHelper::addChild(popup, StageLayer::Default);
    EXPECT_EQ(namesIn(StageLayer::Default), "room popup ");
    EXPECT_EQ(namesIn(StageLayer::TopBar), "bar lobby ");
    // Within one layer, adding again brings the child to the end, so "bar lobby" becomes "lobby
    // bar".
    StageHelper::addChild(StageHelper::getLayerChildren(StageLayer::TopBar)->first(), StageLayer::TopBar);
    EXPECT_EQ(namesIn(StageLayer::TopBar), "lobby bar ");

    StageLayer::removeAll();
    // These eleven children belong to the virtual stage itself and must survive removeAll(); a
    // restarted stage has the same number.
    EXPECT_EQ(StageHelper::virtualStage()->numChildren(), 11);
}

TEST_F(StageLayerTest, IsFoundByItsExactName)
{
    EXPECT_EQ(StageLayer::valueOf("Popup"), StageLayer::Popup);
    EXPECT_EQ(StageLayer::valueOf("popup"), nullptr);
    EXPECT_EQ(StageLayer::getLayerAbove(StageLayer::AboveAll), nullptr);
    int priority = 0;
    // The exchange hands back the previous priority while storing the present one, so each layer
    // has to be strictly above the one before it, and the first above 0.
    for (auto layer : StageLayer::getAllLayers())
        EXPECT_GT(layer->priority(), std::exchange(priority, layer->priority()));
}

TEST_F(StageLayerTest, IsEmptyAfterARestart)
{
    add("lobby", StageLayer::Default);
    int layouts = 0;
    StageHelper::resize()->add(stage, [&] { ++layouts; });
    auto before = stage;
    resize(1000, 900);
    StageHelper::destroy();
    EXPECT_EQ(before->numChildren(), 0);
    // After destroy() the old stage must no longer reach the layout listener, and neither must it
    // after init() on the same stage. The count therefore stays at the 1 from the resize before.
    before->dispatchEventWith("resize");
    StageHelper::init(before, make<Stage>());
    before->dispatchEventWith("resize");
    EXPECT_EQ(layouts, 1);
    EXPECT_EQ(namesIn(StageLayer::Default), "");
    EXPECT_EQ(StageHelper::virtualStage()->numChildren(), 11);
}

// ---- Services ----

struct StageHelperTest : StageLayerTest {};

TEST_F(StageHelperTest, CountsFramesInWholeMilliseconds)
{
    // At 60 frames per second a frame lasts 16.67 ms, and the fraction is dropped only after
    // multiplying: three frames are 50 ms, not 3 * 16 = 48.
    EXPECT_EQ(StageHelper::getMillisForFrames(1), 16);
    EXPECT_EQ(StageHelper::getMillisForFrames(2), 33);
    EXPECT_EQ(StageHelper::getMillisForFrames(3), 50);
    // Seconds are made from the whole milliseconds, hence 0.016 and not 0.01667.
    EXPECT_EQ(StageHelper::getSecondsForFrames(1), 0.016);
    EXPECT_EQ(StageHelper::getFramesForSeconds(0.5), 30);
    // 0.01 s is 0.6 of a frame, which is cut to 0.
    EXPECT_EQ(StageHelper::getFramesForSeconds(0.01), 0);

    StageHelper::applyFrameRateFactor(0.5);
    EXPECT_EQ(StageUtils::frameRate(), 30);
    EXPECT_EQ(StageHelper::getMillisForFrames(1), 33);
    // So small a factor would leave less than one frame per second; the rate stays at the 30 set
    // before.
    StageHelper::applyFrameRateFactor(0.01);
    EXPECT_EQ(StageHelper::lastFrameRate(), 30);
    StageHelper::resetFrameRateFactor();
    EXPECT_EQ(StageHelper::lastFrameRate(), 60);
}

TEST_F(StageHelperTest, TellsOfComingAndGoing)
{
    auto panel = make<Container>();
    std::string told;
    StageHelper::listenToStage(panel, {panel, [&] { told += "added "; }}, {panel, [&] { told += "removed "; }});
    // While the panel is off the stage this waits for the next arrival and then ends, so the
    // second arrival below adds only "added".
    StageHelper::onAddedToStage(panel, {panel, [&] { told += "once "; }});
    StageHelper::addChild(panel, StageLayer::Popup);
    panel->removeFromParent();
    StageHelper::addChild(panel, StageLayer::Popup);
    // The panel is already on the stage here, so the call comes immediately instead of waiting for
    // another arrival.
    StageHelper::onAddedToStage(panel, {panel, [&] { told += "at once "; }});
    panel->removeFromParent();
    EXPECT_EQ(told, "added once removed added at once removed ");
}

TEST_F(StageHelperTest, LaysOutTheRestThoughAScreenFails)
{
    uncaughtErrors()->add(stage, [](Error) {});
    std::string told;
    for (auto signal : {StageHelper::resize(), StageHelper::postResize()}) {
        signal->add(stage, [] { throw Error("no luck"); });
        // Added after the failing listener, so it runs only if the signal goes on past the error.
        // One resize sends both signals, hence the text appears twice.
        signal->add(stage, [&] { told += "laid out "; });
    }
    resize(1000, 900);
    EXPECT_EQ(told, "laid out laid out ");
    uncaughtErrors()->removeAll();
}

TEST_F(StageHelperTest, KeepsAClipAtItsDesignedSizeWhileItIsShown)
{
    hold(Platform::IOS, Brand::Orvanta, 2436, 1125, "iPhone10,3");
    PackageWriter writer;
    writer.add(clipOf({showFrame()}, "Popup"));
    auto clip = readWhole(writer)->createRaraClipInstance("Popup");
    auto small = make<Container>();
    // Neither the clip nor its parent is on the stage yet, so there is no scale to compute.
    EXPECT_EQ(StageHelper::computeScaleToOptimalScreenSize(clip), nullptr);
    small->setScaleX(0.5);
    small->setScaleY(0.5);
    small->addChild(clip);
    StageHelper::addChild(small, StageLayer::Popup);
    StageHelper::adjustScaleToOptimalScreenSize(clip);
    // The scale grows with the screen height: 1125 / 540 = 2.0833, so at a height of 540 it comes
    // to 1.
    EXPECT_NEAR(clip->scaleX(), 2.0833, 1e-4);
    resize(2436, 540);
    EXPECT_EQ(clip->scaleY(), 1);
    small->removeFromParent();
    resize(2436, 1125);
    // Off the stage the clip no longer follows the screen; otherwise the return to 1125 would have
    // set 2.0833 again.
    EXPECT_EQ(clip->scaleY(), 1);
}

TEST_F(StageHelperTest, KnowsWhereTheLastTouchWas)
{
    // The point is static and may hold a touch from earlier, so it is cleared first. Scripts then
    // see null rather than a point at 0, 0.
    StageHelper::mousePoint = {};
    auto button = make<Container>();
    StageHelper::addChild(button, StageLayer::Default);
    EXPECT_TRUE(StageHelper::record().getStatic("mousePoint").isNull());
    stage->reportTouch(Stage::MOUSE, TouchPhase::Began, {300, 200});
    // A reported touch takes effect when input is delivered, so the point is checked after this
    // call.
    stage->deliverInput();
    EXPECT_EQ(StageHelper::mousePoint, (Point{300, 200}));
}
