/*
 * Sends a small screen to frames whose labels hold display commands and checks the state they
 * leave: visibility, order, position, rotation, colours, contents and the offset of the whole
 * stage. In many tests showFrames builds the screen from the frames passed in, and a helper goes
 * to a label and reads the result back. Several cases repeat a command or leave the stage and
 * return, since the outcome has to hold then too.
 */
#include "tests/client/starpak/externalCommands/StageFixture.h"

#include "common/gui/DisplayObjectMover.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/ColorKeys.h"
#include "platform/display/TextField.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/externalCommands/ContentCommands.h"
#include "starpak/ui/Images.h"
#include "tests/platform/log/LineKeeper.h"

// Tests frame labels that change a clip or its parts. The clip contains "icon" and "panel", and the panel contains
// another "icon".
struct DisplayCommands : StageLabelTest {
    // The frames are appended to Screen, the last clip of the description, so they have to come
    // first in the text; whole clips may follow them, as Wheel and Hat do. #Idle is frame 0.
    Ref<RaraClip> showFrames(std::string frames)
    {
        describe(R"(
clip Icon as=Icon
    frame @stop
clip Panel
    frame @stop
        place Icon name=icon
clip Screen as=Screen
    frame #Idle @stop
        place Icon name=icon
        place Panel name=panel
)" + frames);
        return show("Screen");
    }
};

TEST_F(DisplayCommands, ClipsAndPartsAreShownAndHidden)
{
    auto screen = showFrames(R"(    frame #Hide @Hide
    frame #Show @Showcase
    frame #HideOnce @HideOnce
    frame #hide_once @hide_once
    frame #HidePart "@hide panel.icon" "@hide nobody" "@hide this.totalFrames"
    frame #ShowPart "@show panel.icon"
)");
    // The rows build on one another. After @Hide the clip stays hidden on #Idle, after @HideOnce
    // it shows itself again there, and a @Hide that follows @hide_once makes the hiding last.
    struct {
        const char* label;
        bool visible, plays;
    } rows[] = {{"#Hide", false, false}, {"#Idle", false, false}, {"#Show", true, true}, {"#HideOnce", false, false},
        {"#Idle", true, false}, {"#hide_once", false, false}, {"#Hide", false, false}, {"#Idle", false, false}};
    for (auto& [label, visible, plays] : rows) {
        screen->gotoAndPlay(label);
        EXPECT_EQ(screen->visible(), visible) << label;
        EXPECT_EQ(screen->isPlaying(), plays) << label;
    }
    auto part = screen->getRaraClip("panel")->getRaraClip("icon");
    // #HidePart also names a missing part and totalFrames, which is no part at all. Both are
    // passed over, and the icon directly in the screen is left alone.
    for (auto* label : {"#HidePart", "#ShowPart"}) {
        screen->gotoAndStop(label);
        EXPECT_EQ(part->visible(), label == Text("#ShowPart"));
        EXPECT_TRUE(screen->getRaraClip("icon")->visible());
    }
}

TEST_F(DisplayCommands, AClipMovesAmongItsNeighbours)
{
    auto screen = showFrames("    frame #Front @moveToFront\n    frame #Back @moveToBack\n    frame #Done @done\n");
    for (int i = 0; i < 2; ++i)
        stage->addChildAt(make<Container>(), 0);
    auto placeAt = [&](Text label) {
        screen->gotoAndStop(label);
        return stage->getChildIndex(screen);
    };
    EXPECT_EQ(placeAt("#Back"), 0);
    EXPECT_EQ(placeAt("#Front"), stage->numChildren() - 1);
    bool complete = false;
    // The listener has to be there before the jump, because the event is sent while the label
    // runs.
    screen->addEventListener("complete", {self, [&] { complete = true; }});
    screen->gotoAndPlay("#Done");
    EXPECT_TRUE(complete);
    EXPECT_EQ(screen->numChildren(), 0);
    EXPECT_EQ(stateOf(screen), "-1 stands");
    screen->removeFromParent();
    screen->gotoAndStop("#Back");
}

