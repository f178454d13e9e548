/*
 * Shows small clips whose frame labels hold commands and checks what these do: attaching to
 * another parent, layout, switching by a value, groups of buttons, text templates, counting
 * numbers, scrolling and paging. A test describes its clips, shows one, and then goes to a frame
 * or changes a property to set a command off. Some tests first swap static managers, the log or
 * the library and put them back or clear them at the end.
 */
#include "tests/client/starpak/externalCommands/StageFixture.h"

#include "common/gui/SmartButton.h"
#include "common/gui/TickupHelper.h"
#include "common/gui/scrollpane/ScrollPane.h"
#include "common/gui/swipelist/SwipableList.h"
#include "common/utils/HostVarsManager.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/externalCommands/ResponsiveByCommand.h"
#include "starpak/externalCommands/ScreenCommands.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "starpak/ui/OrvixTextField.h"
#include "tests/client/starpak/externalCommands/RoomFixture.h"
#include "tests/platform/log/LineKeeper.h"
#include "ui/application/layout2/LayoutComponent.h"

struct ComponentCommands : StageLabelTest {};

// ---- Moving clips on the screen ----

TEST_F(ComponentCommands, AClipGoesIntoAnotherPartOfTheScreen)
{
    auto lines = make<LineKeeper>();
    LogSetup::replace(LogLevel::Error, {lines});
    struct {
        const char *path, *type;
        // The children of the bar after the command, and the x coordinate of the banner.
        const char* result;
    } rows[] = {{"stage.bar", "Add", "logo coins banner : 15"}, {"stage.bar", "AddAbove", "logo coins banner : 15"},
        {"bar", "AddBelow", "banner logo coins : 15"}, {"bar.logo", "Replace", "banner coins : 105"},
        {"bar.logo", "replace", "logo coins : 10"}, {"stage..logo", "Add", "logo coins : 10"},
        {"stage.nobody", "Add", "logo coins : 10"}};
    for (auto& row : rows) {
        SCOPED_TRACE(std::string(row.path) + " " + row.type);
        describe(std::string(R"(
clip Part
    frame @stop
clip Bar as=Bar
    frame @stop
        place Part name=logo x=100
        place Part name=coins
clip Banner as=Banner
    frame #Attach "@AttachToComponent )")
            + row.path + " " + row.type + R"(" [OffsetX=1] [OffsetX_Orvanta_ANDROID=5] @stop
)");
        auto bar = pak->createRaraClipInstance("Bar");
        // The paths in the labels find their parts by name, and the bar has to be on the stage
        // before the banner arrives and looks for it.
        bar->setName("bar");
        auto screen = StageHelper::virtualStage();
        screen->addChild(bar);
        auto banner = pak->createRaraClipInstance("Banner");
        banner->setName("banner");
        banner->setX(10);
        // The type depends on upper and lower case: replace in small letters installs nothing, so
        // it may not log an error either.
        bool attaches = row.type != Text("replace");
        EXPECT_EQ(AttachToComponentCommand::isInstalled(banner), attaches);
        screen->addChild(banner);
        // Add puts the banner at its own 10 plus the Android offset 5, which takes the place of
        // the plain OffsetX=1. Replace starts from the 100 of the logo it removes and gives 105.
        // Where nothing is attached, the 10 stays.
        EXPECT_EQ((Text(namesOf(bar)) + ": " + banner->x()).str(), row.result);
        // An error is due just where the command was installed and the banner still stayed on the
        // screen, as for stage.nobody. The exchange empties the keeper for the next row.
        EXPECT_EQ(!std::exchange(lines->lines, "").empty(), attaches && banner->parent() == screen);
        // The bar's return brings the banner onto the stage a second time; adding the offset again
        // would give 20. Replace is left out because its x is 105.
        if (banner->parent() == bar && row.type != Text("Replace")) {
            screen->removeChild(bar);
            screen->addChild(bar);
            EXPECT_EQ(banner->x(), 15) << "it does not drift";
        }
        screen->removeChild(bar);
        banner->removeFromParent();
    }
    LogSetup::replace(LogLevel::Off, {});
}

// Keeps the components it is given instead of laying them out, so that the test can look at them.
struct KeptLayout : RoomLayoutManager {
    void addLayoutComponent(Ref<ILayoutComponent> component) override { components->push(component); }
    Ref<List<Ref<ILayoutComponent>>> components = make<List<Ref<ILayoutComponent>>>();
};

TEST_F(ComponentCommands, ARoomLaysClipsOut)
{
    describe(R"(
rectangle area width=200 height=80
clip Bounds
    frame
        place area
clip Panel as=Panel
    property name=json_layoutConfiguration value={"anchorEdge":"TOP_LEFT","override":{"room_Fish":{"priority":7}}}
    frame #Layout @LayoutComponent @stop
        place Bounds name=bounds x=-100
    frame @stop
)");
    auto panel = show("Panel");
    auto layout = make<KeptLayout>();
    SharedRoomManager::instance = make<OneRoom>();
    RoomLayoutManager::instance = layout;
    // #Layout is entered twice with the managers set, yet just one component may be handed over.
    for (int i = 0; i < 2; ++i) {
        panel->gotoAndStopFrame(1);
        panel->gotoAndStop("#Layout");
    }
    // The statics are cleared before the ASSERT, which leaves the test when it fails.
    SharedRoomManager::instance = nullptr;
    RoomLayoutManager::instance = nullptr;
    ASSERT_EQ(layout->components->size(), 1);
    auto component = layout->components->first();
    EXPECT_EQ(component->view(), panel);
    // area is 200 by 80 and bounds is placed at x=-100. The bounds clip serves as a measure and is
    // hidden afterwards.
    EXPECT_EQ(component->viewBounds(), (Rectangle{-100, 0, 200, 80}));
    // The configuration names a priority just inside the override, so 7 shows that the room_Fish
    // entry was applied.
    EXPECT_EQ(component->layoutConfiguration()->priority(), 7);
    EXPECT_FALSE(panel->getRaraClip("bounds")->visible());
}

// ---- Values and groups ----

TEST_F(ComponentCommands, AClipShowsTheStateThatAValueNames)
{
    auto lines = make<LineKeeper>();
    LogSetup::replace(LogLevel::Debug, {lines});
    OrvixEnvironment::current = OrvixEnvironment::Dev;
    HostVarsManager::init(
        make<Record>(std::initializer_list<Record::Entry>{{"environment", "dev"}, {"platform", "ANDROID"}}));
    describe(R"(
clip Medal as=Medal
    frame "@switch_by level"
    frame 3
    frame gold
clip Hat as=Hat
    frame "@BuddyAccessory hat"
    frame red
    frame blue
clip Screen as=Screen
    property name=@Root value=yes
    property name=accessory_hat value=red
    frame @stop
        place Hat name=hat
        place Medal name=medal
)");
    auto medal = pak->createRaraClipInstance("Medal");
    // The number 3 has to match the frame labelled 3, as the text "3" does further down.
    medal->putClientProperty("level", 3);
    EXPECT_EQ(stateOf(medal), "0 plays") << "it is not on the stage yet";
    stage->addChild(medal);
    EXPECT_EQ(stateOf(medal), "1 stands");
    medal->putClientProperty("level", "gold");
    medal->removeFromParent();
    SwitchByCommand::refresh(medal);
    EXPECT_EQ(stateOf(medal), "2 stands");
    for (int i = 0; i < 2; ++i) {
        // No frame is called silver: the clip keeps the gold frame, index 2, and the message comes
        // the first time but not again for the same value.
        medal->putClientProperty("level", "silver");
        SwitchByCommand::refresh(medal);
        EXPECT_EQ(stateOf(medal), "2 stands");
        EXPECT_EQ(std::exchange(lines->lines, "").find("did not find 'silver'") != std::string::npos, i == 0);
    }

    auto screen = show("Screen");
    EXPECT_EQ(stateOf(screen->getRaraClip("hat")), "1 stands");
    // The hat reads accessory_hat from the screen, which is marked with @Root, while the medal has
    // its own level. One refresh of the screen reaches both.
    screen->putClientProperty("accessory_hat", "blue");
    screen->getRaraClip("medal")->putClientProperty("level", "3");
    SwitchByCommand::refresh(screen);
    EXPECT_EQ(stateOf(screen->getRaraClip("hat")), "2 stands");
    EXPECT_EQ(stateOf(screen->getRaraClip("medal")), "1 stands");
    LogSetup::replace(LogLevel::Off, {});
}

TEST_F(ComponentCommands, ButtonsAreSwitchedInGroups)
{
    describe(R"(
clip Inner
    frame #Up @stop
    frame #Over
    frame #Down
clip Button
    frame #Up @SmartButton @stop
        place Inner name=inner
    frame #Over
    frame #Down
clip Lobby as=Lobby
    frame @responsive_by @stop
        place Button name=button
clip Popup as=Popup
    property name=responsive_by_name value=popup
    frame "@responsive_by popup" @stop
        place Button name=button
clip Free as=Free
    frame $ignore_responsive_by @stop
)");
    auto lobby = show("Lobby"), popup = show("Popup");
    auto inner = lobby->fishSmartButton("inner");
    auto state = [&] {
        std::string state;
        for (auto& clip : {lobby, popup})
            state += clip->fishSmartButton("button")->responsive() ? "on " : "off ";
        return state + (inner->responsive() ? "on" : "off");
    };
    ResponsiveByCommand::disableResponsiveMain();
    EXPECT_EQ(state(), "off on on") << "a button in a button is not asked";
    // The popup names its group, the lobby names none and belongs to main. The first call turns
    // off the popup's group; setResponsiveFunction returns a function, and the second pair of
    // brackets calls it to turn main on.
    ResponsiveByCommand::callResponsiveFrom(popup, false);
    ResponsiveByCommand::setResponsiveFunction("main", true)();
    EXPECT_EQ(state(), "on off on");
    ResponsiveByCommand::callResponsiveFrom(show("Free"), false);
    ResponsiveByCommand::callResponsiveFrom(nullptr, false);
    EXPECT_EQ(state(), "on off on");
    // The group is switched while the lobby is away, and its return does not catch up on that, so
    // its button stays on.
    lobby->removeFromParent();
    ResponsiveByCommand::disableResponsiveMain();
    stage->addChild(lobby);
    EXPECT_EQ(state(), "on off on") << "objects that aren't on the stage are not notified";
}

// ---- Texts ----

TEST_F(ComponentCommands, TextsGetTheirTemplatesFromLabels)
{
    GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);
    describe(R"(
font title name=Title
text balance text=0 font=title
clip Panel
    frame @stop
        place balance name=prize
clip Screen as=Screen
    frame #Idle @stop
        place balance name=balance
        place Panel name=panel
    frame #Balance "@Template > balance > \"You have {!}  \"coins\"\""
    frame #Prize "@InitialText > panel.prize > {!} > 5"
    frame #Wrong "@Template > balance" "@Template > nobody > 5"
)");
    auto screen = show("Screen");
    auto textOf = [&](Ref<RaraClip> clip, Text name) { return as<ITextField>(clip->getChildByName(name))->text(); };
    auto balance = as<ITextField>(screen->getChildByName("balance"));
    balance->setText("7");
    screen->gotoAndStop("#Balance");
    // The outer quotes in the label only enclose the template; the inner ones and both spaces
    // belong to the text.
    balance->setText("8");
    EXPECT_EQ(textOf(screen, "balance"), "You have 8  \"coins\"");
    // What follows the second separator is the template, so the last > is part of it and 9 gives 9
    // > 5.
    screen->gotoAndStop("#Prize");
    as<ITextField>(screen->getRaraClip("panel")->getChildByName("prize"))->setText("9");
    EXPECT_EQ(textOf(screen->getRaraClip("panel"), "prize"), "9 > 5");
    // A label without a template and one for a missing part must pass without an exception;
    // nothing else is checked here.
    screen->gotoAndStop("#Wrong");
}

