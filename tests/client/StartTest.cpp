// Tests the start of the game, from its first object to the game controller.

#include <malloc.h>

#include "tests/client/StartFixture.h"

#include "ApplicationContextHelper.h"
#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "common/ApplicationExecution.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "runtime/Context.h"
#include "ui/application/ApplicationSplashScreen.h"

TEST_F(StartTest, RunsItsStepsInOrderAndFewerAfterARestart)
{
    // Other tests in the same process have raised the id as well, so only the difference means
    // something.
    int run = ApplicationExecution::id;
    start();
    ASSERT_TRUE(hasStarted()) << logged();
    EXPECT_EQ(application->steps, "first log size cache splash test environment query context ");
    EXPECT_EQ(ApplicationExecution::id, run + 1);

    application->steps.clear();
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    ASSERT_TRUE(hasStarted()) << logged();
    // The first initialization, the gpu test and the environment belong to the process and aren't
    // repeated. The login is, which makes two logins in total.
    EXPECT_EQ(application->steps, "log size cache splash query context ");
    EXPECT_EQ(ApplicationExecution::id, run + 2);
    EXPECT_EQ(logins(), 2);
    EXPECT_FALSE(application->visible());
    EXPECT_EQ(application->numChildren(), 1);
}

// Counts the threads, the open files and the allocated memory of this process. Listing the open
// files opens one itself, which doesn't matter because it is part of both measurements that are
// compared.
static std::map<std::string, int> resources()
{
    auto countIn = [](const char* path) {
        return int(std::ranges::distance(std::filesystem::directory_iterator(path)));
    };
    return {{"threads", countIn("/proc/self/task")}, {"open files", countIn("/proc/self/fd")},
        {"kilobytes", int(mallinfo2().uordblks / 1024)}};
}

TEST_F(StartTest, LeaksNothingAfterARestart)
{
    start();
    ASSERT_TRUE(hasStarted()) << logged();
    std::map<std::string, int> before, resourcesBefore;
    // Loads and file work that are still running would make the counts depend on the moment, so
    // both measurements wait until there are none.
    auto isAtRest = [] {
        auto living = Lives::census();
        return living["platform.http.HttpLoad"] == 0 && living["platform.files.FileWork"] == 0;
    };
    for (int restart = 1; restart <= 100; ++restart) {
        turn([] { ApplicationRestartHelper::requestRestart("test"); });
        ASSERT_TRUE(hasStarted()) << logged();
        // Whatever the first runs create once and keep is in this measurement, so it doesn't look
        // like a leak later. The 97 restarts after it are what is tested.
        if (restart == 3) {
            ASSERT_TRUE(waitUntil(isAtRest));
            before = Lives::census();
            // Spread over 97 restarts, the 1000 kilobytes allow about 10 for each. A larger steady
            // leak still fails, and threads and open files get no allowance.
            resourcesBefore = resources();
            // The allocator may keep this much unused memory.
            resourcesBefore["kilobytes"] += 1000;
        }
    }
    ASSERT_TRUE(waitUntil(isAtRest));
    // An object that each run leaks would be counted 97 times here. On a busy machine, a few objects are created or
    // freed later.
    for (auto& [name, count] : Lives::census())
        EXPECT_LE(count, before[name] + 20) << name;
    // The classes above may grow by 20 objects, well below the 97 of a steady leak. A class that
    // wasn't there before counts from 0.
    for (auto& [name, count] : resources())
        EXPECT_LE(count, resourcesBefore[name]) << name;
}

TEST_F(StartTest, KeepsTheLogOfTheRunBefore)
{
    write("storage/logs/log.txt", "an old line");
    start();
    ASSERT_TRUE(hasStarted());
    EXPECT_EQ(folder->resolve("storage/logs/log_prev.txt")->readText(), "an old line");
    // The old log was moved, not copied: the new one begins without its lines.
    EXPECT_EQ(logged().find("an old line"), std::string::npos);
}