TEST_F(DisplayCommands, AClipStandsInTheMiddleOfTheScreen)
{
    showFrames("    frame #Center @moveToCenter\n");
    auto holder = make<Container>();
    holder->setX(100);
    holder->setScaleX(2);
    auto screen = pak->createRaraClipInstance("Screen");
    holder->addChild(screen);
    screen->gotoAndStop("#Center");
    EXPECT_EQ(screen->x(), 0) << "it is not on the stage yet";
    StageHelper::virtualStage()->addChild(holder);
    // The command has waited for the stage. It has to undo the holder's offset and scale: x = 50
    // in the holder lies at 100 + 2 * 50 = 200.
    EXPECT_EQ(GuiUtils::location(screen), (Point{200, 300}));
    pak->createRaraClipInstance("Screen")->gotoAndStop("#Center");
}

TEST_F(DisplayCommands, AClipIsLiftedAboveTheScreenAndPutBack)
{
    auto screen = showFrames(R"(    frame #Move @StageFront_Move
    frame #Restore @StageFront_Restore
    frame #Blank "@StageFront_Move "
    frame #Dispose @StageFront_Dispose
)");
    auto holder = make<Container>();
    holder->setX(50);
    holder->setScaleX(2);
    stage->addChildAt(holder, 0);
    holder->addChild(screen);
    holder->addChild(make<Container>());
    screen->setX(10);
    auto state = [&](Text label) {
        screen->gotoAndStop(label);
        std::string parent = screen->parent() == holder ? "holder " : screen->parent() ? "stage " : "nowhere ";
        return (parent + Text::of(screen->x()) + " x" + screen->scaleX()).str();
    };
    EXPECT_EQ(state("#Restore"), "holder 10 x1");
    EXPECT_EQ(state("#Blank"), "holder 10 x1");
    // On the stage the clip must look as before: x is 50 + 2 * 10 = 70 and the scale is 2. The
    // second round must not apply the holder's values again, and #Idle does not put the clip back.
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(state("#Move"), "stage 70 x2");
        EXPECT_EQ(state("#Idle"), "stage 70 x2");
    }
    EXPECT_EQ(state("#Restore"), "holder 10 x1");
    // The sibling added after the clip makes the index matter: the clip returns to its old place,
    // not to the top.
    EXPECT_EQ(holder->getChildIndex(screen), 0);
    EXPECT_EQ(state("#Dispose"), "nowhere 10 x1");
}

TEST_F(DisplayCommands, AClipTurnsUntilItLeaves)
{
    auto lines = make<LineKeeper>();
    LogSetup::replace(LogLevel::Error, {lines});
    showFrames(R"(    frame #Left "@rotate_left 4"
clip Wheel as=Wheel
    frame #Idle @stop
        place Icon name=icon
    frame #Left "@rotate_left 4 seconds"
    frame #Right "@rotate_right 0.4"
    frame #Wrong "@rotate_right fast"
)");
    auto turnOf = [&](const Ref<RaraClip>& wheel, Text label, double milliseconds) {
        wheel->gotoAndPlay(label);
        clock->advance(milliseconds);
        return std::round(GuiUtils::rad2deg(wheel->getChildAt(0)->rotation()));
    };
    auto wheel = show("Wheel");
    // A full turn takes 4 seconds, so one second gives a quarter, and the word after the number
    // doesn't matter. Another 4000 ms end at the same angle.
    EXPECT_EQ(turnOf(wheel, "#Left", 1000), -90);
    EXPECT_FALSE(wheel->isPlaying());
    EXPECT_EQ(turnOf(wheel, "#Left", 4000), -90);
    wheel->removeFromParent();
    EXPECT_EQ(turnOf(wheel, "#Idle", 1000), -90);
    stage->addChild(wheel);
    EXPECT_EQ(turnOf(wheel, "#Left", 1000), -90) << "a clip turns once in its life";
    EXPECT_EQ(turnOf(show("Wheel"), "#Right", 100), 90);
    EXPECT_EQ(turnOf(show("Wheel"), "#Wrong", 100), 0);
    EXPECT_EQ(lines->lines, "");
    for (int i = 0; i < 2; ++i) {
        // Screen has two children. The first one turns all the same, and the error is logged just
        // once, though the second round uses another instance.
        EXPECT_EQ(turnOf(show("Screen"), "#Left", 1000), -90);
        EXPECT_EQ(std::exchange(lines->lines, "").find("must hold only one child") != std::string::npos, i == 0);
    }
    LogSetup::replace(LogLevel::Off, {});
}

