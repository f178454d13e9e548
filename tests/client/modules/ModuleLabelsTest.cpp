/*
 * Plays small clips written as text and checks what the commands in their frames do to the clip,
 * its parts, the sound and the stage. A typical test describes the clips, puts one on the stage,
 * sends it to a "#" label and lets time or frames pass before it reads the result. Labels that
 * begin with "@" are the commands, which have to be installed before the clips are described.
 * Waits and flights end by the clock, but a clip needs a further frame to move on, so the tests
 * advance the clock first and call pass afterwards.
 */
#include "tests/client/starpak/externalCommands/StageFixture.h"

#include "common/gui/scrollpane/ScrollPane.h"
#include "common/gui/scrollpane/ScrollPaneLayout.h"
#include "common/gui/tomahawk/CurrencyLauncher.h"
#include "common/sound/GameSoundMixer.h"
#include "modules/byOstrevo/ModuleCommands.h"
#include "modules/byOstrevo/ModulesByOstrevo.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/externalCommands/ComponentCommands.h"
#include "starpak/utils/ObjectPaths.h"

namespace {
struct ModuleLabels : StageLabelTest {
    void SetUp() override
    {
        StageLabelTest::SetUp();
        ModulesByOstrevo::init();
    }
    // Makes a new instance on each call, so two calls with one name put two clips on the stage.
    // The commands of the first frame have already worked when it returns, and tests read their
    // effects right away.
    Ref<RaraClip> shown(const char* name)
    {
        auto clip = pak->createRaraClipInstance(name);
        StageHelper::addChild(clip, StageLayer::Default);
        return clip;
    }
};
} // namespace

TEST_F(ModuleLabels, AreThereOnceInEachRun)
{
    for (int run = 0; run < 2; ++run) {
        // SetUp has already called this, so in the first run it is a repeated call. The single
        // command counted below shows that nothing is added twice.
        ModulesByOstrevo::init();
        describe(R"(
clip Late as=Late
    frame
    frame "@mute" "@Idle" "@move_to"
    frame ">" @stop
)");
        auto clip = pak->createRaraClipInstance("Late");
        // Frames count from 0, so this is the frame labelled ">", reached without putting the clip
        // on the stage.
        EXPECT_EQ(clip->currentFrame(), 2);
        EXPECT_EQ(clip->definition()->frames[1]->commands->size(), 1) << "the other two only look like commands";
        // A restart forgets the installed commands. SetUp doesn't run again within a test, so the
        // next run has to start from the state made here.
        restart();
        EXPECT_FALSE(ModulesByOstrevo::initialized());
        installCommands();
    }
}

TEST_F(ModuleLabels, MoveAClipToATargetAndBack)
{
    describe(R"(
clip Chest
    frame "@Id chest"
clip Coin
    frame @stop
    frame #Lift "@move_to chest" @stop
    frame #Back @move_to_restore @stop
    frame #Fly "@fly_to chest 0.5"
    frame #Landed @stop
    frame #Nowhere "@move_to nothing" "@fly_to nothing" @stop
clip Screen as=Screen
    frame
        place Chest name=chest x=300 y=200
        place Coin name=coin x=10 y=20
)");
    auto screen = shown("Screen");
    auto coin = screen->getRaraClip("coin");
    coin->gotoAndPlay("#Lift");
    EXPECT_EQ(coin->parent(), screen->getRaraClip("chest"));
    // The coin stood at 10 and its new parent stands at 300, so 10 - 300 = -290 keeps it in the
    // same place.
    EXPECT_EQ(coin->x(), -290) << "the coin must not jump on the screen";
    coin->gotoAndPlay("#Back");
    // Commands whose target doesn't exist leave the clip where it is, with its restored parent and
    // position.
    coin->gotoAndPlay("#Nowhere");
    EXPECT_EQ(coin->parent(), screen);
    EXPECT_EQ(coin->x(), 10);

    coin->gotoAndPlay("#Fly");
    pass(2);
    // Frame 3 is #Fly: the clip is held there during the flight. The 600 that follow outlast its
    // 0.5 seconds.
    EXPECT_EQ(stateOf(coin), "3 stands");
    clock->advance(600);
    pass(1);
    EXPECT_EQ(coin->currentLabel(), "#Landed");
    EXPECT_EQ(coin->y(), 200);
}

TEST_F(ModuleLabels, AClipCanBeFoundByItsIdWhileItIsOnTheStage)
{
    describe(R"(
clip Chest as=Chest
    frame "@Id chest"
)");
    auto first = shown("Chest");
    // The path is resolved anew on each call. The first clip is only where the search starts, and
    // it may be off the stage itself.
    auto found = [&] { return ObjectPaths::fetchObjectByPath(first, ":chest:")->fetchLastMember().as<RaraClip>(); };
    EXPECT_EQ(found(), first);
    auto second = shown("Chest");
    // The clip shown last wins while two share an id. Removing it brings the earlier one back.
    EXPECT_EQ(found(), second);
    second->removeFromParent();
    EXPECT_EQ(found(), first);
    first->removeFromParent();
    EXPECT_FALSE(found());
    StageHelper::addChild(first, StageLayer::Default);
    EXPECT_EQ(found(), first);
}