TEST_F(StartTest, ARestartDuringTheStartAbandonsIt)
{
    // Holds the answer back for 300 milliseconds, so that the restart falls between the first
    // login and its answer.
    server.behave({{"what", "mobileLobbyFacade.bootLogin"}, {"how", "late"}, {"ms", 300}});
    start();
    ASSERT_TRUE(waitUntil([&] { return logins() == 1; }));
    turn([] { ApplicationRestartHelper::requestRestart("test"); });
    ASSERT_TRUE(hasStarted());
    // Waits in real time for longer than the delay, and then lets the loop run, so that an answer
    // to the abandoned login would have its chance to do harm.
    std::this_thread::sleep_for(std::chrono::milliseconds(400));
    for (int i = 0; i < 20; ++i)
        Loop::the().step();
    // The first and the last place are the same, so the context was created once. If the abandoned
    // start had gone on, there would be a second one.
    EXPECT_EQ(application->steps.find("context"), application->steps.rfind("context"));
}

TEST_F(StartTest, ContinuesFromTheProgressOfTheBootSplash)
{
    start();
    // The child is the boot splash, whose progress is read below. The clock stands still until
    // then, so the count begins at 0.
    ASSERT_TRUE(waitUntil([&] { return application->numChildren() == 1; }));
    // The progress of the boot splash reaches 20 between 3900 and 3950 milliseconds and stays
    // there, however long it takes after that.
    struct {
        int milliseconds, percentage;
    } cases[] = {{0, 0}, {2000, 10}, {3900, 19}, {3950, 20}, {4000, 20}, {9000, 20}};
    int passed = 0;
    for (auto [milliseconds, percentage] : cases) {
        // The times in the table are counted from the beginning, but the clock needs the step from
        // the row before: 2000, then 1900, 50, 50 and 5000.
        clock->stall(milliseconds - std::exchange(passed, milliseconds));
        window->native->enterFrame();
        EXPECT_EQ(application->ORVANTA_BOOT_PERCENTAGE, percentage) << milliseconds;
    }
    ASSERT_TRUE(hasStarted());
    EXPECT_FALSE(application->visible());
    // The next splash goes on from the 20 percent already shown, so the bar doesn't jump back.
    EXPECT_GE(ApplicationSplashScreen::instance->getReflectedProperty("currentProgress").toNumber(), 20);
}

// ---- The splash ----

struct SplashOverrideTest : StartTest {
    // Names the given file as the override in the app's cookie and expects the game to start with
    // the splash of its own brand instead. The cookie has to be written before the start, which
    // reads it, and is reset at the end so that no later test finds the override.
    void fallsBackFrom(Ref<Bytes> file)
    {
        folder->resolve("storage/season.starpak")->write(file);
        auto store = HostCookieManager::getAppCookie();
        store->write(ApplicationSplashScreen::OVERRIDE_COOKIE_FILE, Text(path + "/storage/season.starpak"));
        store->write(ApplicationSplashScreen::OVERRIDE_COOKIE_DATE, 1);
        start();
        EXPECT_TRUE(hasStarted()) << logged();
        EXPECT_TRUE(ApplicationSplashScreen::pakName.startsWith("gpu/brand/orvanta/"));
        store->reset();
    }
};

TEST_F(SplashOverrideTest, FallsBackToItsOwnSplashWhenTheOverrideIsBroken) { fallsBackFrom(make<Bytes>("no package")); }

TEST_F(SplashOverrideTest, FallsBackToItsOwnSplashWhenTheOverrideHasNone)
{
    // This package can be read but has no splash clip in it, unlike the broken file above. SetUp
    // has already packed the game's own splash, so changing the description doesn't harm it.
    write("art/package.txt", "clip Other as=Other\n    frame\n");
    fallsBackFrom(describePackage(path + "/art").write());
}

TEST_F(StartTest, SaysSoWhenThereIsNoSplash)
{
    // Without the installed art there is nothing to fall back to, so the start must end with a
    // message in the log.
    folder->resolve("application/assets/bundled/assets")->remove();
    start();
    EXPECT_TRUE(waitForLog("#MOBILE_APP_INIT_FAILED#_error=The splash screen can't be loaded")) << logged();
}

TEST_F(StartTest, GoesOnWhenItsFoldersCantBeCreated)
{
    // A file stands where a folder would be needed, so the folders for storage and cache can't be
    // created below it.
    write("in the way", "");
    Directories::the().storage = Directories::the().cache = path + "/in the way/storage";
    start();
    // The recorded steps are watched instead of the log, because hasStarted() looks into the usual
    // storage folder, which isn't in use here.
    EXPECT_TRUE(waitUntil([&] { return application->steps.ends_with("context "); })) << application->steps;
}

