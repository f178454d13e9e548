// The whole program with the sample art, from nothing to the greeting, and a player who touches what asks for it.

#include "tests/client/StartFixture.h"

// Runs the complete start against the sample server with the built sample art instead of the stubs
// of StartTest. It plays the user by finding named objects on the window's gpu stage and touching
// them.
struct StartJourney : StartTest {
    // Not installed with the program.
    const std::string script = "gpu/brand/orvanta/lobby/welcome.starpak";
    const std::string art = "gpu/core/application/commons.starpak";

    void SetUp() override
    {
        StartTest::SetUp();
        namespace fs = std::filesystem;
        // The built assets are found beside the running test program, whatever the working
        // directory is. The answers copied below are relative to the working directory.
        fs::path built = fs::read_symlink("/proc/self/exe").parent_path() / "assets", here = path;
        // StartTest::SetUp has already written a stub font and a stub splash here. With these
        // options, fs::copy fails on a file that exists, so the folder has to go first.
        fs::remove_all(here / "application/assets");
        fs::copy(built, here / "application/assets", fs::copy_options::recursive);
        fs::copy(built / "bundled/assets", here / "server", fs::copy_options::recursive);
        fs::copy(built.parent_path() / "served", here / "server", fs::copy_options::recursive);
        fs::remove_all(here / "answers");
        fs::copy("tests/client/answers", here / "answers");
        Application::the().invoke(make<List<Text>>());
        // start() writes these values into the settings file, so they must be complete before it
        // is called.
        launchValues += R"(, "staticApplicationUrl": ")" + server.address() + "\"";
    }
    static Ref<DisplayObject> find(const Text& name, const Ref<DisplayObject>& in)
    {
        // An invisible object ends the search of its whole branch, even if a child has the name. A
        // null object, such as the gpu stage before it is started, simply isn't a match.
        if (!in || !in->visible() || in->name() == name)
            return in && in->visible() ? in : nullptr;
        if (auto all = as<Container>(in))
            for (auto& child : all->children())
                if (auto found = find(name, child))
                    return found;
        return nullptr;
    }
    // Time passes while it is waited for: fast where nobody will answer.
    bool appears(const Text& name, double step = 50)
    {
        // The clock moves before each look, so that timers can run out while the test waits.
        return comes([&] { return clock->advance(step), bool(find(name, window->gpu)); });
    }
    void touch(const Text& name)
    {
        // The object must be visible now, because a null result isn't checked. The touch goes to
        // the middle of its bounds on the stage: a box of 40 by 20 at 100,50 is touched at 120,60.
        auto place = find(name, window->gpu)->getBounds(window->gpu);
        for (auto phase : {TouchPhase::Began.ref(), TouchPhase::Ended.ref()}) {
            window->gpu->reportTouch(1, phase, {place.x + place.width / 2, place.y + place.height / 2});
            clock->advance(100);
        }
    }
};

TEST_F(StartJourney, LeadsToTheGreetingOnceTheServerIsBack)
{
    std::vector<std::string> call{"error", "rubbish", "never", "status"},
        file{"rubbish", "never", "status", "cut", "wrong"};
    struct {
        std::string what;
        std::vector<std::string> ways;
        // The game can do without the time, and tells nobody.
        std::string timeFails;
    } steps[] = {
        {"mobileLobbyFacade.bootLogin", call, "rubbish"},
        {"mobileLobbyFacade.loginToApplication", call, "never"},
        {"/zipped/lobby-rooms.json", file, "status"},
        {"/zipped/asset-versions.json", file, "late"},
        {"/local-file/" + script, file, "error"},
        {"/local-file/" + art, file, "error"},
    };
    for (auto& [what, ways, timeFails] : steps) {
        auto behave = [&, what = what](
                          const std::string& how) { server.behave({{"what", what}, {"how", how}, {"times", 1000}}); };
        server.behave({{"what", "/get-server-time"}, {"how", timeFails}});
        // The first failure has to be set before the start or restart below, or the first request
        // could succeed and no popup would come.
        behave(ways[0]);
        // Nothing is kept of the start before.
        Directories::the().storage = path + "/storage of " + what.substr(what.rfind('/') + 1);
        if (what == steps[0].what)
            start();
        else
            turn([] { ApplicationRestartHelper::requestRestart("test"); });
        // Each round expects the popup of one failure, prepares the next one and only then closes
        // the popup, because closing it leads to the next attempt. With four ways there are four
        // popups. After the last one nothing but "well" is set, so the greeting can appear.
        for (size_t i = 0; i < ways.size(); ++i) {
            ASSERT_TRUE(appears("closeButton", 300)) << what << ": " << ways[i];
            behave("well");
            if (i + 1 < ways.size())
                behave(ways[i + 1]);
            touch("closeButton");
        }
        ASSERT_TRUE(appears("greeting")) << what;
    }
}
