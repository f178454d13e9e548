// Tests how a room shares the screen between its game and its panels.

#include "tests/client/OneRoom.h"
#include "tests/client/common/gui/OnDevice.h"
#include "tests/client/starpak/ui/ClipFixture.h"

#include "Brand.h"
#include "Platform.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "runtime/Context.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/layout2/LayoutComponent.h"
#include "ui/rooms/RoomSignalsBase.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/topbar/TopBarViewBase.h"
#include "v00/ui/application/MainStageLayoutComponent.h"
#include "v00/ui/application/MobileSlotRoomLayoutTestHelper.h"
#include "v00/ui/application/RoomLayoutManager.h"

// Puts a game with known bounds on a screen of known size and compares the layout with numbers
// worked out by hand. After begin, a test adds its components and calls show, whose signal starts
// the first layout; resize and doLayout cause further ones. BarOf100 fixes the bottom of the top
// bar at 100, so a screen of 1920 by 1080 leaves 980 pixels of height. The game gets the smaller
// of the two scales that fit its bounds into the free width and height, except on a desktop.
class BarOf100 : public TopBarViewBase {
    CLASS()
public:
    double getGlobalBottomY() override { return 100; }
};

struct RoomLayout : OnDevice {
    Ref<OneRoom> room = make<OneRoom>();
    Ref<RoomSignalsBase> signals = make<RoomSignalsBase>();
    Ref<RoomLayoutManager> layout = make<RoomLayoutManager>();
    Ref<RaraClip> game;
    Ref<Container> dockArea = make<Container>();

    // Starts a room whose game needs an area from (-400, -200) to (400, 200). Its reels are half as wide and high.
    void begin(Ref<Platform> platform)
    {
        hold(platform, Brand::Orvanta, 1920, 1080);
        SharedRoomManager::instance = room;
        signals->init();
        // The layout manager needs its top bar and main stage component before init, and the test
        // supplies both by hand.
        layout->topBarView = make<BarOf100>();
        layout->setReflectedProperty("_mainStageLayoutComponent", make<MainStageLayoutComponent>());

        PackageWriter writer;
        writer.add(clipOf(emptyFrames(1), "Game"));
        game = readWhole(writer, "game.starpak")->createRaraClipInstance("Game");
        area(game, "_slotBounds", {-400, -200, 800, 400});
        dockArea->setName("_slotReelViewDockArea");
        game->addChild(dockArea);
        // The reels end up from (-200, -100) to (200, 100), centred on the origin of the game.
        GuiUtils::setLocationXY(area(dockArea, "bounds", {0, 0, 400, 200}), -200, -100);
        room->container->addChild(game);
        StageHelper::addChild(room->container, StageLayer::Default);
        layout->init(game, signals);
    }
    // The layout finds such areas by their names, so a name has to match exactly. The canvas is
    // returned so that callers can move it.
    static Ref<Canvas> area(Ref<Container> parent, Text name, Rectangle place)
    {
        auto canvas = GuiUtils::createTouchArea(place);
        canvas->setName(name);
        parent->addChild(canvas);
        return canvas;
    }
    // Expects JSON members without a comma at the end. The disabled entry in front must be skipped
    // by the parser, or first would not be the panel. Adding the component twice must reserve its
    // space once: controls of 180 pixels leave 980 - 180 = 800 for the game, not 620.
    Ref<DisplayObject> add(const std::string& keys)
    {
        auto component = MobileSlotRoomLayoutTestHelper::parseTestComponents(
            R"([{"enabled": false}, {"name": "panel", "color": "red", "scaleOrientation": "ScaleWidth", )" + keys
            + "}]")
                             ->first();
        layout->addLayoutComponent(component);
        layout->addLayoutComponent(component);
        return component->view();
    }
    // Adds controls that are 180 pixels high on this screen.
    Ref<DisplayObject> addControls()
    {
        // The width of 960 is stretched to the 1920 of the screen, which doubles the height of 90.
        // On a screen 960 wide the controls stay 90 high.
        return add(R"("width": 960, "height": 90, "registrationPoint": "BOTTOM_CENTER", "anchorEdge": "BOTTOM_CENTER",
            "priority": 60, "layoutLocation": "ContainerEdge", "containerScaleFactor": 1, "affectsHeight": true)");
    }
    void show() { signals->slotRoomAddedToStage()->dispatch(); }
};

TEST_F(RoomLayout, OnAPhoneTheGameFillsWhatTheBarsAndPanelsLeave)
{
    begin(Platform::ANDROID);
    auto controls = addControls();
    // These bounds are for the desktop. If a phone used them, the game would be scaled far beyond
    // 2, as they are only 20 pixels wide and high.
    auto unused = area(game, "_slotBounds_web", {-10, -10, 20, 20});
    show();
    EXPECT_EQ(room->container->y(), 100);
    EXPECT_EQ(controls->y(), 980);
    // The free area is 1920 by 800 and the bounds are 800 by 400, so the scale is the smaller of
    // 2.4 and 2.
    EXPECT_EQ(game->scaleX(), 2);
    EXPECT_EQ(GuiUtils::location(game), (Point{960, 400}));
    EXPECT_FALSE(unused->visible());
}

