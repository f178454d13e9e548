// Tests the settings, and changing the language.

#include "tests/journeys/Journey.h"

#include "OrvixEnvironment.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/gui/StageHelper.h"
#include "common/gui/StageLayer.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/ScriptingUtils.h"
#include "gameBase/GameGlobalVolume.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/display/FontFace.h"
#include "pm/LocalizationPm.h"
#include "services/facebook/FacebookService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/definition/text/SharedOrvixTextFields.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/ui/RaraClip.h"
#include "tests/client/starpak/SampleArt.h"
#include "ui/application/facebook/MobileFacebookService.h"
#include "ui/inbox/PlayerInboxPopup.h"

// Plays through the settings popup as a player would and checks what the screen then shows:
// translated texts, sound, bitmap fonts, links and the tools for testers. Most tests call
// openSettings() first, switch with chooseLanguage(), which takes a place in the list of
// languages, and wait until "languageButtons" is gone before they read texts, because the switch
// takes time. For bitmap fonts, provideSign() builds small packages through provide() and
// provideFont(), and fontOf() tells from which of them a sign's title takes its font at that
// moment.
struct SettingsJourney : Journey {
    void openSettings()
    {
        waitForLobby();
        tap("settingsButton");
        waitFor("volumeToggleButton");
        wait(500);
    }
    void chooseLanguage(int place)
    {
        tap("languagePopupButton");
        tap("languageButton_" + std::to_string(place));
    }
    // Adds a package to the game. It contains a picture from the sample package "fish".
    void provide(const std::string& name, const std::string& description)
    {
        // The folder of the package gets the name itself and the packed file gets name +
        // ".starpak". Since copy_file() throws if its target exists, a name can be provided only
        // once in the same folder.
        auto source = folder / name;
        std::filesystem::create_directories(source);
        // Finds the sample relative to the running program, not to the working directory: a
        // program in /x/build reads /x/sample/packages/fish/digits.png.
        auto build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        std::filesystem::copy_file(build.parent_path() / "sample/packages/fish/digits.png", source / "digits.png");
        // The unnamed stream is closed at the end of this statement, so the description is
        // completely written before packageIn() packs the folder.
        std::ofstream(source / "package.txt") << description;
        turn([&] {
            auto pak = packageIn(source, name + ".starpak");
            RaraPakLibrary::registerLibrary(pak);
        });
    }
    // Adds a package with the clip "Sign", whose text "title" has another bitmap font in Russian than in English and
    // German. The font for French can't be loaded, and there is none for the other languages.
    void provideSign(const std::string& frames)
    {
        auto fonts = make<Record>();
        // Makes entries such as "title.Russian" with the value "cyrillic.starpak". The name "gone"
        // has an entry but no package, so French fails while loading, whereas Spanish has no entry
        // at all. The tests rely on this difference.
        for (auto [language, file] :
            {std::pair{"English", "latin"}, {"German", "latin"}, {"French", "gone"}, {"Russian", "cyrillic"}})
            fonts->set(Text("title.") + language, Text(file) + ".starpak");
        SharedOrvixTextFields::init(
            make<Record>(std::initializer_list<Record::Entry>{{"fonts", fonts}, {"languageGroups", make<Record>()}}));
        // The Latin font is there from the beginning because English, the first language, needs it
        // as soon as a sign is created.
        provideFont("latin");
        provide("sign", "externalBitmapText title font=title\nclip Sign as=Sign\n" + frames);
        turn([this] {
            // Text fields of this kind are only created if a script asks for them.
            ScriptingUtils::registerAspect(
                "RaraClip.ExternalOrvixTextField", [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); });
            // Supplies the Cyrillic font at the moment when the task for its package runs. If it
            // were registered up front, the switch to Russian wouldn't show that the game asks for
            // the font.
            ScriptingUtils::registerAspect("RaraPakAvailabilityTask.executeImpl",
                {clock, [this](Ref<AspectJoinPoint> point) {
                     // Other packages pass through untouched, which leaves the request for
                     // "gone.starpak" to fail.
                     if (point->data().as<RaraPakAvailabilityTask>()->pakName() == "cyrillic.starpak")
                         provideFont("cyrillic");
                 }});
        });
    }
    void provideFont(const std::string& name)
    {
        // The picture has just the ten digits, the comma and the full stop, so a text in this font
        // must be made of these, such as "123".
        provide(name, "letters font digits.png characters=0123456789,. as=$_Orvix_BitmapFonts_$\n");
    }
    static Text fontOf(const Ref<RaraClip>& sign)
    {
        // Goes through the text field's current definition on each call, so the same sign can be
        // asked before and after a switch. The sign must be at a frame that has the "title".
        return as<OrvixTextField>(sign->getChildByName("title"))->definition()->pak()->name();
    }
};

