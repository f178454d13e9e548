/*
 * Checks how applications pass events to listeners, which addresses they open, and what they
 * report about the device. The event tests use a manual application and a listener that logs what
 * it hears, and step the loop where delivery is delayed. The desktop application is tested against
 * the real system, with a script in place of the browser opener.
 */
#include "platform/application/manual/ManualApplication.h"
#include "platform/application/sdl/SdlApplication.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/files/File.h"
#include "tests/Test.h"
#include "tests/platform/Await.h"

#include <filesystem>

class ApplicationListener : public Object {
public:
    void hear(Ref<Event> event)
    {
        auto invoke = as<InvokeEvent>(event);
        log += event->type().str() + (invoke ? ":" + invoke->arguments->first().str() : "") + " ";
    }
    void fail() { throw Error("a listener's fault"); }
    void count() { ++errors; }
    // Empties the log as well, so each check sees only what came after the previous one.
    std::string heard() { return std::exchange(log, ""); }

    std::string log;
    int errors = 0;
};

struct Applications : testing::Test {
    // Declared before the application, and therefore installed before the application is made.
    Ref<ManualClock> clock = ManualClock::install();
    Ref<ManualApplication> application = make<ManualApplication>();
    Ref<ApplicationListener> program = make<ApplicationListener>();

    void listen(Ref<ApplicationListener> listener)
    {
        for (auto type : {"invoke", "activate", "deactivate", "closing"})
            application->events()->addEventListener(type, {listener, &ApplicationListener::hear});
    }
};

TEST_F(Applications, NotifyLateListenersOfTheLastInvocation)
{
    application->invoke(make<List<Text>>(std::initializer_list<Text>{"first"}));
    application->invoke(make<List<Text>>(std::initializer_list<Text>{"game://room"}));
    listen(program);
    // Adding the same listener again must not make it hear an event twice.
    listen(program);
    EXPECT_EQ(program->heard(), "") << "listeners aren't called within the call";
    Loop::the().step();
    // Both invocations came before there was a listener. Only the last one is kept, and it arrives
    // with the next step of the loop.
    EXPECT_EQ(program->heard(), "invoke:game://room ");

    auto restarted = make<ApplicationListener>(), gone = make<ApplicationListener>();
    listen(restarted);
    listen(gone);
    application->events()->removeEventListener("invoke", {gone, &ApplicationListener::hear});
    Loop::the().step();
    // Only the new listener hears the invocation. The program has had it already, and the third
    // one was removed before the step.
    EXPECT_EQ(restarted->heard() + program->heard() + gone->heard(), "invoke:game://room ");
}

TEST_F(Applications, NotifyTheirListenersInTurns)
{
    uncaughtErrors()->add(program, &ApplicationListener::count);
    // These failing listeners are added first, so the program only hears an event if the dispatch
    // goes on after an error.
    for (auto type : {"activate", "deactivate", "closing"})
        application->events()->addEventListener(type, {program, &ApplicationListener::fail});
    listen(program);
    for (auto type : {"activate", "deactivate", "deactivate", "activate", "activate", "closing"})
        application->events()->dispatchEvent(make<Event>(type));
    // The application starts out active, so the first activate changes nothing and is dropped,
    // like the repeated ones. Three events remain, each with one error.
    EXPECT_EQ(program->heard(), "deactivate activate closing ");
    EXPECT_EQ(program->errors, 3) << "the others are notified even if one listener fails";
    uncaughtErrors()->removeAll();
}

TEST_F(Applications, OpenAddressesWithoutAShell)
{
    for (auto url : {"http://a.b/?c=d&e", "MAILTO:a@b.c", "mailto:a@b.c?Subject=d&body=e", "mailto:a@b.c?subject=d&",
             "mailto:a@b.c?", "market://details?id=a", "fb://page/5"})
        application->openUrl(url);
    EXPECT_EQ(application->opened->size(), 7);
    for (auto text : {"", "--help", "/etc/passwd", "game", ":a", "1a:b", "file:///etc/passwd", "File:a", "ssh://a.b",
             "javascript:a", "mailto:a@b.c?subject=d&attach=/etc/passwd", "mailto:a@b.c?%61ttach=/etc/passwd"})
        EXPECT_THROW(application->openUrl(text), Error) << text;
    EXPECT_THROW(application->openUrl(nullptr), Error);

    std::string folder = (std::filesystem::temp_directory_path() / "browser-XXXXXX").string();
    // mkdtemp replaces the X's in folder itself, so the paths built from it below use the real
    // name.
    auto files = make<File>(mkdtemp(folder.data()));
    auto browser = files->resolve("xdg-open");
    // The script writes to another file and then renames it, so "opened" is complete as soon as it
    // exists.
    browser->writeText(
        "#!/bin/sh\nprintf %s \"$*\" > " + folder + "/part && mv " + folder + "/part " + folder + "/opened");
    std::filesystem::permissions(folder + "/xdg-open", std::filesystem::perms::owner_all);
    // Copied into a string, because setenv may invalidate the pointer that getenv returned.
    std::string path = std::getenv("PATH");
    setenv("PATH", (folder + ":" + path).c_str(), 1);
    // A shell would run the touch command and create the file "shell". The address has to arrive
    // unchanged as an argument instead.
    Text address = "https://a.b/?c=$(touch " + folder + "/shell);'\"`x`&d";
    make<SdlApplication>("game")->openUrl(address);
    // The opener runs in another process, so its file appears some time after the call.
    EXPECT_TRUE(waitUntil([&] { return files->resolve("opened")->exists(); }));
    EXPECT_EQ(files->resolve("opened")->readText(), address);
    EXPECT_FALSE(files->resolve("shell")->exists());
    setenv("PATH", path.c_str(), 1);
    files->remove();
}

TEST_F(Applications, KnowTheirDevice)
{
    auto desktop = make<SdlApplication>("com.orvanta.game");
    EXPECT_EQ(desktop->id(), "com.orvanta.game");
    EXPECT_TRUE(desktop->operatingSystem().toLower().contains("windows"));
    EXPECT_TRUE(desktop->capabilities().contains("&DP="));
    EXPECT_EQ(desktop->language().length(), 2);
    // Freed memory can be used again, so the program may grow by less than 50 MB here.
    auto block = make<Bytes>(std::vector<uint8_t>(50'000'000, 1));
    // The block is still held here, so its 50,000,000 bytes alone reach the limit.
    EXPECT_GT(desktop->privateMemory(), 50e6);
    // Doesn't end the process at once, but leaves the code in the loop, where it can be read.
    desktop->exit(3);
    EXPECT_EQ(Loop::the().exitCode(), 3);
}