TEST_F(DisplayCommands, APartIsGreyWhileItIsOnTheStage)
{
    auto screen = showFrames(R"(    frame #Grey "@saturation icon -100" "@saturation nobody 50"
    frame #Normal "@saturation icon 0"
)");
    auto icon = screen->getRaraClip("icon");
    auto isGrey = [&] {
        // A row of the matrix holds five values, so 0 and 5 are the share of red in the red and in
        // the green result. In grey they are equal; with unchanged colours they are 1 and 0.
        auto& matrix = icon->filter()->matrix();
        return matrix[0] == matrix[5];
    };
    auto old = make<Filter>();
    icon->setFilter(old);
    for (auto* label : {"#Grey", "#Normal", "#Grey"}) {
        screen->gotoAndStop(label);
        EXPECT_NE(icon->filter(), old);
        EXPECT_EQ(isGrey(), label == Text("#Grey"));
        screen->removeFromParent();
        // Leaving the stage takes the filter off, and the one set before the command isn't brought
        // back. The return has to apply the command's colours again.
        EXPECT_FALSE(icon->filter());
        stage->addChild(screen);
        EXPECT_EQ(isGrey(), label == Text("#Grey")) << "the clip has its old colors after it returns to the stage";
    }
}

TEST_F(DisplayCommands, APartTakesAColour)
{
    auto screen =
        showFrames("    frame #Red \"@tint panel red\" \"@tint nobody red\"\n    frame #Hex \"@tint title #00ff00\"\n");
    auto panel = screen->getRaraClip("panel");
    auto image = make<Image>(), other = make<Image>();
    auto title = make<TextField>(100, 20);
    title->setName("title");
    panel->getRaraClip("icon")->addChild(image);
    panel->addChild(title);
    screen->addChild(other);
    // The colour goes down through panel to the image in its icon, but not to other, which lies
    // beside the panel.
    screen->gotoAndStop("#Red");
    EXPECT_EQ(image->color(), ColorKeys::red);
    EXPECT_EQ(title->color(), ColorKeys::red);
    EXPECT_EQ(other->color(), ColorKeys::white);
    // title lies in panel, not directly in the screen, so the name has to be found further down.
    screen->gotoAndStop("#Hex");
    EXPECT_EQ(title->color(), 0x00ff00);
}

// ---- The contents of a clip ----