TEST_F(SettingsJourney, SoundAndLanguageChangeAtOnceAndAreSaved)
{
    start();
    // Numbers are now grouped with U+202F, a narrow no-break space. The player's id 1001 must
    // still read "1-001", so its hyphen can't come from this setting.
    NumberFormatUtils::defaultNumberFormatter()->signs.grouping = "\u202f";
    openSettings();
    EXPECT_EQ(textOf("player_id_label"), "Player 1-001");
    picture("settings");
    tap("volumeToggleButton");
    EXPECT_EQ(GameGlobalVolume::globalSoundVolume(), 0);

    tap("languagePopupButton");
    waitFor("languageButton_0/activeLanguage");
    wait(500);
    picture("languages");
    tap("languageButton_1");
    // Escape follows the choice at once and must not undo it: the button of the shop has to be
    // German afterwards.
    press("Escape");
    waitUntilGone("languageButtons");
    EXPECT_EQ(textOf("shopButton"), "KAUFEN");
    EXPECT_EQ(textOf("lblLevel"), "12") << "a text without a translation doesn't change";

    // A static value would outlive the restart, since the game starts again in the same process.
    // With NaN in its place, the volume 0 that is expected below can't be a leftover.
    GameGlobalVolume::record().setStatic("_globalSoundVolume", NaN);
    startAgain();
    openSettings();
    EXPECT_EQ(textOf("player_id_label"), "Spieler 1-001");
    EXPECT_EQ(GameGlobalVolume::globalSoundVolume(), 0);
    // The button has to agree with the volume: pressed means that the sound is off. The next tap
    // therefore turns it on.
    EXPECT_TRUE(SmartButton::getSmartButton(as<RaraClip>(find("volumeToggleButton")))->pressed());
    tap("volumeToggleButton");
    EXPECT_EQ(GameGlobalVolume::globalSoundVolume(), 1);
}

// The settings, the languages and the inbox have one package for wide screens and another one for upright screens.
TEST_F(SettingsJourney, PopupsOpenInTheLobbyAgainAfterAnUprightRoom)
{
    // Takes the same tour in each place. Every name but "room" counts as a lobby, including "lobby
    // after the room"; in a room the settings button has to be reached through the side bar. The
    // name also tells the pictures apart.
    auto openAll = [&](const std::string& place) {
        if (place != "room")
            waitForLobby();
        else
            tap("sideBarButton");
        tap("settingsButton");
        tap("languagePopupButton");
        tap("languageButton_0");
        waitUntilGone("languageButtons");
        picture("settings in the " + place);
        tap("closeButton");
        waitUntilGone("volumeToggleButton");
        turn([] { make<PlayerInboxPopup>()->show(); });
        waitFor("tabsContainer");
        tap("closeButton");
        waitUntilGone("tabsContainer");
    };
    start();
    openAll("lobby");
    enter("ZivavAVavaDuvire");
    closePopups();
    openAll("room");
    leave();
    // The third round is the decisive one: after the upright room, the popups need their packages
    // for the lobby once more, although others were in use in between.
    openAll("lobby after the room");
}

// The game's own fonts have no Japanese characters, so this test needs such a font on the system (tools/packages.txt).
TEST_F(SettingsJourney, EveryLanguageCanBeRead)
{
    start();
    openSettings();
    // The words stand in the order of the game's list of languages: English, German, French,
    // Spanish, Russian, Japanese. A language that is added or moved there needs the same change
    // here.
    const char* players[] = {"Player", "Spieler", "Joueur", "Jugador", "Игрок", "プレイヤー"};
    auto languages = LocalizationPm::instance->languages();
    // Stops the test if the lengths differ, because the loop uses the same index for both lists
    // and would read past the end of the words.
    ASSERT_EQ(languages->size(), int(std::size(players)));
    // Counts down because the game starts with language 0. That way the first choice, 5, is a real
    // change, and so is each one after it, down to 0.
    for (int i = languages->size() - 1; i >= 0; --i) {
        chooseLanguage(i);
        waitUntilGone("languageButtons");
        EXPECT_EQ(textOf("player_id_label"), players[i] + std::string(" 1-001"));
        // Looks at each UTF-16 unit on the screen, skipping control characters such as line
        // breaks. FontFace::with() picks a face for the letter, starting from the standard font,
        // and has() then tells whether that face really contains it.
        for (char16_t letter : Text(screen()).utf16())
            EXPECT_TRUE(letter < ' ' || FontFace::with(letter, FontFace::named(Fonts::standard())).has(letter))
                << Text::ofUnit(letter).str();
        picture("settings in " + languages[i]->name.str());
    }
}

