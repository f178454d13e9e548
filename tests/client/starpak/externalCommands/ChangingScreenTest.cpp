/*
 * Builds one pak description whose Screen holds small clips, texts, masks and shapes, then sends
 * the screen or its parts from frame to frame and checks what survives. SetUp makes English the
 * language before it shows the screen, so the texts start in English at #Prize. The tests change
 * properties, texts, the language or the parent and compare the state afterwards. Language and
 * stage helpers are static, so they are reset at the end.
 */
#include "tests/client/starpak/externalCommands/StageFixture.h"

#include "common/gui/StageUtils.h"
#include "starpak/definition/text/GpuFonts.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/externalCommands/SwitchByCommand.h"
#include "starpak/ui/DynamicTextField.h"
#include "starpak/ui/InputTextField.h"

// Tests a screen whose parts change in many ways while it is shown: they appear and disappear, are moved to the front,
// or are sent to other frames.
struct ChangingScreen : StageLabelTest {
    void SetUp() override
    {
        StageLabelTest::SetUp();
        GpuFonts::putFont("Title Bold", make<List<Text>>(std::vector<Text>{"Title"}), 0);
        speak("English");
        describe(R"(
font title name=Title
strings words
    coins English="COINS: {!}" German="TALER: {!}"
    level English="LEVEL {x}" German="STUFE {x}"
rectangle shape width=40 height=40
text amount text=0 font=title
text entry text="" font=title input=true box=0,0,100,40
letters digits letters.png characters=0123456789,.
clip Chest
    frame "@switch_by parent.kind"
    frame #Closed @stop
    frame #Open @stop
clip Lamp
    frame #Idle @stop
    frame #Sleep
        Sleep milliseconds=500
    frame "#Wait" "@wait_for_signal lit"
    frame #On @stop
    frame #Off @stop
clip Dance
    frame #Idle @stop
    frame #Left
    frame #Left_End @stop
    frame #Right
    frame #Right_End @stop
    frame #Rest @stop
    frame #Dance
        PlaySequence labels=#Left,#Right loops=true
clip Badge
    property name=side value=#Left
    frame #Idle @stop
    frame #Lifted @stop @StageFront_Move
    frame #Gone @stop @StageFront_Dispose
clip Flag
    frame "@switch_by parent.badge.side"
    frame #Left @stop
clip Greeting localized=true
    frame #English
    frame #German
clip Screen as=Screen
    property name=kind value=#Closed
    frame #Prize @stop "@Template > prize > {!} COINS"
        place Flag name=flag
        place Chest name=chest
        place Lamp name=lamp
        place Dance name=dance
        place Badge name=badge
        place amount name=coins key=coins
        place digits name=digits key=coins
        place amount name=level key=level
        place entry name=entry
        place shape name=mask masks=12 depth=10
        place shape name=picture depth=11
        place shape name=other depth=12
        place amount name=prize depth=20 alpha=0.5
        place Greeting name=greeting depth=21
    frame #HalfMasked @stop
        change mask masks=11
    frame #Plain @stop
        remove mask
        place shape name=sign depth=20
)");
        screen = show("Screen");
        StageHelper::virtualStage()->addChildAt(screen, 0);
    }
    void TearDown() override
    {
        RaraPakLanguage::CURRENT_LANGUAGE = RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = nullptr;
        StageLabelTest::TearDown();
    }

    // The frame label is the language with a # before it, so German selects #German in Greeting.
    // Nothing is notified here: a test calls localizationChanged itself or puts the screen on the
    // stage again.
    static void speak(const char* language)
    {
        RaraPakLanguage::CURRENT_LANGUAGE = language;
        RaraPakLanguage::CURRENT_LANGUAGE_FRAME_LABEL = Text("#") + language;
    }
    Ref<RaraClip> part(Text name) const { return screen->getRaraClip(name); }
    Text textOf(Text name) const { return as<ITextField>(screen->getChildByName(name))->text(); }
    void write(Text name, Text text) const { as<ITextField>(screen->getChildByName(name))->setText(text); }

    Ref<RaraClip> screen;
};

