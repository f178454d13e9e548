/*
 * Plays the game against the sample server to check where the code of the modules comes from, how
 * it is replaced and that it isn't registered twice. A plain start runs the built-in modules,
 * while the scene "script-modules" or a library in the player's login data offers scripts from a
 * package. The tests tell which code runs by the coins paid for a dollar, and what happened on the
 * way by counting log lines, listeners and requests. The order matters: launch values are set
 * before start(), and the player's data on the server is changed after it, before the game gets to
 * ask for it.
 */
#include "tests/journeys/Journey.h"

#include "ApplicationRestartHelper.h"
#include "common/tasks/ITask.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ScriptingUtils.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/UserPm.h"
#include "pm/scripts/ModulesInitTask.h"
#include "sample/server/handlers/Buddies.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "v00/ui/slot/SlotRoomContextBase.h"
#include "v00/ui/slot/rooms/SlotsRoomContextFactory.h"

#include <fstream>

namespace {
// The price of a dollar works as a fingerprint of the running code: the built-in modules leave it
// at 100,000 coins, the package "generous" doubles it to 200,000 and "generous-2" triples it to
// 300,000.
struct Modules : Journey {
    static constexpr const char* kPackage = "modules/generous.starpak";
    // How many coins the sample server pays for a dollar.
    static constexpr double kCoinsForDollar = 100'000;

    // Needs UserPm::instance, so call it after the lobby has been reached.
    static double coinsForDollar() { return UserPm::instance->getCoinsForDollars(1); }
    static int listenersOf(const char* hook) { return ScriptingUtils::getAspectSignal(hook)->listenerCount(); }
    // Starts from the running binary, which /proc/self/exe links to, so the path doesn't depend on
    // the working directory.
    static std::filesystem::path served(const std::string& name)
    {
        return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "served/modules" / (name + ".starpak");
    }
    void restart()
    {
        // Counted before the request, because the line of an earlier start is still in the log and
        // would end the wait at once.
        int starts = logged("Starting Modules Main");
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
        waitUntil("the modules", [&] { return logged("Starting Modules Main") > starts; });
        waitForLobby();
    }
    // Closes the error popup with "TRY AGAIN". The start succeeds this time.
    void tryAgain()
    {
        // Another popup may cover the button. It is closed first, with a second for the screen to
        // change, in up to five rounds.
        for (int i = 0; i < 5 && !canTap("'TRY AGAIN"); ++i, wait(1000))
            if (canTap("closeButton"))
                tap("closeButton");
        tap("'TRY AGAIN");
        waitForLobby();
    }
};
} // namespace

TEST_F(Modules, AreBuiltInAndShowPlayersNoMessage)
{
    start();
    bool sawNotice = false;
    // The notice may be gone again by the time the player's model exists, so the screen is checked
    // at every poll and one sighting is enough.
    waitUntil("the model of the player", [&] {
        sawNotice |= sees("'Modules");
        return UserPm::instance && UserPm::instance->user;
    });
    waitForLobby();
    EXPECT_FALSE(sawNotice);
    EXPECT_EQ(ModulesInitTask::ScriptDisableReason, "Server response was null");
    EXPECT_EQ(coinsForDollar(), kCoinsForDollar);

    // Now the server does offer scripts, but the host variable has to win. The developer is told
    // so by the notice that the player above must not see, and the package isn't even requested.
    launchValues = {{"modules.path", "native"}, {"playersAreDevelopers", "true"}};
    start("script-modules");
    waitFor("'Scripted Modules DISABLED - Host Vars");
    waitForLobby();
    EXPECT_EQ(server.timesAsked(std::string("/local-file/") + kPackage), 0);
}