TEST_F(SettingsJourney, TheLobbyAndTheInboxSpeakThePlayersLanguage)
{
    start();
    openSettings();
    chooseLanguage(1);
    waitUntilGone("languageButtons");
    tap("closeButton");
    waitUntilGone("player_id_label");
    picture("the lobby in German");
    // The apostrophe at the start searches for a text on the screen instead of the name of an
    // element.
    EXPECT_TRUE(sees("'LEVEL 15"));
    tap("inboxPopupButton");
    waitFor("'POSTFACH");
    waitFor("'Dein Postfach ist leer.");
    picture("the inbox in German");
}

TEST_F(SettingsJourney, TheLabelsInTheLobbysPanelStayApart)
{
    for (std::string brand : {"orvanta", "plm", "brontly"}) {
        launchValues["brand"] = brand;
        start();
        waitForLobby();
        auto languages = LocalizationPm::instance->languages();
        for (int i = languages->size() - 1; i >= 0; --i) {
            openSettings();
            chooseLanguage(i);
            waitUntilGone("languageButtons");
            tap("closeButton");
            waitUntilGone("volumeToggleButton");
            picture("the lobby of " + brand + " in " + languages[i]->name.str());
            for (std::string row : {"buttonRowPages", "buttonRowOthers"}) {
                // Maps the left edge of each label to its right edge, both in global coordinates.
                // The map sorts them from left to right, whatever order findAll() returns. Two
                // labels with the same left edge would become one entry.
                std::map<double, double> labels;
                for (auto& text : findAll(row + "/'"))
                    if (auto field = as<TextField>(text); field && !field->text().isEmpty()) {
                        Rectangle area = field->textBounds();
                        labels[field->localToGlobal({area.x, 0}).x] = field->localToGlobal({area.right(), 0}).x;
                    }
                // Without a minimum, a row whose labels weren't found would pass, as the loop
                // below would have nothing to compare.
                EXPECT_GE(labels.size(), 4u);
                double right = 0;
                for (auto& [left, end] : labels) {
                    // A label that ends at 60 needs its neighbour to start at 65 or later. As
                    // "right" begins with 0, the first label must also keep 5 units from the left
                    // edge.
                    EXPECT_GE(left, right + 5) << brand << " in " << languages[i]->name.str();
                    right = end;
                }
            }
        }
    }
}

TEST_F(SettingsJourney, TheControlsOfAMachineSpeakThePlayersLanguage)
{
    for (auto& screen : {kPhone, kUprightPhone, kDesktop}) {
        // The device is set before start(), so each kind of screen gets a fresh game, and all
        // languages are then tried in it.
        device = screen;
        start();
        waitForLobby();
        auto languages = LocalizationPm::instance->languages();
        for (int i = 0; i < languages->size(); ++i) {
            auto language = languages[i];
            openSettings();
            chooseLanguage(i);
            waitUntilGone("languageButtons");
            tap("closeButton");
            waitUntilGone("volumeToggleButton");
            tap("room_VezirUV");
            waitFor("roomLoader");
            wait(900);
            picture(std::string("loading screen on a ") + screen.name + " in " + language->name.str());
            // Russian is written in Cyrillic, so a Latin capital letter gives away a text that
            // wasn't translated. The other languages on the list can't be checked like this, or
            // not as simply. Digits are allowed.
            if (language->name == "Russian")
                EXPECT_THAT(textOf("roomLoader"), testing::Not(testing::ContainsRegex("[A-Z]")));
            waitForRoom();
            // The win brings up the button for doubling, whose text is checked below as well.
            spin("win");
            waitFor("doubleUpButton");
            wait(1000);
            picture(std::string("controls on a ") + screen.name + " in " + language->name.str());
            for (auto* button : {"maxBetButton", "_spinButton", "_autoSpinButton", "_fastPlayButton", "doubleUpButton",
                     "_matchesMenuPanel", "shopButton", "salePopupButton"})
                if (language->name == "Russian")
                    EXPECT_THAT(textOf(button), testing::Not(testing::ContainsRegex("[A-Z]"))) << button;
            leave();
        }
    }
}