// ---- The launch configuration ----

TEST_F(StartTest, ShowsWhatIsWrongWithTheLaunchConfiguration)
{
    // The first three have one unknown name each, and the last one lacks the platform and the
    // brand.
    for (auto* values : {R"("environment": "moon", "platform": "ANDROID", "brand": "orvanta")",
             R"("environment": "dev", "platform": "FRIDGE", "brand": "orvanta")",
             R"("environment": "dev", "platform": "ANDROID", "brand": "nobody")", R"("environment": "dev")"}) {
        launchValues = values;
        // A new application has an empty list of steps, so the steps of one round can't be taken
        // for those of another.
        application = make<WatchedApplication>();
        int before = window->native->numChildren();
        start();
        // One of the two new children is the application itself, which start() adds. The other one
        // comes from the failed start.
        EXPECT_EQ(window->native->numChildren(), before + 2) << values;
        Text file = folder->resolve("documents/orvanta-boot-error.txt")->readText();
        EXPECT_TRUE(file.contains("Error Loading File, reason: ")) << file.str();
        EXPECT_EQ(application->steps, "") << "the subclass can't start without settings";
        window->native->removeChildren();
    }
}

// ---- The boot login ----

TEST_F(StartTest, TellsTheServerWhoStarts)
{
    // The user id is kept in the cookie of the app, so it has to be there before the start that
    // sends it.
    HostCookieManager::getAppCookie()->write("USER_ID", 4711);
    start();
    ASSERT_TRUE(hasStarted());
    for (auto& entry : server.asked())
        if (entry.value("call", "") == "mobileLobbyFacade.bootLogin") {
            auto& sent = entry["parameters"];
            EXPECT_EQ(sent["$"], "ItW1");
            EXPECT_EQ(sent["userId"], 4711);
            // The launch values say ANDROID and 1.0.0, but in the dev environment the login sends
            // these instead.
            EXPECT_EQ(sent["platform"], "EMULATOR");
            EXPECT_EQ(sent["version"], "1000.0.0");
        }
    HostCookieManager::getAppCookie()->reset();
}

TEST_F(StartTest, LogsInOnceTheServerIsBack)
{
    // Each entry spoils one login, so the fourth is the first to get a proper answer.
    for (auto* how : {"error", "error", "rubbish"})
        server.behave({{"what", "mobileLobbyFacade.bootLogin"}, {"how", how}});
    start();
    // The package of the error popup is missing here. So the game doesn't ask the player, but tries again after a
    // while.
    for (int failures : {1, 2}) {
        // Looks for as many popup errors as there were failures. Each search begins after the last
        // hit. When nothing is found, npos + 1 wraps around to 0, so with one error in the log and
        // two expected, the result is 0 and the wait goes on.
        ASSERT_TRUE(waitUntil([&] {
            std::string log = logged();
            size_t at = 0;
            for (int i = 0; i < failures; ++i)
                at = log.find("Error loading popup: ", at) + 1;
            return at > 0;
        })) << logged();
        // The next attempt waits for the game's clock, so it doesn't come until the test moves it.
        clock->advance(5000);
    }
    // An unreadable answer is ignored. The next attempt follows when the time for this one is over.
    ASSERT_TRUE(waitForLog("ignoring this response")) << logged();
    clock->advance(5000);
    EXPECT_TRUE(hasStarted()) << logged();
    EXPECT_EQ(logins(), 4);
}

TEST_F(StartTest, AFailureAfterTheLoginDoesNotRepeatTheLogin)
{
    // The error is thrown in a step that follows the login. It must be reported as a failed start
    // and not be taken for a failed login, which would be tried again.
    application->failure = "a broken step";
    start();
    EXPECT_TRUE(waitForLog("#MOBILE_APP_INIT_FAILED#_error=Task Failed:\na broken step"));
    EXPECT_TRUE(waitForLog("Uncaught Error Intercepted!"));
    EXPECT_EQ(logged().find("BOOT_LOGIN_ERROR"), std::string::npos);
}

