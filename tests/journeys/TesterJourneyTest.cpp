// Tests the tools for testers, and that other players can't use them.

#include "tests/journeys/PhoneJourney.h"

#include "GameSignals.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/gui/dev/GpuDevHelper.h"
#include "common/gui/dev/GpuQuickTest.h"
#include "common/persistent/HostCookieManager.h"
#include "common/retry/RetryManager.h"
#include "data/app/AssetPatch.h"
#include "data/lobby/DemoHook.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/data/DateFields.h"
#include "platform/display/Window.h"
#include "platform/extensions/desktop/LinkMailComposer.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "sample/server/slots/Machine.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/demo/DemoHookManagerNew.h"
#include "ui/application/demo/ScriptTesterTask.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/common/ConfirmDialog.h"
#include "ui/rooms/SharedRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"

// Plays whole sessions against the sample server and checks the menu, the hook window, the viewers
// and the choices before the login that testers get. The helpers build on each other: choose()
// opens the menu and scrolls until rowOf() finds the entry, tapRow() taps it, and answer() fills
// in the prompt that some entries open. The results are read from three sides: the screen, the
// requests that the server received, and the app cookie behind stored(). Launch values, the device
// and static switches such as ScriptTesterTask::SHOULD_RUN have to be set before the start that
// they should affect. Errors that a step provokes are announced with expectError() before that
// step.
struct TesterJourney : PhoneJourney {
    TesterJourney() { device = kPhone; }

    // Expects a closed menu, because F2 also closes an open one. If the menu is still open, as
    // after a cancelled prompt, call tapRow() alone.
    void choose(const std::string& category, const std::string& entry)
    {
        press("F2");
        tapRow(category, "categoryList/");
        // Looks before each drag, so a list that already shows the entry isn't moved. After three
        // drags at most, tapRow() takes over and waits for the row.
        for (int pages = 0; pages < 3 && !rowOf(entry); ++pages) {
            drag("itemList", {0, -200}, 600);
            wait(800);
        }
        tapRow(entry);
        wait(200);
    }
    // Returns the place of a row. The texts of the rows are covered by their buttons.
    std::optional<Point> rowOf(const std::string& words, const std::string& list = "")
    {
        // The quote mark makes find() look for a text instead of a name. With the words "Player"
        // and the list "categoryList/", the path is "categoryList/'Player".
        auto label = find(list + "'" + words);
        // The result is empty if there is no such label, and also if its row has no place to tap.
        // To the callers, both mean that the row isn't ready yet.
        return label ? placeToTap(label->parent()) : std::nullopt;
    }
    void tapRow(const std::string& words, const std::string& list = "")
    {
        waitUntil("the row " + words, [&] { return bool(rowOf(words, list)); });
        wait(400);
        // The place is looked up again after the pause, so a row that has moved since the wait is
        // hit where it is now.
        tapAt(*rowOf(words, list));
    }
    void answer(const std::string& text)
    {
        // Returns only after the prompt is gone, so that the next tap of the caller can't land on
        // it.
        waitFor("txtInput");
        wait(600);
        type(text);
        tap("okButton");
        waitUntilGone("txtInput");
    }
    void openHookWindow()
    {
        // A long touch on the settings button brings up the statistics. It is skipped if they are
        // already there, so the helper can be called in either state.
        if (!Window::the().showsStatistics())
            hold("settingsButton", 700);
        // The statistics lie in this corner, and a short tap on them opens the hook window. A long
        // touch at the same place hides them instead.
        tapAt({30, 20});
        waitFor("roomJumperButton");
    }
    int downloadsOf(const std::string& package)
    {
        // Counts requests, not successful downloads, since the start of the test's record. To
        // learn what one step has caused, compare the numbers before and after it. Requests
        // without a path count as an empty path.
        return int(std::ranges::count_if(
            server.asked(), [&](auto& asked) { return asked.value("path", "").find(package) != std::string::npos; }));
    }

    // Reads directly from the app cookie. The tests for a reset rely on the value being null if
    // the key is gone.
    static Value stored(const char* key) { return HostCookieManager::getAppCookie()->read(key); }
    // Needs at least one earlier spin, because it takes the last request. An ordinary spin gives
    // null here, a forced one an object with the name of its hook.
    sample::Json lastHook() { return sent("roomFacade.performSpin").back()["demoHook"]; }
};