TEST_F(SettingsJourney, TheLanguageOnlyChangesIfItsBitmapFontsCanBeLoaded)
{
    start("tester");
    openSettings();
    provideSign("    frame\n        place title name=title\n");
    Ref<RaraClip> sign;
    // This sign is on the stage during all switches, so its font must be exchanged while it is
    // visible.
    turn([&] {
        sign = GuiUtils::createClip("Sign");
        StageHelper::addChild(sign, StageLayer::Default);
    });

    chooseLanguage(1);
    waitUntilGone("languageButtons");
    EXPECT_EQ(fontOf(sign), "latin.starpak");
    EXPECT_TRUE(RaraPakLibrary::containsLibrary("latin.starpak")) << "both languages use it";

    allowError("");
    // The font for French can't be loaded. The whole switch has to be given up then: the language
    // stays German and the sign keeps its Latin font.
    chooseLanguage(2);
    // First, developers see a popup about the download that has failed.
    waitFor("txtURL");
    tap("closeButton");
    tap("'OK");
    waitUntilGone("languageButtons");
    EXPECT_EQ(RaraPakLanguage::CURRENT_LANGUAGE, "German");
    EXPECT_EQ(fontOf(sign), "latin.starpak");

    chooseLanguage(4);
    waitUntilGone("languageButtons");
    EXPECT_EQ(fontOf(sign), "cyrillic.starpak");
    // Russian has replaced the last use of the Latin font, so its package must have been released.
    EXPECT_FALSE(RaraPakLibrary::containsLibrary("latin.starpak"));

    // Without an entry for "title.Spanish", the language still changes, but the title goes on
    // using the Cyrillic font. Its package must therefore stay loaded, although Spanish itself
    // doesn't name it.
    chooseLanguage(3);
    waitUntilGone("languageButtons");
    EXPECT_EQ(textOf("shopButton"), "COMPRAR");
    EXPECT_EQ(fontOf(sign), "cyrillic.starpak") << "there is none for Spanish";
    EXPECT_TRUE(RaraPakLibrary::containsLibrary("cyrillic.starpak"));
}

TEST_F(SettingsJourney, HiddenTextsAppearInTheBitmapFontOfTheNewLanguage)
{
    start();
    openSettings();
    // Frame "#Up" has no title and "#Down" has one, so a sign can be on the stage while its text
    // isn't.
    provideSign("    frame #Up @stop\n    frame #Down @stop\n        place title name=title\n");
    Ref<RaraClip> button, hidden;
    // Covers two ways of being hidden during the switch: "button" is on the stage at a frame
    // without the title, and "hidden" has its title already but isn't on the stage.
    turn([&] {
        button = GuiUtils::createClip("Sign");
        StageHelper::addChild(button, StageLayer::AboveAll);
        hidden = GuiUtils::createClip("Sign");
        hidden->gotoAndStop("#Down");
        as<ITextField>(hidden->getChildByName("title"))->setText("123");
    });
    chooseLanguage(4);
    waitUntilGone("languageButtons");
    // Brings out both texts only after the switch is finished, so that the new font has to reach
    // texts that weren't on the screen.
    turn([&] {
        button->gotoAndStop("#Down");
        StageHelper::addChild(hidden, StageLayer::AboveAll);
    });
    picture("a bitmap font in another language");
    EXPECT_EQ(fontOf(button), "cyrillic.starpak");
    EXPECT_EQ(fontOf(hidden), "cyrillic.starpak");
}

TEST_F(SettingsJourney, LanguagesWithoutAButtonLeaveNoGap)
{
    start();
    auto language = [](const char* name) { return sample::wire("RmZV", {{"name", name}}); };
    game.player["login"]["localizationData"] =
        sample::wire("NTnE", {{"supportedLanguages", {language("English"), language("Klingon"), language("French")}}});
    openSettings();
    tap("languagePopupButton");
    // Klingon gets no button, so French moves up from place 2 to place 1, and place 2 stays empty.
    EXPECT_EQ(textOf("languageButton_1"), "Français");
    EXPECT_FALSE(sees("languageButton_2"));
}