TEST_F(ComponentCommands, NumbersCountUpAgain)
{
    describe(R"(
letters digits letters.png characters=0123456789,.
clip Panel
    frame @stop
        place digits name=prize
clip Screen as=Screen
    frame #Idle @stop
        place Panel name=panel
    frame #Count "@tickup panel.prize 2.5" "@tickup nobody" "@tickup panel" @stop
    frame #Fast "@tickup panel.prize" @stop
)");
    auto screen = show("Screen");
    auto field = as<OrvixTextField>(screen->getRaraClip("panel")->getChildByName("prize"));
    field->setText("10,000");
    auto after = [&](Text label, double milliseconds) {
        screen->gotoAndStop(label);
        clock->advance(milliseconds);
        return field->text();
    };
    EXPECT_EQ(after("#Count", 1000), "5,000");
    // The digits read 5,000 when this count starts, but the target is still 10,000. Half of that
    // is 5,000, where a target taken from the digits would give 2,500.
    EXPECT_EQ(after("#Fast", 500), "5,000") << "to the same end, not to the digits on the way";
    EXPECT_EQ(after("#Idle", 500), "10,000");
    field->setText("400");
    EXPECT_EQ(after("#Fast", 500), "200");
    // A target set through the helper wins over the text: the count ends at 50, not at 400 or at
    // the 200 just shown.
    field->tickupHelper.as<TickupHelper>()->setTickupCommandTargetValue(50);
    EXPECT_EQ(after("#Count", 2000), "50");
    EXPECT_EQ(after("#Idle", 0), "50");
}