TEST_F(DisplayCommands, TheContentOfAClipCanBeReplaced)
{
    auto screen = showFrames(R"(    frame #Piggy "@replace_content Piggy_Hat" "@show icon"
    frame #Any "@replace_content Any:Icon" "@replace_content Any:Piggy_Hat surplus"
    frame #Default "@replace_content Icon"
    frame #Nothing "@replace_content "
    frame #Once "@replace_content Any:Icon"
clip Hat as=Piggy_Hat
    frame @stop
)");
    RaraPakLibrary::init();
    RaraPakLibrary::registerLibrary(pak);
    auto contentAt = [&](Text label) {
        screen->gotoAndStop("#Idle");
        // A failed replacement must leave both parts in place. The message and the count are
        // joined so that one comparison shows it.
        try {
            screen->gotoAndStop(label);
        } catch (const Error& error) {
            return error.message().str() + " " + std::to_string(screen->numChildren());
        }
        return screen->getRaraClipAt(0)->definition()->linkageName().str() + " "
            + std::to_string(screen->numChildren());
    };
    EXPECT_EQ(contentAt("#Piggy"), "No RaraPak registered under pak id 'Piggy' 2");
    for (auto* id : {"Piggy", "Any", ReplaceContentCommand::DEFAULT})
        ReplaceContentCommand::registerPak(id, pak->name());
    // Without a colon the pak id is the part before the underscore, here Piggy. Any:Piggy_Hat asks
    // for the id Any, and a plain Icon uses the default.
    EXPECT_EQ(contentAt("#Piggy"), "Piggy_Hat 1");
    EXPECT_EQ(contentAt("#Any"), "Piggy_Hat 1");
    EXPECT_EQ(contentAt("#Default"), "Icon 1");
    EXPECT_EQ(contentAt("#Nothing"), "Icon 1");

    screen->putClientProperty("run_command_once", 1);
    // With run_command_once set, the second visit must not build a new clip, so the same object
    // has to be found.
    contentAt("#Once");
    auto content = screen->getChildAt(0);
    contentAt("#Once");
    EXPECT_EQ(screen->getChildAt(0), content);
    EXPECT_EQ(ReplaceContentCommand::unregisterPak("Piggy"), pak->name());
    EXPECT_EQ(ReplaceContentCommand::unregisterPak("Piggy"), nullptr);
    restart();
    EXPECT_EQ(ReplaceContentCommand::getPak("Any"), nullptr);
    RaraPakLibrary::clearLibrary();
}

TEST_F(DisplayCommands, AnImageBecomesAMask)
{
    auto screen = showFrames("    frame #Mask @replace_image_with_texture_mask\n");
    auto maskAt = [&](Text label) {
        screen->gotoAndStop("#Idle");
        screen->gotoAndStop(label);
        return as<TextureMask>(screen->getChildAt(0));
    };
    // The screen holds clips but no image of its own yet, so the command changes nothing.
    EXPECT_FALSE(maskAt("#Mask"));
    EXPECT_EQ(screen->numChildren(), 2);
    screen->removeChildren();
    auto image = make<Image>(Texture::fromBitmap(make<Bitmap>(4, 4)));
    image->setX(7);
    screen->addChild(image);
    for (int i = 0; i < 2; ++i) {
        auto mask = maskAt("#Mask");
        ASSERT_TRUE(mask);
        EXPECT_EQ(mask->texture(), image->texture());
        EXPECT_EQ(mask->x(), 7);
        EXPECT_EQ(screen->numChildren(), 1);
    }
}

// ---- The whole screen ----

TEST_F(DisplayCommands, TheScreenShakesLikeAnObjectInTheClip)
{
    describe(R"(
clip Guide
    frame @stop
clip Shake as=Shake
    frame @stage_shake
        place Guide name=shakeGuide x=100 y=50
    frame
        change shakeGuide x=110
    frame
        change shakeGuide x=95 y=52
    frame @stop
        remove shakeGuide
)");
    auto screen = StageHelper::virtualStage();
    auto where = [&] { return (Text::of(screen->x()) + " " + screen->y()).str(); };
    auto first = show("Shake");
    EXPECT_FALSE(first->getRaraClip("shakeGuide")->visible());
    pass(1);
    // The guide starts at 100, 50, and its distance from there is the offset of the stage: 110
    // gives 10, and 95, 52 gives -5, 2.
    EXPECT_EQ(where(), "10 0");
    auto second = show("Shake");
    pass(1);
    // Both clips run now, the first at -5, 2 and the second at 10, 0. The offsets aren't added;
    // the later clip decides.
    EXPECT_EQ(where(), "10 0");
    pass(1);
    EXPECT_EQ(where(), "-5 2") << "the second goes on after the first";
    pass(2);
    EXPECT_EQ(where(), "0 0");

    auto third = show("Shake");
    pass(1);
    screen->setX(40);
    pass(1);
    // The new place becomes the base: 40 - 5 = 35. When the clip leaves early, the stage goes back
    // to 40 and not to 0.
    EXPECT_EQ(where(), "35 2") << "somebody has moved the screen";
    third->removeFromParent();
    EXPECT_EQ(where(), "40 0");
}