TEST_F(SettingsJourney, OnADesktopHelpAndLegalPagesOpenInTheBrowser)
{
    device = kDesktop;
    start();
    game.player["systemParams"]["client.termsOfUseUrl"] = "https://example.com/terms";
    openSettings();
    picture("settings on a desktop");
    EXPECT_FALSE(sees("facebookConnectButton") || sees("facebookDisconnectButton"));
    tap("supportButton");
    tap("termsOfUseButton");
    wait(100);
    // Stops here if a page is missing, since the next checks read both entries by index.
    ASSERT_EQ(system->opened->size(), 2);
    // The mail names the plain id 1001, not the form "1-001" that the popup shows.
    EXPECT_EQ(system->opened[0], "mailto:support@orvanta.example?subject=Support Request from User 1001");
    EXPECT_EQ(system->opened[1], "https://example.com/terms");
}

// Stands in for the service with a connection that is a plain flag. It begins connected, and
// disconnecting clears the flag at once, so a delay in the popup comes from the popup itself.
class ConnectedFacebook : public MobileFacebookService {
    CLASS()
public:
    bool isUserConnected() override { return connected; }
    void disconnectFromFacebook() override { connected = false; }
    bool connected = true;
};

TEST_F(SettingsJourney, TheAccountIsDisconnected)
{
    start();
    waitForLobby();
    // Must be replaced before the settings open, so that they find a connected player.
    FacebookService::instance = make<ConnectedFacebook>();
    openSettings();
    EXPECT_EQ(textOf("fbUserNameText"), "Robin Sample");
    tap("facebookDisconnectButton");
    // For a moment there is an animation instead of either result. The button to connect may come
    // only after it, within the limit of 600.
    EXPECT_TRUE(sees("facebookAnimation"));
    EXPECT_FALSE(sees("facebookConnectButton"));
    waitFor("facebookConnectButton", 600);
    EXPECT_FALSE(sees("facebookAnimation") || sees("'Robin Sample"));
}

TEST_F(SettingsJourney, OnlyTestersHaveTheHiddenTools)
{
    // The tester comes last on purpose: the lines after the loop type into the dialog that is left
    // open in the tester's game.
    for (bool tester : {false, true}) {
        start(tester ? "tester" : "");
        waitForLobby();
        // In the environments of developers, every player is a tester. This isn't one of them.
        OrvixEnvironment::current = OrvixEnvironment::Staging;
        openSettings();
        EXPECT_EQ(sees("markFavoritePlayerButton"), tester);
        if (tester) {
            tap("markFavoritePlayerButton");
            waitFor("'from now on");
        }
        EXPECT_EQ(textOf("player_id_label"), tester ? "Player 1-001 (dev)" : "Player 1-001");
        // The same long touch means two things: a tester deletes the states of all rooms and opens
        // no page, while for other players it is an ordinary tap that opens the page.
        hold("privacyPolicyButton", 700);
        wait(300);
        EXPECT_EQ(system->opened->size(), tester ? 0 : 1);
        EXPECT_EQ(server.timesAsked("roomFacade.deleteAllRoomStates"), int(tester));
        // The hidden sequence is 1221. The digits before it are a wrong attempt, which must not matter.
        for (char digit : std::string("11221221"))
            tap(std::string("devButton") + digit);
        wait(600);
        ASSERT_EQ(canTap("okButton"), tester);
    }
    type("hello");
    tap("okButton");
    waitFor("'Heard: hello");
}

TEST_F(SettingsJourney, ATesterSetsTheBalance)
{
    start("tester");
    waitForLobby();
    tap("_devHook_updateBalance");
    tap("okButton");
    waitForText("lblBalance", "5,000,000,000,000");
    // Changes the balance on the server's side. The client learns of the 7 coins through the long
    // touch below, which fetches the balance and must not open the dialog that a tap opens.
    game.pay(7);
    hold("_devHook_updateBalance", 700);
    waitForText("lblBalance", "5,000,000,000,007");
    EXPECT_FALSE(sees("okButton"));
}

#include "tests/journeys/SettingsJourneyTest.classes.h"
