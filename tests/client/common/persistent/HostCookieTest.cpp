/*
 * Checks that host cookies keep their values in the storage folder, and that a folder which cannot
 * be written leads to a log entry instead of an error. The fixture starts with an empty folder
 * named after the process id, so parallel runs stay apart, and empties the log last.
 */
#include "common/persistent/HostCookie.h"

#include "common/persistent/HostCookieManager.h"
#include "common/utils/LocalDevUtils.h"
#include "platform/files/Directories.h"
#include "tests/client/Launched.h"

#include <filesystem>

struct Cookies : Launched {
    std::string folder = testing::TempDir() + "cookies" + std::to_string(::getpid());

    void SetUp() override
    {
        std::filesystem::remove_all(folder);
        auto directories = make<Directories>();
        directories->storage = folder;
        Directories::install(directories);
        // The app cookie is shared by the whole process, so it is closed before the launch uses
        // the new folder.
        HostCookieManager::getAppCookie()->close();
        Launched::SetUp();
        logged();
    }
    void TearDown() override
    {
        Launched::TearDown();
        std::filesystem::remove_all(folder);
        Directories::install(nullptr);
    }
};

TEST_F(Cookies, OutliveTheProcess)
{
    auto cookie = make<HostCookie>("Test");
    cookie->write("muted", false);
    // Null counts as absent: read() falls back to the default 5.
    cookie->write("nothing", nullptr);
    cookie->close();
    cookie = make<HostCookie>("Test");
    EXPECT_EQ(cookie->read("muted", true), Value(false));
    EXPECT_EQ(cookie->read("nothing", 5), Value(5));
    EXPECT_FALSE(cookie->hasValue("nothing"));
    EXPECT_FALSE(make<HostCookie>("Test", "/other")->hasValue("muted"));

    // The reset goes through a second object, yet the one already open sees it.
    make<HostCookie>("Test")->reset();
    EXPECT_FALSE(cookie->hasValue("muted"));
    EXPECT_EQ(logged(), "");
}

TEST_F(Cookies, FailHarmlessly)
{
    auto directories = make<Directories>();
    // A device is no folder, so nothing can be created below it.
    directories->storage = "/dev/null";
    Directories::install(directories);
    auto cookie = make<HostCookie>("Broken");
    cookie->write("volume", 0.5);
    EXPECT_EQ(cookie->read("key", 5), Value(5));
    EXPECT_NE(logged().find("Failed to write host cookie: volume, 0.5 "), std::string::npos);
}

TEST_F(Cookies, NameTheDeveloperOnHisOwnMachineOnly)
{
    HostCookieManager::getAppCookie()->write("Developer.Name", "Ann");
    EXPECT_EQ(LocalDevUtils::getCurrentDeveloperName(), nullptr);
    launch("LocalDev");
    EXPECT_TRUE(LocalDevUtils::isDeveloper("Ann"));
}