TEST_F(ChangingScreen, AnOpenedChestStaysOpenWhenThePhoneIsTurned)
{
    EXPECT_EQ(part("chest")->currentLabel(), "#Closed");
    part("chest")->gotoAndStop("#Open");
    // kind is still #Closed, so this refresh must leave the chest open; it takes a changed value
    // to move it.
    SwitchByCommand::refresh(screen);
    EXPECT_EQ(part("chest")->currentLabel(), "#Open");
    screen->putClientProperty("kind", "#Open");
    SwitchByCommand::refresh(screen);
    screen->putClientProperty("kind", "#Closed");
    SwitchByCommand::refresh(screen);
    EXPECT_EQ(part("chest")->currentLabel(), "#Closed") << "the value has changed";

    // Flag reads its value through parent.badge.side and is placed before the chest. Without the
    // badge its path leads nowhere, and the refresh still has to get to the chest.
    part("badge")->removeFromParent();
    screen->putClientProperty("kind", "#Open");
    SwitchByCommand::refresh(screen);
    EXPECT_EQ(part("chest")->currentLabel(), "#Open") << "though the flag can't find the badge";
}

// masks=12 covers picture at depth 11 and other at depth 12; with masks=11 only picture stays
// masked. When #Plain removes the mask, just the link made by the timeline may be cleared.
TEST_F(ChangingScreen, PicturesReappearWhenTheirMaskIsRemoved)
{
    auto picture = screen->getChildByName("picture"), other = screen->getChildByName("other");
    auto own = screen->getChildByName("badge");
    EXPECT_EQ(picture->mask(), screen->getChildByName("mask"));
    screen->gotoAndStop("#HalfMasked");
    EXPECT_TRUE(picture->mask());
    EXPECT_FALSE(other->mask());
    other->setMask(own);
    screen->gotoAndStop("#Plain");
    EXPECT_FALSE(picture->mask());
    EXPECT_EQ(other->mask(), own) << "the game has set this one";
}

TEST_F(ChangingScreen, AnObjectThatReplacesAnotherOneHasItsOwnNameAndOpacity)
{
    // prize and sign share depth 20. sign has no alpha in the description, so it must show 1 and
    // not the 0.5 of the prize it replaces.
    screen->gotoAndStop("#Plain");
    EXPECT_FALSE(screen->getChildByName("prize"));
    ASSERT_TRUE(screen->getChildByName("sign"));
    EXPECT_EQ(screen->getChildByName("sign")->alpha(), 1);
}

TEST_F(ChangingScreen, ATextThatComesBackHasItsTemplate)
{
    for (const char* coins : {"5", "6"}) {
        write("prize", coins);
        EXPECT_EQ(textOf("prize"), Text(coins) + " COINS");
        // On #Plain the sign takes the depth of prize, and going back places prize again. The
        // second round, which must read 6 COINS, checks that the template is there once more.
        screen->gotoAndStop("#Plain");
        screen->gotoAndStop("#Prize");
    }
}

TEST_F(ChangingScreen, TextsKeepTheirNumbersInAnotherLanguage)
{
    write("coins", "5");
    write("digits", "5");
    // level is written as a whole sentence, so its number has to be found by the English pattern:
    // LEVEL {x} against LEVEL 5 gives 5, which the German pattern turns into STUFE 5.
    write("level", "LEVEL 5");
    speak("German");
    for (Text name : {"coins", "digits", "level"})
        as<ILocalizedDisplayObject>(screen->getChildByName(name))->localizationChanged();
    EXPECT_EQ(textOf("coins"), "TALER: 5");
    EXPECT_EQ(textOf("digits"), "TALER: 5");
    EXPECT_EQ(textOf("level"), "STUFE 5");
    write("coins", "6");
    EXPECT_EQ(textOf("coins"), "TALER: 6");
}