TEST_F(StartTest, StaysWhereItIsWhenItsVersionIsTooOld)
{
    server.behave(
        {{"what", "mobileLobbyFacade.bootLogin"}, {"how", "error"}, {"message", "###VERSION_NOT_SUPPORTED###"}});
    start();
    EXPECT_TRUE(waitForLog("Application Version is not supported")) << logged();
    // Twelve times the 5000 milliseconds after which other failures are tried again. The count
    // stays at one, so this error ends the attempts.
    clock->advance(60000);
    EXPECT_EQ(logins(), 1);
    EXPECT_EQ(logged().find("BOOT_LOGIN_ERROR"), std::string::npos);
}

TEST_F(StartTest, ReadsTheSpecialDataBeforeTheNextStep)
{
    for (auto* scripts :
        {"", R"(, "bootScripts": [{"$": "L4D5", "level": "Boot", "pakUrl": "http://127.0.0.1:1/a.starpak"}])"}) {
        // The data is a list of lines, each split at its first equals sign. "no line" has none and
        // is skipped. " modules.path = a=b " gives the trimmed key and the value " a=b " with its
        // spaces. "=empty" belongs to the empty key, and the second "last" replaces the first.
        answer(R"({"$": "uOKa", "specialData": "no line\n modules.path = a=b \n=empty\nlast=1\nlast=2")"
            + std::string(scripts) + "}");
        std::string told;
        if (!*scripts)
            start();
        else
            turn([] { ApplicationRestartHelper::requestRestart("test"); });
        // The listener reads the values at the moment the signal comes, so it shows that they were
        // stored before the next step and not merely at some time during the start.
        GameSignals::instance->loadPhase->add(application, [&told] {
            for (auto* key : {"modules.path", "", "last"})
                told += "[" + HostVarsManager::getString(key).str() + "]";
        });
        ASSERT_TRUE(waitUntil([&] { return clock->advance(20), !told.empty(); })) << logged();
        EXPECT_EQ(told, "[ a=b ][empty][2]");
        ASSERT_TRUE(hasStarted());
        // The text would be twice as long if the signal had come again before the controller
        // started.
        EXPECT_EQ(told, "[ a=b ][empty][2]");
    }
}

TEST_F(StartTest, PlayersRunNoUnverifiedScripts)
{
    // The delay leaves time to change the environment after the login was sent and before its
    // answer is read.
    server.behave({{"what", "mobileLobbyFacade.bootLogin"}, {"how", "late"}, {"ms", 100}});
    answer(R"({"$": "uOKa", "bootScripts": [{"$": "L4D5", "level": "Boot", "pakUrl": ")" + server.address()
        + R"(/cloud-assets/a_1234567890.starpak"}, {"$": "L4D5", "level": "Room", "pakUrl": "b.starpak"}]})");
    start();
    ASSERT_TRUE(waitUntil([&] { return logins() == 1; }));
    // This must not be set earlier. In production, the game only logs in to servers with a certificate, and the sample
    // server has none.
    OrvixEnvironment::current = OrvixEnvironment::Production;
    EXPECT_TRUE(hasStarted()) << logged();
    EXPECT_NE(logged().find("a_1234567890.starpak is not run"), std::string::npos);
    // Both scripts are passed over before they are loaded: no request to the server mentions a
    // package.
    EXPECT_EQ(server.asked().dump().find("starpak"), std::string::npos);
}

// ---- The main context ----

class OwnBuilder : public Object, public virtual IApplicationContextBuilder {
    CLASS()
public:
    // A new, empty context for each call, so that building has nothing of its own that could fail.
    Ref<Context> buildApplicationContext() override { return make<Context>(); }
};

TEST_F(StartTest, NotifiesWaitingObjectsOfTheMainContextOnce)
{
    std::string told;
    auto wait = [&](const char* text) {
        ApplicationContextHelper::postInit({application, [&told, text] { told += text; }});
    };
    auto build = [] { return bool(ApplicationContextHelper::buildContext(make<OwnBuilder>())); };
    // This waits for a context that is never built before the restart, so its text must not
    // appear.
    wait("a restart drops it ");
    ApplicationRestartHelper::restartApplication([] {});
    wait("once ");
    EXPECT_TRUE(build());
    // The second build finds nobody waiting, because the first one has already told them.
    // Otherwise "once " would be there twice.
    EXPECT_TRUE(build());
    EXPECT_EQ(told, "once ");
    // An error in a waiting function makes the build return null instead of passing the error on
    // to the caller.
    ApplicationContextHelper::postInit([] { throw Error("no"); });
    EXPECT_FALSE(build());
}

#include "tests/client/StartTest.classes.h"