// Tries every way in that works for a tester: a link, the keys, the info button, the signal of the
// hook window, a debug popup and the long touch. At the end, the same player becomes a tester on
// the server, which shows that the server's word is what counts.
TEST_F(TesterJourney, OrdinaryPlayersCannotOpenTheTools)
{
    launchValues["environment"] = "production";
    // Asks for the testers' scripts as well. They would take the place of the lobby, so reaching
    // the lobby below shows that they haven't run.
    ScriptTesterTask::SHOULD_RUN = true;
    start();
    system->invoke(make<List<Text>>(
        std::vector<Text>{"https://game.example/open?environment=dev&testPlayer=true&testMode=true&showRateUs=true"}));
    waitForLobby();
    // The link carries four settings: environment, testPlayer, testMode and showRateUs. Each has
    // to be refused with a line in the log, hence 4.
    EXPECT_EQ(logged("A link can't set"), 4);
    closePopups();
    // Presses fifteen keys, first alone and then with Ctrl, so thirty in all. For a tester, some
    // of them open tools, one switches the network off and one starts the game again.
    for (int modifiers : {0, kCtrl})
        for (auto* key : {"F1", "F2", "F3", "F4", "F6", "F7", "F8", "F9", "`", "m", "n", "p", "q", "t", "Return"})
            press(key, modifiers);
    tap("infoButton");
    EXPECT_FALSE(sees("_devHook_updateBalance"));
    turn([] { GameSignals::instance->demoHookPopupToggle->dispatch(); });
    // Although no popup may appear, the text is still reported as an error, so it has to be
    // expected before the call.
    expectError("DebugMessagePopup:: broken");
    turn([] { EXPECT_FALSE(DebugMessagePopup::showSmallPopup("broken")); });
    wait(2000);
    EXPECT_FALSE(BaseMessagePopup::hasOpenModalWindow() || RetryManager::networkDisabled);
    // A second login would mean that one of the keys has started the game again.
    EXPECT_EQ(server.timesAsked("mobileLobbyFacade.loginToApplication"), 1);
    hold("settingsButton", 700);
    EXPECT_FALSE(Window::the().showsStatistics());

    // The player becomes a tester if the server says so.
    ScriptTesterTask::SHOULD_RUN = false;
    // The scripts are switched off first. For a tester they would really run and replace the
    // lobby, for which the next steps wait.
    game.player["testPlayer"] = true;
    startAgain();
    waitForLobby();
    press("F2");
    waitFor("categoryList");
}

