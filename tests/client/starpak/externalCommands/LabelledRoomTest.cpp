// Shows the sample package "labels" on a phone in landscape and portrait orientation.

#include "tests/client/common/gui/WidgetFixture.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "starpak/externalCommands/ContentCommands.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "tests/client/starpak/externalCommands/RoomFixture.h"
#include "ui/application/layout2/ContainerEdgeLayoutManager.h"

// A room that lays out the clips whose frame labels ask for it.
struct LaidOutRoom : RoomLayoutManager {
    // Hands the components of the room on to the layout, which places them when layoutContainer()
    // is called.
    void addLayoutComponent(Ref<ILayoutComponent> component) override { layout->addLayoutComponent(component); }
    // Must stay above the layout, because members are initialized in this order and the layout is
    // created with the container.
    Ref<Container> container = make<Container>();
    Ref<ContainerEdgeLayoutManager> layout = make<ContainerEdgeLayoutManager>(container);
};

// Shows the room of the sample package in either orientation. A test calls enter() first, which
// builds the stage anew and sets the room that the other methods use.
struct LabelledRoom : WidgetTest {
    void enter(bool upright)
    {
        // The test framework has already called SetUp() with the default size. The stage is taken
        // down, and then set up again with the new size and edition.
        TearDown();
        width = upright ? 600 : 1000;
        height = upright ? 1080 : 600;
        edition = upright ? Brand::Corvalle : Brand::Orvanta;
        SetUp();
        auto pak = samplePackage("labels");
        RaraPakLibrary::registerLibrary(pak);
        ReplaceContentCommand::registerPak("treasure", pak->name());
        auto sea = show("Sea");
        // The decimal point keeps the division from being rounded: a width of 600 gives 1.25, and
        // a height of 1080 gives 2.25.
        sea->setScaleX(width / 480.);
        sea->setScaleY(height / 480.);

        auto manager = make<LaidOutRoom>();
        // Both managers have to be in place before the room is shown, because its labels run then
        // and hand their clips to the layout. The layout runs last, when it has its components and
        // insets.
        RoomLayoutManager::instance = manager;
        SharedRoomManager::instance = make<OneRoom>();
        room = show("Room");
        room->addChild(manager->container);
        manager->layout->setInsets(make<Insets>(0, 0, height, width));
        manager->layout->layoutContainer();
    }
    // Also runs at the start of enter(), when there may be no room yet, so it only clears fields
    // that can already be null.
    void TearDown() override
    {
        RoomLayoutManager::instance = nullptr;
        SharedRoomManager::instance = nullptr;
        WidgetTest::TearDown();
    }
    static Ref<RaraClip> show(const char* name)
    {
        auto clip = RaraPakLibrary::createRaraClip(Text("com.orvanta.labels.") + name);
        StageHelper::addChild(clip, StageLayer::Default);
        return clip;
    }
    // Lets time pass, but only draws the last frames.
    void pass(double milliseconds)
    {
        // For 1000 milliseconds this stalls for 900 and then advances by 100. The time must be at
        // least 100, or the first step would be negative.
        clock->stall(milliseconds - 100);
        clock->advance(100);
    }
    Ref<RaraClip> part(const char* name) { return room->fishRaraClip(name); }
    Point placeOf(const char* name) { return part(name)->localToGlobal({}); }

    Ref<RaraClip> room;
};

TEST_F(LabelledRoom, ComesToLifeByItsLabels)
{
    for (bool upright : {false, true}) {
        std::string name = upright ? "-upright-" : "-";
        enter(upright);
        as<ITextField>(room->fishSmartTextField("balance"))->setText("7,500");
        picture(name + "0");
        pass(1000);
        picture(name + "1");
        // The test set only the number, and the words before it come from the template in the
        // label.
        EXPECT_EQ(textOf(room, "balance"), "Coins: 7,500");
        EXPECT_EQ(textOf(room, "jackpot"), "625,000");
        EXPECT_NEAR(GuiUtils::rad2deg(part("light")->getChildAt(0)->rotation()), 30, 0.1);

        // Nobody can spin while the win is shown.
        ResponsiveByCommand::disableResponsiveMain();
        EXPECT_FALSE(room->fishSmartButton("spin")->responsive());
        auto ribbon = part("ribbon");
        // Remembered because the win moves the ribbon to the middle of the screen, and it has to
        // return to this place at the end.
        Point before = placeOf("ribbon");
        part("reached")->putClientProperty("level", "gold");
        // Comes after the new level is set, so that the medals are chosen by "gold".
        SwitchByCommand::refresh(part("medals"));
        part("prize")->gotoAndStop("#Crown");
        ribbon->gotoAndPlay("#Win");
        clock->advanceFrames(4);
        picture(name + "2");
        pass(1500);
        picture(name + "3");
        EXPECT_EQ(textOf(room, "jackpot"), "1,250,000");
        // The middle is (500, 300) in landscape and (300, 540) in portrait orientation.
        EXPECT_EQ(ribbon->localToGlobal({}), (Point{width / 2., height / 2.}));

        auto shake = show("Shake");
        clock->advanceFrames(1);
        picture(name + "4");
        // The clip moves the whole stage and not itself: by 14 after one frame, and back to 0 four
        // frames later.
        EXPECT_EQ(StageHelper::virtualStage()->x(), 14);
        clock->advanceFrames(4);
        EXPECT_EQ(StageHelper::virtualStage()->x(), 0);

        ribbon->gotoAndStop("#Over");
        ResponsiveByCommand::enableResponsiveMain();
        picture(name + "5");
        EXPECT_EQ(placeOf("ribbon"), before);
        EXPECT_TRUE(room->fishSmartButton("spin")->responsive());
    }
}

TEST_F(LabelledRoom, HasListsThatMove)
{
    for (bool upright : {false, true}) {
        std::string name = upright ? "-upright-" : "-";
        enter(upright);
        // Takes the room away so that it doesn't cover the lists.
        room->removeFromParent();
        auto list = show("List"), pages = show("Pages");
        GuiUtils::setLocationXY(list, 50, 130);
        GuiUtils::setLocationXY(pages, upright ? 300 : 620, upright ? 700 : 280);
        clock->advanceFrames(2);
        picture(name + "0");
        // The clip keeps its scroll pane in a client property, which is the way to move the list
        // from code.
        list->getClientProperty("__ScrollPane__").as<ScrollPane>()->changeContentPosition(-140);
        pages->fishSmartButton("next_button")->clicked()->dispatch();
        // This picture is taken shortly after both lists were moved, and the next one a second
        // later, when they have had time to come to rest.
        clock->advanceFrames(8);
        picture(name + "1");
        pass(1000);
        picture(name + "2");
    }
}
