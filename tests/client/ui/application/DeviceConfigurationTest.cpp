// Tests the data that the game keeps on the device about itself, such as the id of the device.

#include "tests/client/Assets.h"

#include "common/utils/UIDUtil.h"
#include "platform/data/DateFields.h"
#include "platform/extensions/Device.h"
#include "services/device/MobileDeviceService.h"
#include "ui/application/MobileApplicationConfiguration.h"

// The tests store values in the device configuration, start the game afresh with next() and
// compare what comes back, so a value passes when it has outlived the run. Some tests put text
// straight into the configuration file or its copy in between, to imitate damage, a restored
// backup or an earlier place of storage. The phone class stands in for the platform: a test
// changes its id between two starts. The installed phone and the device service are global and are
// taken away after each test.
class NamedDevice : public DeviceInformation {
    CLASS()
public:
    Text uniqueId(bool) override { return id; }
    Text id;
};

struct DeviceConfiguration : Assets {
    void SetUp() override
    {
        Assets::SetUp();
        // In test environments, several copies of the game can run on one device, each with a file of its own.
        launch("production");
    }
    void TearDown() override
    {
        MobileWebServices::deviceService = nullptr;
        DeviceInformation::install(nullptr);
        Assets::TearDown();
    }
    // Returns the configuration that the next start of the game reads.
    Ref<MobileApplicationConfiguration> next()
    {
        restart();
        return MobileApplicationConfiguration::instance();
    }
    // Both members are set while the fixture is constructed, before SetUp runs, so the base class
    // must already have its folder by then.
    Ref<File> file = folder->resolve("storage/configuration/configuration.json");
    Ref<File> copy = folder->resolve("storage/configuration/configuration.json.copy");
};

TEST_F(DeviceConfiguration, OutlivesTheRun)
{
    auto device = next();
    EXPECT_TRUE(device->getLastLaunchedVersion().isNull());
    EXPECT_TRUE(device->getDesignersAssetsServerUrl().isNull());
    EXPECT_EQ(device->getLanguageCode(), "EN");
    EXPECT_FALSE(device->isConnectedToFacebook() || device->arePushNotificationsRegistered());
    // Reading settings creates no file. The file is needed once there is something to keep, such
    // as the id requested below.
    EXPECT_FALSE(file->exists());

    // The id is a time in milliseconds, an underscore and a UID. The 13 digits and the underscore
    // make 14 characters, so the UID begins at index 14.
    Text id = device->getDeviceId();
    EXPECT_TRUE(id.startsWith("1600000000000_")) << id.orEmpty();
    EXPECT_TRUE(UIDUtil::isUID(id.substring(14))) << id.orEmpty();
    device->setLastLaunchedVersion("1.0");
    device->setConnectedToFacebook(true);
    device->setPushNotificationsRegistered(true);
    device->setDesignersAssetsServerUrl("127.0.0.1:1");
    device->setLanguageCode("DE");

    // The override counts while no id is stored. The saved id wins here, and "another" is taken
    // after the file has been removed.
    HostVarsManager::addParameter("overrideDeviceId", "another");
    device = next();
    EXPECT_EQ(device->getDeviceId(), id);
    EXPECT_EQ(device->getLastLaunchedVersion(), "1.0");
    EXPECT_TRUE(device->isConnectedToFacebook() && device->arePushNotificationsRegistered());
    EXPECT_EQ(device->getDesignersAssetsServerUrl(), "127.0.0.1:1");
    EXPECT_EQ(device->getLanguageCode(), "DE");

    file->remove();
    EXPECT_EQ(next()->getDeviceId(), "another");
    HostVarsManager::clearProperty("overrideDeviceId");
    // The parameter is gone, but the id it supplied was saved and remains.
    EXPECT_EQ(next()->getDeviceId(), "another");
}

TEST_F(DeviceConfiguration, KnowsTheDeviceByWhatItsPlatformTells)
{
    auto phone = make<NamedDevice>();
    DeviceInformation::install(phone);
    MobileWebServices::deviceService = make<MobileDeviceService>();
    EXPECT_TRUE(next()->getDeviceNativeId().isNull());
    phone->id = "phone";
    EXPECT_EQ(next()->getDeviceNativeId(), "phone");
    // A platform that stops telling its id must not erase the one that is already known.
    phone->id = nullptr;
    EXPECT_EQ(next()->getDeviceNativeId(), "phone");

    Text id = next()->getDeviceId();
    for (auto [platform, before] : {std::pair{"EMULATOR", "NativeId:"}, {"WINDOWS", ""}}) {
        auto device = next();
        // Clearing the stored value reveals the fallback, which is built from the device id:
        // "NativeId:" and the id for EMULATOR, the bare id for WINDOWS.
        device->setDeviceNativeId(nullptr);
        Platform::initByFromPlatformName(platform);
        EXPECT_EQ(device->getDeviceNativeId(), before + id);
    }
}