TEST_F(Modules, CanBeScriptsThatAreReloadedWhileTheGameRuns)
{
    start("script-modules");
    waitForLobby();
    EXPECT_TRUE(ModulesInitTask::isScriptMode());
    EXPECT_EQ(coinsForDollar(), 2 * kCoinsForDollar);
    // Read after the call of coinsForDollar() above. The one call after the reload must then raise
    // it by exactly one: the static member has to keep its value through the reload, and a second
    // listener would count twice.
    int asked = RaraUtils::getStaticMember("modules.Generous", "asked").toInt(), reloads = 0;
    ScriptingUtils::registerAspect("Class_Reload_modules.Generous", {UserPm::instance, [&] { ++reloads; }});

    game.player["modules"]["master"] = "generous-2";
    turn(&ModulesInitTask::performReload);
    waitFor("'Reloaded 'generous-2'");
    picture("modules reloaded");
    EXPECT_EQ(coinsForDollar(), 3 * kCoinsForDollar) << "the existing listener runs the new code";
    EXPECT_EQ(RaraUtils::getStaticMember("modules.Generous", "asked").toInt(), asked + 1);
    EXPECT_EQ(reloads, 1);
    // A reload swaps the code under the existing listeners. It doesn't run the main function of
    // the modules again, which would register them a second time.
    EXPECT_EQ(logged("Starting Modules Main"), 1);
    closePopups();

    // A reload that fails must end visibly: the error appears and the loading message goes away,
    // so the player isn't left waiting.
    server.behave({{"what", "scriptPakFacade.getModuleLibraryById"}, {"how", "error"}});
    allowError("");
    turn(&ModulesInitTask::performReload);
    waitFor("'Reload failed");
    waitUntilGone("'Loading Modules...");
    closePopups();

    // A correct answer in every way but one: its URL is a path on this device. Without the
    // environment "localdev", which the next test sets, it is refused and the code of "generous-2"
    // stays in use.
    auto library = sample::wire("U53h", {{"masterPakUrl", served("generous").string()}});
    server.behave({{"what", "scriptPakFacade.getModuleLibraryById"}, {"how", "rubbish"},
        {"body", sample::Json{{"success", true}, {"data", library}}.dump()}});
    turn(&ModulesInitTask::performReload);
    waitFor("'the server names a file of this device");
    EXPECT_EQ(coinsForDollar(), 3 * kCoinsForDollar);
}

TEST_F(Modules, OfADeveloperAreReloadedWhenTheirFileChanges)
{
    namespace fs = std::filesystem;
    auto file = folder / "modules.starpak";
    fs::create_directories(folder);
    fs::copy_file(served("generous"), file);
    // Moves the file's time five seconds past the old one after writing. Two quick writes could
    // otherwise end up with the same time and the change would go unnoticed. The second save
    // starts from the time set by the first, so it is later again.
    auto save = [&](const std::function<void()>& write) {
        auto before = fs::last_write_time(file);
        write();
        fs::last_write_time(file, before + std::chrono::seconds(5));
    };
    // The library names a file of this device, which is accepted here because the environment is
    // "localdev".
    auto begin = [&] {
        start();
        game.player["bootLogin"] = {{"moduleLibrary", sample::wire("U53h", {{"masterPakUrl", file.string()}})}};
    };
    launchValues["environment"] = "localdev";
    begin();
    tap("languageButton_0");
    waitForLobby();
    EXPECT_EQ(coinsForDollar(), 2 * kCoinsForDollar);

    expectError("The modules were not reloaded");
    // The broken file must be reported without ending the watch, since the next save has to be
    // picked up without a restart.
    save([&] { std::ofstream(file) << "half a package"; });
    waitUntil("the error about the module", [&] { return logged("The modules were not reloaded") > 0; });
    save([&] { fs::copy_file(served("generous-2"), file, fs::copy_options::overwrite_existing); });
    waitUntil("the new code", [&] { return coinsForDollar() == 3 * kCoinsForDollar; });
    // Leaves time for a change to be noticed twice by mistake. Two are expected: the broken file
    // and the good one.
    wait(3000);
    EXPECT_EQ(logged("Module file locally changed"), 2);

    // The name is the whole file name of the package with a suffix, here
    // "modules.starpak_enabled.txt". It is written before the next start, whose recorded reason
    // then refers to it.
    std::ofstream(file.string() + "_enabled.txt") << "true\n";
    begin();
    waitForLobby();
    EXPECT_EQ(ModulesInitTask::ScriptDisableReason, "Local dev status file");
}