TEST_F(ModuleLabels, LetAClipSleepAndIdle)
{
    describe(R"(
clip Eye as=Eye
    frame "@register_idle #Blink 2" @stop
    frame #Blink
    frame @stop
    frame #Doze "@sleep_random 500 900"
    frame #Awake @stop
)");
    auto eye = shown("Eye");
    eye->gotoAndPlay("#Doze");
    // The sleep lasts from 500 to 900, so 499 is too short for any draw, and 499 + 402 = 901 is
    // past the longest.
    clock->advance(499);
    EXPECT_FALSE(eye->isPlaying());
    clock->advance(402);
    pass(1);
    EXPECT_EQ(eye->currentLabel(), "#Awake");

    // This makes 499 + 402 + 1150 = 2051 since the clip was shown, just over the 2 seconds of the
    // idle command. The sleep in between doesn't start the count again.
    clock->advance(1150);
    EXPECT_EQ(eye->currentLabel(), "#Blink");
    // The clip is put on a label other than #Blink, so that a late idle jump would be noticed.
    eye->gotoAndStop("#Awake");
    eye->removeFromParent();
    clock->advance(10'000);
    EXPECT_EQ(eye->currentLabel(), "#Awake") << "a clip that isn't on the stage doesn't change";
}

TEST_F(ModuleLabels, AClipPlaysOnIfItsScreenWasAwayWhenTheWaitEnded)
{
    describe(R"(
clip Chest
    frame "@Id chest"
clip Coin
    frame @stop
    frame #Doze "@sleep_random 500 500"
    frame #Awake @stop
    frame #Fly "@fly_to chest 0.5"
    frame #Landed @stop
clip Screen as=Screen
    frame
        place Chest x=300 y=200
        place Coin name=coin
)");
    auto screen = shown("Screen");
    auto coin = screen->getRaraClip("coin");
    for (auto [wait, end] : {std::pair{"#Doze", "#Awake"}, {"#Fly", "#Landed"}}) {
        coin->gotoAndPlay(wait);
        // The parent is removed, not the coin, and 600 is past the end of both waits. The coin
        // must keep its label until the screen is back, and then go on instead of staying stuck.
        screen->removeFromParent();
        clock->advance(600);
        EXPECT_EQ(coin->currentLabel(), wait);
        StageHelper::addChild(screen, StageLayer::Default);
        pass(2);
        EXPECT_EQ(coin->currentLabel(), end);
    }
}

TEST_F(ModuleLabels, ColourPartsAndSilenceTheGame)
{
    describe(R"(
clip Icon
    frame
clip Card as=Card
    frame "@glow icon red 50" @mute @stop
        place Icon name=icon
    frame #Dark "@brightness icon -40" @unmute @stop
    frame #Plain "@brightness icon 0" "@glow nothing" @stop
)");
    auto card = shown("Card");
    auto added = [&] {
        auto& matrix = card->getRaraClip("icon")->filter()->matrix();
        // The matrix has rows of five numbers, and the last one in a row is added to the colour.
        // These three belong to red, green and blue.
        return std::vector{matrix[4], matrix[9], matrix[14]};
    };
    EXPECT_EQ(added(), (std::vector{0.5f, 0.f, 0.f}));
    EXPECT_EQ(GameSoundMixer::instance()->currentState(), GameSoundsState::Pause.ref());
    card->gotoAndStop("#Dark");
    // Brightness replaces the glow instead of adding to it: red is -0.4, not 0.5 - 0.4 = 0.1.
    EXPECT_EQ(added(), std::vector(3, -0.4f));
    EXPECT_EQ(GameSoundMixer::instance()->currentState(), GameSoundsState::Play.ref());
    card->gotoAndStop("#Plain");
    // A brightness of 0 removes the filter altogether, and a glow for a part that doesn't exist
    // does nothing.
    EXPECT_FALSE(card->getRaraClip("icon")->filter());
}

TEST_F(ModuleLabels, GemsFlyToTheirTargetWhileItIsThere)
{
    describe(R"(
clip Gem as=com.orvanta.coinslauncher.Gems
    frame
clip Purse as=Purse
    frame "@CurrencyLauncherTarget Gems" @stop
    frame #Arrived @stop
)");
    RaraPakLibrary::registerLibrary(pak);
    auto purse = shown("Purse"), source = shown("com.orvanta.coinslauncher.Gems");
    GemsLauncherHelper::moveToMainView(source, 500);
    clock->advanceFrames(25);
    // The amount of 500 doesn't set the number of flying clips, which is 20 here.
    EXPECT_EQ(StageHelper::getLayerChildren(StageLayer::AbovePopup)->size(), 20);
    clock->advance(5000);
    EXPECT_EQ(purse->currentLabel(), "#Arrived");
    // A target counts only while it is on the stage, so its removal also ends its registration.
    purse->removeFromParent();
    EXPECT_FALSE(CurrencyLauncherTarget::find("Gems"));
}

TEST_F(ModuleLabels, AScrollPaneClosesTheGapsOfHiddenEntries)
{
    describe(R"(
picture dot letters.png
clip Row
    frame
        place dot scaleY=100
clip Rows
    frame
        place Row name=a
        place Row name=b y=110
        place Row name=c y=220
clip Pane as=Pane
    property name=layout_gap value=10
    frame @ScrollPane @Y_Axis
        place Row name=viewPort
        place Rows name=content
)");
    auto clip = shown("Pane");
    clip->fishRaraClip("a")->setVisible(false);
    // Hiding an entry moves nothing by itself here; the layout is run afterwards. Row b takes the
    // place of a at 0, and c follows at 100 + 10 = 110.
    make<ScrollPaneLayout>(clip)->layout();
    EXPECT_EQ(clip->fishRaraClip("b")->y(), 0);
    EXPECT_EQ(clip->fishRaraClip("c")->y(), 110);
    auto pane = clip->getClientProperty(ScrollPaneCommand::PANE).as<ScrollPane>();
    pane->changeContentPosition(-1000);
    // The two visible rows and their gap are 100 + 10 + 100 = 210 high and the view is 100, so
    // scrolling stops at 100 - 210 = -110.
    EXPECT_EQ(pane->contentPos(), -110);
}