TEST_F(RoomLayout, OnADesktopTheGameKeepsItsSizeAndTheControlsStandRightBelowIt)
{
    begin(Platform::WINDOWS);
    game->putClientProperty("slotMainStageWebScale", 0.9);
    area(game, "_slotBounds_web", {-500, -250, 1000, 500});
    auto controls = addControls();
    show();
    // The second pass follows another layout and must find the same places, so nothing may add up
    // from one layout to the next. The controls are placed by their bottom edge, hence their top
    // is 180 higher; the game reaches 0.9 * 250 = 225 below its origin.
    for (int pass = 0; pass < 2; ++pass, layout->doLayout()) {
        EXPECT_EQ(game->scaleX(), 0.9);
        EXPECT_NEAR(controls->y() - 180, game->y() + 0.9 * 250, 0.01);
    }
}

TEST_F(RoomLayout, ComponentsNextToTheReelsAreScaledWithTheGame)
{
    begin(Platform::ANDROID);
    add(R"("width": 400, "height": 190, "registrationPoint": "BOTTOM_CENTER", "anchorEdge": "TOP_CENTER",
        "priority": 1, "layoutLocation": "CenterComponentEdge", "containerScaleFactor": 1, "affectsHeight": true)");
    show();
    // The component stands on the top edge of the reels at -100 and reaches up to -290. Together
    // with the slot bounds, which end at 200, that makes a height of 490. The scale is then 980 /
    // 490 = 2, and the origin of the game lies 290 * 2 = 580 below the bar.
    EXPECT_EQ(layout->mainStageLayoutComponent()->viewBounds(), (Rectangle{-400, -290, 800, 490}));
    EXPECT_EQ(game->scaleX(), 2);
    EXPECT_EQ(game->y(), 580);
}

TEST_F(RoomLayout, OnAnUprightScreenPanelsAreInARowAboveTheGame)
{
    begin(Platform::ANDROID);
    auto addPanel = [this](const std::string& edge) {
        return add(R"("width": 100, "height": 200, "registrationPoint": "TOP_LEFT", "priority": 70,
            "containerScaleFactor": 0.1, "layoutLocation": "ContainerEdge", "affectsWidth": true, "anchorEdge": ")"
            + edge + "\"");
    };
    auto left = addPanel("MIDDLE_LEFT");
    auto docking = make<ComponentLayoutConfiguration>();
    docking->setLayoutLocation(LayoutLocation::ContainerEdge);
    docking->setAnchorEdge(AnchorEdge::MIDDLE_LEFT);
    docking->setAffectsWidth(true);
    // This empty component is docked at the same edge between the two panels. It must take no
    // place in the row, whose panels still meet at 540, the middle of the screen.
    layout->addLayoutComponent(make<LayoutComponent>(make<Container>(), Rectangle(), docking));
    auto right = addPanel("MIDDLE_RIGHT");
    resize(1080, 1920);
    show();
    EXPECT_GT(left->scaleX(), 1);
    EXPECT_EQ(left->x() + 100 * left->scaleX(), 540);
    EXPECT_EQ(right->x(), 540);
    EXPECT_LE(left->y() + 200 * left->scaleY(), game->y() - 200 * game->scaleY());
}

TEST_F(RoomLayout, OnAnUprightScreenButtonsInTheCornersTakeNoSpaceFromANarrowGame)
{
    begin(Platform::ANDROID);
    area(game, "_slotBounds_mobile", {-200, -400, 400, 800});
    auto controls = addControls();
    resize(960, 1390);
    show();
    // The bar and the controls leave 1390 - 100 - 90 = 1200 pixels for a height of 800. The mobile
    // bounds are the ones in use, as the width of 800 in the general ones would allow just 960 /
    // 800 = 1.2.
    EXPECT_EQ(game->scaleX(), 1.5);
    // The corner covers x from 0 to 150 and rises 100 above the controls. The game is 600 wide and
    // starts at 180, so they do not meet. If the corner took height, the scale would drop to 1100
    // / 800 = 1.375.
    GuiUtils::setLocationXY(area(as<Container>(controls), "_leftCornerBounds", {0, 0, 150, 100}), -480, -190);
    layout->doLayout();
    EXPECT_EQ(game->scaleX(), 1.5);
    EXPECT_EQ(game->x(), 480);
}

TEST_F(RoomLayout, ALateGameIsLaidOutWithTheNextResize)
{
    begin(Platform::ANDROID);
    int layouts = 0;
    signals->roomLayoutEnded()->add(room, [&] { ++layouts; });
    game->removeFromParent();
    show();
    EXPECT_TRUE(layout->isInitialized());
    EXPECT_EQ(game->scaleX(), 1);
    room->container->addChild(game);
    // The size is the same as before, yet this resize has to lay out the game that was absent at
    // the start. There are no controls here, so the width decides: 1920 / 800 = 2.4.
    resize(1920, 1080);
    EXPECT_EQ(game->scaleX(), 2.4);
    layout->destroy();
    resize(1600, 900);
    // One layout came from show, even without the game, and one from the first resize. The resize
    // after destroy adds none.
    EXPECT_EQ(layouts, 2);
}

TEST_F(RoomLayout, ArtWithoutItsBoundsIsAnError)
{
    begin(Platform::ANDROID);
    // Each part gets its name back before the next is renamed, so every error comes from one
    // missing part alone.
    for (Ref<DisplayObject> part :
        {dockArea->getChildAt(0), Ref<DisplayObject>(dockArea), game->getChildByName("_slotBounds")}) {
        Text name = part->name();
        part->setName("misspelt");
        EXPECT_THROW(layout->doLayout(), Error) << name.view();
        part->setName(name);
    }
}

#include "tests/client/ui/rooms/RoomLayoutTest.classes.h"