// ---- Lists ----

static constexpr const char* kListParts = R"(
clip Empty as=com.orvanta.TheEmptyClip
    frame
rectangle area width=200 height=100
clip Area
    frame @stop
        place area
clip Button
    frame #Up @stop
    frame #Over
    frame #Down
    frame #Disabled
)";

TEST_F(ComponentCommands, AContentIsScrolledByFingerOrBar)
{
    describe(std::string(kListParts) + R"(
clip Bar
    frame @stop
        place Area name=blockStartPosition
        place Area name=blockEndPosition y=80
        place Button name=blockTracker
clip Prizes as=Prizes
    frame #Idle
        place Area name=viewPort x=30 scale=0.5
        place Area name=content
        place Bar name=scrollBar
    frame @ScrollPane @Y_Axis
    frame @stop
clip Wrong as=Wrong
    frame #Idle @stop
    frame #Scroll @ScrollPane
)");
    for (auto platform : {Platform::ANDROID.ref(), Platform::WINDOWS.ref()}) {
        Platform::current = platform;
        auto prizes = show("Prizes");
        prizes->gotoAndPlayFrame(1);
        auto pane = prizes->getClientProperty("__ScrollPane__").as<ScrollPane>();
        ASSERT_TRUE(pane);
        EXPECT_EQ(stateOf(prizes), "1 stands");
        // The placeholder is half of 200 by 100, and the 30 by which it is moved does not count.
        // It is taken out of the clip once it has been measured.
        EXPECT_EQ(pane->viewPort(), (Rectangle{0, 0, 100, 50}));
        EXPECT_FALSE(prizes->getChildByName("viewPort"));
        EXPECT_TRUE(pane->isVertical());
        EXPECT_EQ(pane->content(), prizes->getRaraClip("content"));
        bool hasMouse = platform->isWindows();
        // With a mouse the bar is shown and moving the content with the mouse is turned off; on
        // Android it is the other way round.
        EXPECT_EQ(prizes->getRaraClip("scrollBar")->visible(), hasMouse);
        EXPECT_EQ(pane->disableMouseMovement(), hasMouse);
        // Coming back to the frame must find the pane kept in the client property, not build
        // another one.
        prizes->gotoAndStopFrame(2);
        prizes->gotoAndStopFrame(1);
        EXPECT_EQ(prizes->getClientProperty("__ScrollPane__").as<ScrollPane>(), pane);
    }
    auto wrong = show("Wrong");
    // Wrong has neither a viewPort nor a content. The error comes out of gotoAndStop, but the clip
    // has already reached frame 1.
    EXPECT_THROW(wrong->gotoAndStop("#Scroll"), Error);
    EXPECT_EQ(stateOf(wrong), "1 stands");
}