// Changes the player through the menu and checks the effect on the client and on the server. The
// order matters: the later steps use the balance, the last mini-game and the name that the earlier
// ones have left.
TEST_F(TesterJourney, TheMenuChangesThePlayerAndStartsMiniGames)
{
    start("tester");
    waitForLobby();
    press("F2");
    waitFor("'Set Coins");
    wait(500);
    picture("the tester menu");
    tap("copyIdButton");
    EXPECT_EQ(system->copied, "1001");
    press("F2", kCtrl);
    waitUntilGone("categoryList");

    choose("Player", "Set Coins");
    // The prompt has to read the number in spite of the word behind it. Seven billion is also more
    // than an unsigned 32-bit integer can hold, which ends at 4,294,967,295.
    answer("7000000000 coins");
    choose("Player", "Set XP Level");
    answer("55");
    waitUntil("the chosen level", [] { return UserPm::instance->levelNumber() == 55; });
    // The login only contains sixty levels after the player's. So the client has to request more.
    waitUntil("the next levels", [&] { return server.timesAsked("userFacade.getUserXpLevels") == 1; });
    // Checked after the change of the level, so it also shows that the new level has left the
    // coins as they were.
    EXPECT_EQ(UserPm::instance->userBalanceModel(), 7e9);

    choose("Advanced", "Change Currency");
    // The row is found by a part of its text: "Coins: 7,000" is how 7,000,000,000 begins when it
    // is written with commas.
    tapRow("Coins: 7,000");
    answer("55");
    wait(200);
    // Asks the sample server and not the client, so the new balance must have been sent and
    // accepted.
    EXPECT_EQ(game.balance(), 55);

    // Ctrl+T repeats the last mini-game. Before the first one there is nothing to repeat, so a
    // message is all that may come.
    press("t", kCtrl);
    waitFor("'haven't played any mini game");
    closePopups();
    choose("Mini Games", "Reload Mini Games");
    // The first tap on this entry asks for the tester's name and leaves the menu open. Therefore
    // the same row is tapped once more to do the reload itself.
    answer("Robin Tester");
    tapRow("Reload Mini Games");
    waitUntilGone("categoryList");
    choose("Mini Games", "DoubleXp");
    waitUntil(
        "the request for the mini-game", [&] { return server.timesAsked("miniGameFacade.playMiniGameTest2") == 1; });
    wait(1000);
    closePopups();
    press("t", kCtrl);
    wait(1000);
    // The repetition must send exactly what the first request sent. at(1) requires that a second
    // request has been made.
    EXPECT_EQ(sent("miniGameFacade.playMiniGameTest2").at(1), sent("miniGameFacade.playMiniGameTest2").at(0));
    closePopups();

    // After a reset, the game still knows who the tester is.
    turn([] { HostCookieManager::getAppCookie()->write("Volume", 0.5); });
    // The reset takes the balance off the screen, so the fixture's check of it is switched off
    // first.
    checksBalance = false;
    choose("Player", "Reset Entire Game");
    waitUntilGone("userBalance");
    // Both values were in the cookie before the reset. The volume has to go, and the name has to
    // stay.
    EXPECT_TRUE(stored("Volume").isNull());
    EXPECT_EQ(stored("Tests.UserName"), Value("Robin Tester"));
    wait(10'000);
    picture("after a reset");
    EXPECT_TRUE(sees("'Please restart application"));
}

// Starts twice before the reset, so that the device has had the chance to keep its files. After
// the reset, a further start has to fetch them again.
TEST_F(TesterJourney, AResetDeviceStartsAsOnTheFirstDay)
{
    start("tester");
    waitForLobby();
    startAgain();
    waitForLobby();
    int files = downloadsOf("/local-file/");
    turn([] {
        HostCookieManager::getAppCookie()->write("Volume", 0.5);
        // Gives the reset a connection to undo. Otherwise the check for it below would pass
        // without any work.
        MobileApplicationConfiguration::instance()->setConnectedToFacebook(true);
    });
    checksBalance = false;
    choose("Advanced", "Reset Entire Device");
    waitFor("'Device will be reset");
    tap("'Yes");
    waitFor("'Restore to this user");
    // Cancelling the second question must stop everything: no request is sent, and the menu stays
    // open, so the next step can tap the row without F2.
    tap("'Cancel");
    wait(1000);
    EXPECT_EQ(server.timesAsked("userFacade.resetAllMobileDevices"), 0);
    tapRow("Reset Entire Device");
    waitFor("'Device will be reset");
    tap("'Yes");
    waitFor("'Restore to this user");
    tap("'No");
    waitUntilGone("userBalance");
    // The answer "No" to the question about the user arrives at the server as false.
    EXPECT_EQ(sent("userFacade.resetAllMobileDevices").at(0)["object"]["keepFacebookUser"], false);
    EXPECT_TRUE(stored("Volume").isNull());
    // This flag is there although the volume, which is in the same cookie, has been deleted. So it
    // has to be written after the cookie is emptied.
    EXPECT_EQ(stored("Force_First_Launch"), Value(true));
    EXPECT_FALSE(MobileApplicationConfiguration::instance()->isConnectedToFacebook());

    int before = downloadsOf("/local-file/");
    EXPECT_LT(before - files, 10) << "the second start has found them on the device";
    startAgain();
    waitForLobby();
    // More than ten new requests show that the files are no longer taken from the device.
    EXPECT_GT(downloadsOf("/local-file/"), before + 10);
}

// Replaces the game in two ways: first by the scripts of the script tester, then by art from a
// folder. In both cases the ordinary lobby must not get in the way.
TEST_F(TesterJourney, DevelopersScriptsAndArtTakeThePlaceOfTheGame)
{
    ScriptTesterTask::SHOULD_RUN = true;
    for (int runs : {1, 2}) {
        runs == 1 ? start("tester") : startAgain();
        // The log goes on over both starts, so the greeting has to be there once after the first
        // run and twice after the second. The downloads below are counted in the same manner.
        waitUntil("the scripts", [&] { return logged("Greetings from the server") == runs; });
        wait(5000);
        EXPECT_FALSE(sees("userBalance"));
        EXPECT_EQ(downloadsOf("rara-script-tester"), runs) << "each start downloads the latest scripts";
    }
    // The switch is static and outlasts a start. Left on, it would let the scripts run again
    // instead of the art.
    ScriptTesterTask::SHOULD_RUN = false;

    // The folders follow the paths of the packages in the game. The files to copy are found next
    // to the running test program, whose path Linux offers as /proc/self/exe.
    auto art = folder / "art/gpu/core/application",
         build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    // Has to come before the copies. Into a directory that exists, copy() puts the file under its
    // own name.
    std::filesystem::create_directories(art / "native-paks");
    std::filesystem::copy(build / "served/gpu/core/application/server-test.starpak", art);
    std::filesystem::copy(
        build / "assets/bundled/native-paks/gpu/core/application/native-paks/app-fonts.pak", art / "native-paks");
    // Has to be in place before the next start, which calls it.
    GpuDevHelper::onInitQuickTest = {clock, [this] { make<GpuQuickTest>((folder / "art").string())->doTest(); }};
    startAgain();
    waitFor("HELLO");
    auto first = find("HELLO");
    press("F2");
    // F2 has another meaning here: it loads the art again. The text looks the same, so the new
    // object is told from the old one by identity. Since the test still holds the old object, the
    // new one can't have its address.
    waitUntil("the art to be loaded again", [&] { return sees("HELLO") && find("HELLO") != first; });
    wait(500);
    picture("a developer's art");
}

// Closes, reloads and restarts the menu in several ways, and then makes sure that one menu, and
// not several, answers to the keys.
TEST_F(TesterJourney, TheMenuStillWorksAfterReloadsAndARestart)
{
    start("tester");
    waitForLobby();
    tap("infoButton");
    waitFor("categoryList");
    wait(500);
    // A long touch on the close button also drops the menu's package. It is downloaded once for
    // the first opening and once more for the next, which makes 2.
    hold("closeButton", 700);
    waitUntilGone("categoryList");
    press("F2");
    waitFor("categoryList");
    EXPECT_EQ(downloadsOf("mod-menu-popup"), 2);
    press("F2");
    waitUntilGone("categoryList");

    // The menu itself is a popup, too, so this also closes the menu.
    turn([] { ConfirmDialog::showOkDialog("In the way"); });
    choose("Advanced", "Close app popups");
    waitUntil("no popup", [] { return !BaseMessagePopup::hasOpenModalWindow(); });

    choose("System", "Reload Modules");
    wait(3000);
    waitForLobby();
    press("F7", kCtrl);
    // Gives the restart time to remove the old lobby. Without the pause, the next line could be
    // content with the lobby that is about to go.
    wait(500);
    waitForLobby();
    // Only one menu reacts to the keys, although the game has been started several times.
    press("n", kCtrl);
    // The key toggles the switch. Two listening menus would toggle it twice and leave it as it
    // was, so a menu left over from an earlier start would be noticed here.
    EXPECT_TRUE(RetryManager::networkDisabled);
    press("n", kCtrl);
    press("F2");
    waitFor("categoryList");
    // The same reasoning for F2: a second menu would open a list of its own.
    EXPECT_EQ(findAll("categoryList").size(), 1u);
}

// Goes through the life of a forced result: jump into a room, repeat the last result, enter one by
// hand, and choose one from the menu. The text of the reels from the first spin is the measure for
// all later ones.
TEST_F(TesterJourney, ATesterJumpsIntoRoomsAndForcesTheirReels)
{
    start("tester");
    auto jump = [&](const std::string& words) {
        press("F8");
        waitFor("txtSearch");
        wait(600);
        type(words);
        picture("the room jumper");
        press("Return");
        waitUntilGone("txtSearch");
        // Pressing this key while the room is loading does nothing, because there is no result to repeat.
        waitUntil("the loading room", [] { return SlotRoomManager::isActive(); });
        press("F3");
        waitForRoom();
    };
    waitForLobby();
    // The search ignores brackets and the case of the letters. The next one also has the two parts
    // of the name in the wrong order, with two spaces between them.
    jump("(FISH)");
    EXPECT_EQ(SharedRoomManager::instance->roomUniqueName(), "Fish");
    jump("uv)  vezir");
    EXPECT_EQ(SharedRoomManager::instance->roomUniqueName(), "VezirUV");
    // The rooms are kept as numbers with a comma between them, the latest one first.
    EXPECT_EQ(stored("RoomJumper.LastRoomName").toText(),
        Text::of(double(game.machine("VezirUV").roomId)) + "," + double(game.machine("Fish").roomId));

    openHookWindow();
    picture("the demo hooks");
    turn([] { DemoHookManagerNew::instance->onDemoHookClicked(DemoHookManagerNew::SHOW_SPIN_COUNTER()); });
    waitFor("countLabel");
    turn([] { DemoHookManagerNew::instance->closePopup(); });
    spin("loss");
    // An ordinary spin must not carry a hook, not even while the spin counter is shown.
    EXPECT_TRUE(lastHook().is_null());
    Text lost = TesterActions::visibleResult();
    press("F3");
    wait(500);
    waitUntilAtRest();
    EXPECT_EQ(lastHook()["name"], "Last Result");
    EXPECT_EQ(TesterActions::visibleResult(), lost);
    // The counter was opened before the loss, so it has counted the loss and its repetition.
    EXPECT_EQ(textOf("countLabel"), "2");
    // Turning the device twice leads back to the old position. The counter has to survive that and
    // stay within reach.
    turnDevice();
    wait(500);
    EXPECT_TRUE(canTap("counterPanelButton"));
    turnDevice();

    turn([] { DemoHookManagerNew::instance->promptForHook(); });
    tap("currentResultButton");
    wait(300);
    picture("a result by hand");
    press("Return", kCtrl);
    waitUntil("the spin", [&] { return lastHook()["name"] == "Custom"; });
    waitUntilAtRest();
    // The result was taken over from the reels without a change, so the text that is stored for
    // this room equals the one of the first loss.
    EXPECT_EQ(stored("last_hook_VezirUV").toText(), lost);

    Text first = TesterActions::hooksOfRoom()->first()->name.trim();
    choose("Spins", first.str());
    // The names are compared without the spaces around them, because the name taken from the list
    // has been trimmed, too.
    waitUntil("the spin", [&] { return Text(lastHook()["name"].get<std::string>()).trim() == first; });
    wait(5000);
    closePopups();
    waitUntilAtRest();
    EXPECT_NE(TesterActions::visibleResult(), lost);

    // The statistics cover the button that leads to the lobby. A long touch hides them, and does nothing else.
    fingerDown({30, 20});
    wait(700);
    fingerUp();
    wait(500);
    // The hook window opens with a short tap at this very place. Its button must be missing, or
    // the long touch has also counted as a tap.
    EXPECT_FALSE(Window::the().showsStatistics() || sees("roomJumperButton"));
    leave();
    EXPECT_FALSE(sees("countLabel"));
}

// Goes through the viewer of textures, a popup that can be reloaded, and the two windows for
// errors. The buttons for copying are checked by what arrives in the clipboard.
TEST_F(TesterJourney, TheViewersShowTexturesArtAndProblems)
{
    start("tester");
    waitForLobby();
    press("F6");
    waitUntil("the first page", [&] { return sees("pageCountLabel") && textOf("pageCountLabel").starts_with("1/"); });
    wait(500);
    picture("the textures");
    // Cuts off the "1/" and keeps the number of pages. If the label says "1/7", going left from
    // the first page has to wrap around to "7/7".
    std::string count = textOf("pageCountLabel").substr(2);
    tap("leftButton");
    waitForText("pageCountLabel", count + "/" + count);
    EXPECT_EQ(logged("textures are in the GPU"), 1);
    press("F6");
    waitUntilGone("pageCountLabel");

    press("p", kCtrl);
    waitFor("refreshButton");
    auto before = downloadsOf("the-tester-popup");
    press("r");
    waitFor("refreshButton");
    // The key R has to fetch the package again instead of taking the one in memory, but just once.
    EXPECT_EQ(downloadsOf("the-tester-popup"), before + 1);
    tap("closeButton");

    expectError("DebugMessagePopup::");
    turn([] { DebugMessagePopup::showSmallPopup("one\r\ntwo\r\n"); });
    tap("copyButton");
    picture("a problem");
    EXPECT_EQ(system->copied, "one\ntwo\r\n");
    tap("copyLogButton");
    EXPECT_TRUE(system->copied.contains("Displaying Text: one"));
    tap("closeButton");

    expectError("#GeneralError");
    turn([] { ErrorPopup::showOnGeneralError(nullptr); });
    tap("viewErrorButton");
    EXPECT_EQ(sent("clientActivityFacade.logClientActivity").back()["string1"], "") << "an error without a message";
}

// Sends the logs by mail and to the server at once, and looks at both: the link for the mail
// program and the parts of the zip file.
TEST_F(TesterJourney, LogsAreZippedForAMailAndUploadedInParts)
{
    install<LinkMailComposer>();
    start("tester");
    game.player["login"]["isClientLoggingEnabled"] = true;
    waitForLobby();
    std::string noise;
    // Random digits compress badly. Up to about 180,000 of them make the zip file too large for a
    // single part, which the checks below depend on.
    for (int i = 0; i < 20'000; ++i)
        noise += std::to_string(game.random(1'000'000'000));
    turn([&] { Log("com.orvanta.test").info("{0}", noise); });

    press("F9");
    waitFor("'This run");
    wait(500);
    picture("which logs");
    tap("nextButton");
    tap("txtComments");
    type("It is slow");
    picture("why");
    tap("nextButton");
    // The server is chosen by default, so this tap leaves no target at all. The window has to
    // object instead of sending.
    tap("chkServer");
    tap("nextButton");
    waitFor("'at least 1 send target");
    tap("'OK");
    tap("chkServer");
    tap("chkMail");
    picture("where to");
    tap("nextButton");
    waitFor("'Done, duration");
    // The link for the mail is encoded, so each space of the comment appears as %20.
    EXPECT_TRUE(system->opened->last().contains("It%20is%20slow") && system->opened->last().contains(".zip"));
    auto parts = sent("userFacade.sendLogs");
    ASSERT_GE(parts.size(), 2u);
    // A part that isn't the last one has the full length of 102,400 characters. Exactly one part
    // may carry the mark of the last one, which tells the server that the file is complete.
    EXPECT_EQ(parts[0]["object"]["zip_part"].get<std::string>().size(), 102400u);
    EXPECT_EQ(std::ranges::count_if(parts, [](auto& part) { return bool(part["object"]["last_part"]); }), 1);
    tap("copyLinkButton");
    EXPECT_TRUE(system->copied.contains("Comments : It is slow\n"));
    EXPECT_TRUE(system->copied.contains("Logs     : https://logs.orvanta.example/logs_"));
    tap("closeButton");
    waitForLobby();

    openHookWindow();
    tap("logFileButton");
    answer("look here");
    wait(200);
    EXPECT_TRUE(system->opened->last().contains("___user_1001___"));
}

TEST_F(TesterJourney, ALongTouchInTheHookWindowSwitchesTheTraceOfScripts)
{
    start("tester");
    waitForLobby();
    openHookWindow();
    // The switch is announced through the window for errors, so it has to be expected like one.
    expectError("Script Verbose is now on");
    hold("logFileButton", 700);
    waitFor("'Script Verbose is now on");
    EXPECT_TRUE(ScriptVerbose::verbose);
    EXPECT_FALSE(sees("txtInput")) << "a long touch is no click";
}

TEST_F(TesterJourney, AChangedDateIsMentionedAtEachLogin)
{
    start("tester");
    waitForLobby();
    auto wanted = DateFields::now();
    // The same change as the two taps below: one month later and one hour earlier.
    ++wanted.month, --wanted.hours;
    choose("Player", "Set Alternate Now");
    tap("monthUp");
    tap("hourDown");
    picture("another date");
    tap("applyButton");
    waitFor("'Please restart game");
    // The window takes the present time a little later than the test did, so the two may differ by
    // up to five seconds.
    EXPECT_NEAR(double(game.player["login"]["alternateNow"]), wanted.fromLocal(), 5000);

    startAgain();
    waitFor("'you are overriding dates");
    tap("'OK");
    waitForLobby();
    choose("Player", "Clear Alternate Now");
    // While a date is set, the menu offers to clear it. Once it offers to set one again, the
    // server has to have forgotten the date.
    waitFor("'Set Alternate Now");
    EXPECT_FALSE(game.player["login"].contains("alternateNow"));
}

// Three starts in a row: the first with a choice of deployment, the second with a patch that is
// taken back, and the third without any touch.
TEST_F(TesterJourney, TestersChooseADeploymentBeforeTheLoginAndAPatchAfterIt)
{
    start("deployments");
    tap("applicationEditButton");
    wait(4000);
    picture("the deployments");
    tapRow("Next week");
    EXPECT_EQ(textOf("applicationLabel"), "Next week");
    tap("okButton");
    waitForLobby();
    EXPECT_EQ(game.player["deployments"][0], "Next week");

    choose("Advanced", "Asset Patcher");
    tapRow("Brighter fish");
    EXPECT_EQ(AssetPatch::readSelectedPatchIds()->items(), std::vector<Text>{"p1"});

    startAgain();
    tap("patchButton");
    // The second tap on a chosen patch takes the choice back. The patch had been chosen before
    // this start, so it is still applied once.
    tapRow("Brighter fish");
    EXPECT_EQ(logged("Applying the asset patch p1"), 1);
    EXPECT_EQ(AssetPatch::readSelectedPatchIds()->items(), std::vector<Text>{""});

    // If nobody touches the window, it closes by itself, but leaves enough time to read it.
    startAgain();
    waitFor("applicationEditButton");
    wait(7000);
    EXPECT_TRUE(canTap("applicationEditButton"));
    waitForLobby();
    // One request in three starts: the window sends something when a deployment has been chosen,
    // and nothing when it closes by itself.
    EXPECT_EQ(server.timesAsked("mobileLobbyFacade.updateApplicationDeployments"), 1);
}

TEST_F(TesterJourney, ADesignersPhoneAsksForTheAssetServerBeforeItLogsIn)
{
    device = kRealPhone;
    launchValues["environment"] = "designers";
    start();
    waitFor("addressTextField");
    wait(600);
    tap("addressTextField");
    // Moves the cursor to the end of the address that is already there, so the typed digit is
    // appended and the port 8080 becomes 80801.
    press("End");
    type("1");
    press("Escape");
    wait(5000);
    picture("the designers' server");
    // Once the address has been edited, the window has to wait for the player. There may be no
    // login before Return is pressed.
    EXPECT_EQ(server.timesAsked("mobileLobbyFacade.loginToApplication"), 0);
    press("Return");
    waitUntil("the login", [&] { return server.timesAsked("mobileLobbyFacade.loginToApplication") == 1; });
    EXPECT_EQ(MobileApplicationConfiguration::instance()->getDesignersAssetsServerUrl(), "127.0.0.1:80801");

    // If nobody touches the window, it closes by itself.
    startAgain();
    waitFor("addressTextField");
    waitUntilGone("addressTextField");
    // The edited address has been kept over the restart and is used without a new confirmation.
    EXPECT_EQ(MobileApplicationConfiguration::instance()->getDesignersAssetsServerUrl(), "127.0.0.1:80801");
}

TEST_F(TesterJourney, TheServersTestOfArtTakesThePlaceOfTheLobby)
{
    start();
    // Can be set after start(), because the client receives it with the login, which comes later.
    game.player["systemParams"]["gpu.server.testing"] = "true";
    waitFor("TEST12345");
    wait(3000);
    EXPECT_TRUE(Window::the().showsStatistics());
    EXPECT_FALSE(sees("userBalance"));
}

// Turns reels, which are listed from top to bottom, into lines of text. All columns but the last
// are filled up to the longest name of all reels: "LONGERNAME" has ten letters, so "W" gets nine
// spaces, although its own reel has no name longer than "L1".
TEST(DemoHookText, AlignsTheSymbolsInColumns)
{
    auto reels = make<List<Ref<List<Text>>>>();
    for (auto [top, bottom] : {std::pair{"W", "L1"}, {"LONGERNAME", "L2"}, {"SC", "L3"}})
        reels->push(make<List<Text>>(std::initializer_list<Text>{top, bottom}));
    EXPECT_EQ(TesterActions::toDemoHookString(reels), "W         ,  LONGERNAME  ,  SC\nL1        ,  L2        ,  L3");
}