TEST_F(Modules, CanBeLoadedOneByOneOrWhileTheGameRuns)
{
    expectError("Module directory app:/assets/bundled/modules does not exists");
    start("script-modules");
    // The modules in "each" replace the common package, which is why that package must not be
    // requested below. Setting "master" later makes the reload use a whole package again.
    game.player["modules"].update({{"each", {"entry", "economy"}}, {"runtime", sample::Json::array({"greeting"})}});
    waitForLobby();
    EXPECT_EQ(coinsForDollar(), 2 * kCoinsForDollar);
    EXPECT_EQ(server.timesAsked(std::string("/local-file/") + kPackage), 0);

    game.player["modules"]["master"] = "generous-2";
    turn(&ModulesInitTask::performReload);
    waitFor("'Reloaded");
    EXPECT_EQ(coinsForDollar(), 3 * kCoinsForDollar);

    waitUntil("the message of the script", [&] { return logged("Greetings from the server") > 0; }, 70'000);
    // Waits for another minute after the first message to show that it isn't repeated.
    wait(61'000);
    EXPECT_EQ(logged("Greetings from the server"), 1);
}

TEST_F(Modules, AScriptThatAlwaysFailsIsOnlyReportedAFewTimes)
{
    start();
    waitForLobby();
    expectError("out of order");
    // The hook runs after a response is processed, so it fails again and again while the game
    // talks to the server.
    ScriptingUtils::registerAspect(
        "OrvixRPC.processResponse.after", {clock, [](Ref<AspectJoinPoint>) { throw Error("out of order"); }});
    auto reported = [&] { return server.timesAsked("redshiftEventFacade.logEvent"); };
    int before = reported();
    // The first 15 seconds must bring at least one report. In the next 15 the count has to stand
    // still, though the listener is still registered and failing.
    wait(15'000);
    EXPECT_GT(reported(), before);
    int all = reported();
    wait(15'000);
    EXPECT_EQ(reported(), all);
}

TEST_F(Modules, RegisterNothingTwiceAfterARestart)
{
    for (auto* scene : {"", "script-modules"}) {
        start(scene);
        waitForLobby();
        auto registered = [] {
            return std::vector{listenersOf("OrvixRPCObject.Aspect.315"), listenersOf("OrvixRPC.onAttemptTimeout"),
                listenersOf("UserPm.factorizeCoinsByPlayerSeniority"),
                listenersOf("BootSpriteHelper.onUncaughtErrorEvent"),
                SlotRoomContextBase::createContextBeansSignal()->listenerCount()};
        };
        auto before = registered();
        // The third count depends on the scene: *scene is the first character, which is zero for
        // "", so the coin hook has no listener with the built-in modules and one with the scripts.
        EXPECT_EQ(before, (std::vector{1, 1, *scene ? 1 : 0, 1, 1}));
        // With two restarts, a listener that is added at each start and not removed would show up
        // as 3 instead of 1.
        restart();
        restart();
        EXPECT_EQ(registered(), before);
        for (auto* key : {"BuddyBase", "Devil", "Dynamite", "DollarFruit"})
            EXPECT_TRUE(SlotsRoomContextFactory::instance->contextByName()->get(key)) << key;
    }
    EXPECT_EQ(server.timesAsked(std::string("/local-file/") + kPackage), 1)
        << "afterwards, the package is on the device";
}

TEST_F(Modules, EveryViewForClipsIsRegisteredOnceEvenAfterARestart)
{
    // A count of 0 means that nothing sets up clips of this view, and 2 that each of them would be
    // set up twice.
    auto expectOneEach = [](const char* when) {
        for (auto* view : {"PagedButtonView", "Marquee", "PlayerVipView", "DynamicAsset", "UserBalanceView",
                 "FacebookConnectButton", "CurrencyView", "DailyBonusDays", "DailyBonusVIP", "LobbyBonusArea2",
                 "Bonus_Area_Vaults_Init", "Clip_With_Toggle_Button", "ScheduledBonusView", "Scheduled_Bonus_Indicator",
                 "ChallengeView", "PrizeQuestPopupButton", "PrizeQuestView", "StickerAlbumButton", "StickerAlbumView",
                 "StickerViews", "TimeProgressiveJackpot", "BonusFleetView", "ClubButton", "ClubGroupView",
                 "PlayerDetailsView", "BuddyView", "AttackCardUpgradeHintView", "MirtazGemsView",
                 "AttackCardsDailySaleView", "ConnectToUserByTokenButton"})
            EXPECT_EQ(RaraClipSharedSignal::getSignal(Text(view) + ".InitRequest")->listenerCount(), 1)
                << view << " " << when;
    };
    start();
    waitForLobby();
    expectOneEach("at the first start");
    restart();
    expectOneEach("after a restart");
}

TEST_F(Modules, ADamagedPackageIsNotRunAndThePlayerCanTryAgain)
{
    allowError("");
    server.behave({{"what", kPackage}, {"how", "wrong"}, {"chance", 1}});
    start("script-modules");
    // "applicative=false" stands for a package that couldn't be loaded, so the main function must
    // not have started. The next test gets "true", because there the code of the modules itself
    // fails.
    waitUntil(
        "the error about the modules", [&] { return logged("Error initializing modules (applicative=false)") > 0; });
    wait(1000);
    picture("damaged modules");
    EXPECT_GT(logged("CRC Mismatch"), 0);
    EXPECT_EQ(logged("Starting Modules Main"), 0);

    // The server has to deliver well again before the button is tapped, or the new start would
    // meet the same damage.
    server.behave({{"what", kPackage}, {"how", "well"}});
    tryAgain();
    EXPECT_EQ(coinsForDollar(), 2 * kCoinsForDollar);
}

TEST_F(Modules, AnEntryThatFailsIsTriedAgainFromTheStart)
{
    allowError("");
    launchValues["modulesFail"] = "true";
    start("script-modules");
    game.player["modules"]["master"] = "failing";
    waitUntil(
        "the error about the modules", [&] { return logged("Error initializing modules (applicative=true)") > 0; });
    wait(1000);
    picture("failed modules");
    EXPECT_GT(logged("The modules are out of order"), 0);

    // Trying again doesn't launch the game anew, so the value must be removed from the running
    // game as well as from the launch values.
    launchValues.erase("modulesFail");
    HostVarsManager::clearProperty("modulesFail");
    tryAgain();
    // The entry has run twice by now. A listener left over from the failed run would make this 2.
    EXPECT_EQ(listenersOf("OrvixRPCObject.Aspect.315"), 1);
}

TEST_F(Modules, ALibraryWithoutAPackageIsAnErrorUntilItIsCorrected)
{
    expectError("The module library contains no package");
    start();
    game.player["bootLogin"] = {{"moduleLibrary", sample::wire("U53h")}};
    waitFor("'TRY AGAIN");
    // Taken back before the taps, so that the login of the next try no longer contains the empty
    // library.
    game.player.erase("bootLogin");
    for (int tries = 0; tries < 3; ++tries)
        tap("'TRY AGAIN");
    waitForLobby();
}

// Other code calls these functions by name. So the compiler doesn't notice if a name has changed.
TEST_F(Modules, RegisterTheirSharedFunctionsAndReportSpinsInMirtaz)
{
    device = kUprightPhone;
    launchValues["brand"] = "mirtaz";
    start();
    sample::teamOf(game)["byChance"] = false;
    waitForRoom();
    wait(4000);
    spin("loss");
    waitUntilAtRest();
    // Keyed by name, so a later report replaces an earlier one of the same event. If no spin was
    // reported, the lookup below yields an empty value and the comparison fails.
    std::map<std::string, sample::Json> reports;
    for (auto& report : sent("redshiftEventFacade.logEvent"))
        reports[report["eventName"]] = report;
    EXPECT_EQ(reports["client_spin"]["number4"], 48) << "the frame rate";
    EXPECT_FALSE(reports.contains("client_spin_error"));

    // These names must hold plain values. Null means that nothing is registered under the name,
    // and a Callable that a function was stored where its result is expected.
    for (Text name : {"coinsForOneDollar", "currentLevelNumber", "energy", "gems", "introClipPakUrl",
             "isBetPossibleByEnergy", "seniorityCoinFactor", "slotRoomId", "teamId", "teamName",
             "teamSeniorityCoinFactor", "topBarPakUrl", "bottomBarPakUrl", "totalBetList", "spinError"}) {
        Value value = SharedMap::getValue("Mirtaz." + name);
        EXPECT_FALSE(value.isNull() || value.as<Callable>()) << name.str();
    }
    EXPECT_EQ(
        SharedMap::getValue("Mirtaz.topBarPakUrl"), Value("gpu/brand/mirtaz/lobby/top-bar-mirtaz-progressbar.starpak"));
    EXPECT_FALSE(SharedMap::getValue("SideBar.entries").isNull());
    EXPECT_TRUE(SharedMap::invoke("Mirtaz.createResetBuddyTeamTask").as<ITask>());
    // The outer array is the list of arguments, so the function gets one argument, an empty array.
    EXPECT_TRUE(SharedMap::invoke("Mirtaz.createSnagIncidentsTask", arrayOf(make<Array>())).as<ITask>());

    auto source = as<RaraClip>(find("_spinButton"));
    // Starting from 10, adding 25.9 must give 35: the fraction is dropped, as rounding the sum of
    // 35.9 would give 36.
    for (auto [amount, add] : {std::pair{"Mirtaz.energy", "Mirtaz.addToEnergy"}, {"Mirtaz.gems", "Mirtaz.addToGems"}}) {
        turn([&] {
            SharedMap::setValue(amount, 10);
            SharedMap::invoke(add, arrayOf(25.9, source));
        });
        wait(3000);
        EXPECT_EQ(SharedMap::getValue(amount), Value(35)) << amount;
    }
    // Neither the launcher's signal nor the key may change the amount, which stays at the 35 from
    // the loop.
    turn([&] { RaraClipSharedSignal::getSignal("Test_Energy_Launcher")->dispatch(source); });
    press("`");
    wait(3000);
    EXPECT_EQ(SharedMap::getValue("Mirtaz.energy"), Value(35));

    // Popups that are still open would satisfy the wait below before the profile has appeared.
    closePopups();
    turn([] { SharedMap::invoke("PlayerProfilePopup.Show", arrayOf(UserPm::instance->user->id)); });
    waitUntil("the player's profile", [&] { return BaseMessagePopup::hasOpenModalWindow(); });
}