TEST_F(DeviceConfiguration, IsMovedFromItsOldPlaceOnce)
{
    Text old =
        "documents/Android/data/" + HostVarsManager::getPackageName() + "/files/configuration/configuration.json";
    folder->resolve(old)->writeText(R"({"device.id": "old"})");
    EXPECT_EQ(next()->getDeviceId(), "old");
    next()->setDeviceId("new");
    EXPECT_EQ(next()->getDeviceId(), "new");
    // The old file stays where it was, so the new place must take precedence. Otherwise "old"
    // would return at the next start.
    EXPECT_TRUE(folder->resolve(old)->exists());
}

TEST_F(DeviceConfiguration, ADamagedFileLosesAsLittleAsPossible)
{
    // An empty id means that none can be rescued and a new one is expected. The second text breaks
    // off inside the id, so "12_A" must not be taken for a whole one.
    struct {
        const char *content, *id;
    } cases[] = {{R"({"device.id":"12_AB","last.launched.version":"1.0","langu)", "12_AB"},
        {R"({"device.id":"12_A)", ""}, {R"({"device.id":"12_AB"}})", "12_AB"}, {"[]", ""}, {"", ""}, {"\xFF\x01", ""}};
    // New ids begin with the clock's time, which is 17... in 2024 and 16... in the other tests.
    // The same time names the file that keeps the damaged text, without leading zeros.
    clock->epoch = DateFields{.year = 2024, .month = 3, .day = 7, .hours = 9, .minutes = 5}.fromLocal();
    for (auto& [content, id] : cases) {
        SCOPED_TRACE(content);
        file->writeText(content);
        // Without this, the copy left by the previous case could repair the file.
        copy->remove();
        auto device = next();
        // The version is dropped even in the first case, where it is still readable. The id alone
        // is rescued.
        EXPECT_TRUE(device->getLastLaunchedVersion().isNull());
        Text kept = device->getDeviceId();
        EXPECT_EQ(*id ? kept == id : kept.startsWith("17"), true) << kept.orEmpty();
        EXPECT_EQ(file->parent()->resolve("configuration_2024_3_7_9_5.json")->readText(), content);
        EXPECT_EQ(next()->getDeviceId(), kept);
    }
}

TEST_F(DeviceConfiguration, ADamagedFileDoesNotChangeTheDevicesId)
{
    Text id = next()->getDeviceId();
    Text content = file->readText();
    Text good = copy->readText();
    // The three kinds of damage are text that still parses but has other digits, a missing first
    // brace, and an empty file.
    for (Text text : {content.replace("16", "17"), content.substring(1), Text("")}) {
        file->writeText(text);
        // Write the copy again, because damage on a disk doesn't make the file newer than its copy.
        copy->writeText(good);
        EXPECT_EQ(next()->getDeviceId(), id) << text.view();
        EXPECT_EQ(file->readText(), content);
    }
    // Now the copy is the damaged one. It was written last, as in the loop above, so the later
    // time can't decide which of the two is right.
    copy->writeText(good.replace("16", "17"));
    EXPECT_EQ(next()->getDeviceId(), id);

    // The player restores a backup. The file then has the time at which the backup was made.
    copy->writeText(good);
    usleep(20'000);
    file->writeText(R"({"device.id": "old"})");
    // Writing gave the file the current time, so the date is set back afterwards. The file is now
    // a day older than its copy and must still win.
    auto yesterday = std::filesystem::file_time_type::clock::now() - std::chrono::days(1);
    std::filesystem::last_write_time(file->nativePath().str(), yesterday);
    EXPECT_EQ(next()->getDeviceId(), "old");
    EXPECT_TRUE(copy->readText().contains("old"));
}

TEST_F(DeviceConfiguration, AFullDiskStopsNothing)
{
    // A folder in the place of the file prevents the game from writing it.
    file->resolve("in the way")->writeText("");
    auto device = next();
    std::filesystem::remove_all(file->parent()->nativePath().str());
    // With a file in the place of the folder, neither the configuration nor its folder can be
    // created. The id then has to stay the same in memory.
    file->parent()->writeText("in the way");
    Text id = device->getDeviceId();
    EXPECT_TRUE(id);
    EXPECT_EQ(device->getDeviceId(), id);
    EXPECT_TRUE(waitForLog("configuration can't be saved"));
    file->parent()->remove();
}

#include "tests/client/ui/application/DeviceConfigurationTest.classes.h"