TEST_F(ComponentCommands, PagesAreTurned)
{
    describe(std::string(kListParts) + R"(
clip Offers as=Offers
    frame @PagedScrollPane @X_Axis [space_between_panels=10] @stop
        place Area name=viewPort
        place Area name=panel_0
        place Area name=panel_1
        place Area name=panel_2
        place Area name=panel_4
        place Button name=next_button
        place Button name=previous_button
clip Plain as=Plain
    frame @PagedScrollPane @X_Axis @stop
        place Area name=viewPort
        place Area name=panel_0
        place Area name=picture
)");
    RaraPakLibrary::init();
    RaraPakLibrary::registerLibrary(pak);
    auto offers = show("Offers");
    Ref<SwipableList> list;
    for (auto& child : offers->children())
        if (auto found = as<SwipableList>(child))
            list = found;
    ASSERT_TRUE(list);
    // Panels are counted from 0 up to the first gap, so panel_4 is left out because there is no
    // panel_3.
    EXPECT_EQ(list->panelCount(), 3);
    EXPECT_EQ(list->viewport(), (Rectangle{-100, -50, 200, 100}));
    EXPECT_EQ(offers->getChildIndex(list) + 1, offers->getChildIndex(offers->getRaraClip("next_button")));
    std::string pages;
    for (auto* name : {"previous", "next", "next", "next", "previous"}) {
        offers->fishSmartButton(Text(name) + "_button")->clicked()->dispatch();
        clock->advance(1000);
        pages += std::to_string(list->listPosition());
    }
    // The list stops at either end: previous at 0 stays at 0, and the third next stays at 2. The
    // 1000 ms after each click let the move finish.
    EXPECT_EQ(pages, "01221");
    auto plain = show("Plain");
    EXPECT_TRUE(is<SwipableList>(plain->getChildAt(plain->numChildren() - 1)));
    RaraPakLibrary::clearLibrary();
}