TEST_F(ChangingScreen, WhatAppearsAfterTheLanguageHasChangedIsTranslated)
{
    auto stage = screen->parent();
    auto hide = [&] { screen->removeFromParent(); };
    auto appear = [&] { stage->addChild(screen); };
    write("coins", "5");
    write("digits", "5");
    write("level", "LEVEL 5");
    hide();
    // The language changes while the screen is off the stage and localizationChanged is not
    // called, so the translation has to happen on the return.
    speak("German");
    appear();
    EXPECT_EQ(textOf("coins"), "TALER: 5");
    EXPECT_EQ(textOf("digits"), "TALER: 5");
    EXPECT_EQ(textOf("level"), "STUFE 5");
    EXPECT_EQ(stateOf(part("greeting")), "1 stands");

    part("greeting")->gotoAndStop("#English");
    write("coins", "6");
    hide();
    appear();
    EXPECT_EQ(stateOf(part("greeting")), "0 stands") << "the language is the same, so the clip stays as it is";
    EXPECT_EQ(textOf("coins"), "TALER: 6");
}

TEST_F(ChangingScreen, AClipThatWasSentElsewhereNoLongerWaits)
{
    auto lamp = part("lamp");
    // One step serves both labels: 600 ms outlast the 500 ms of #Sleep, and the signal releases
    // #Wait.
    auto passTime = [&] {
        clock->advance(600);
        tell("lit");
    };
    for (Text label : {"#Sleep", "#Wait"}) {
        lamp->gotoAndPlay(label);
        passTime();
        EXPECT_TRUE(lamp->isPlaying()) << label.view();
        lamp->gotoAndStop("#Idle");
        lamp->gotoAndPlay(label);
        // The clip leaves while its wait is pending. If the wait outlived the jump, passTime would
        // set the clip playing again from #Off, the frame with index 4.
        lamp->gotoAndStop("#Off");
        passTime();
        EXPECT_EQ(stateOf(lamp), "4 stands") << label.view();
        lamp->gotoAndPlay(label);
        lamp->gotoEmpty();
        passTime();
        EXPECT_EQ(stateOf(lamp), "-1 stands") << label.view() << ", then emptied";
    }
}

TEST_F(ChangingScreen, ASequencePlaysOnUntilItsClipIsSentElsewhere)
{
    auto dance = part("dance");
    dance->gotoAndPlay("#Dance");
    std::string frames;
    for (int i = 0; i < 6; ++i) {
        // The frame is noted before each pass. #Left is 1 and #Right is 3; at the stop on
        // #Left_End the sequence goes on at once, so 2 and 4 are not seen.
        frames += std::to_string(dance->currentFrame());
        pass(1);
    }
    EXPECT_EQ(frames, "131313");
    dance->gotoAndStop("#Rest");
    // Alone, #Left runs to the stop at 2. A sequence that was still alive would send the clip on
    // to #Right.
    dance->gotoAndPlay("#Left");
    pass(4);
    EXPECT_EQ(stateOf(dance), "2 stands") << "the sequence doesn't take over again";
}

TEST_F(ChangingScreen, ALiftedPartDisappearsWithItsScreen)
{
    auto badge = part("badge");
    badge->gotoAndStop("#Lifted");
    EXPECT_EQ(badge->parent(), StageHelper::virtualStage());
    screen->removeFromParent();
    // The lifted badge is a child of the virtual stage, so it would not leave with the screen by
    // itself. The command has to take it away and later put it back into the screen.
    EXPECT_FALSE(badge->stage());
    StageHelper::virtualStage()->addChild(screen);
    EXPECT_EQ(badge->parent(), screen);

    for (Text label : {"#Idle", "#Lifted", "#Gone"})
        badge->gotoAndStop(label);
    screen->removeFromParent();
    StageHelper::virtualStage()->addChild(screen);
    EXPECT_FALSE(badge->stage()) << "it was disposed";
}

TEST_F(ChangingScreen, AnInputFieldIsHiddenWithItsPanel)
{
    StageUtils::init(stage, make<NativeStageHolder>(make<Stage>()));
    auto entry = as<InputTextField>(screen->getChildByName("entry"));
    entry->install();
    for (bool isVisible : {true, false, true}) {
        screen->setVisible(isVisible);
        // The native field has to follow the visibility of the panel above the entry, which is
        // checked after one pass. The bool is compared with alpha as 1 or 0.
        pass(1);
        EXPECT_EQ(entry->nativeTextField()->touchable(), isVisible);
        EXPECT_EQ(entry->nativeTextField()->alpha(), isVisible);
    }
    StageUtils::init(nullptr, nullptr);
}
