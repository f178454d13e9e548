/*
 * Checks how the file cache names, finds, replaces and deletes its files. A test writes files with
 * put or install and calls startIn, then compares what the cache knows with what cached() lists.
 * The order matters, since files are found at the start: one that can't be read then stays unknown
 * later. Time comes from the test's clock, so two weeks pass by adding to its epoch.
 */
#include "tests/client/Assets.h"
#include "tests/journeys/FullDisk.h"

#include "OrvantaCommons.h"
#include "ui/application/cache/ApplicationBundledAssets.h"
#include "ui/application/cache/DeleteApplicationCacheInDevModeTask.h"

struct FileCache : Assets {
    // 14 * 24 * 60 * 60 * 1000 gives 1209600000, so the epoch is counted in milliseconds.
    static constexpr double kTwoWeeks = 1209600000;

    Ref<OrvixFileCache> cache() { return OrvixFileCache::instance(); }
    void put(const char* name, const char* text = "x")
    {
        folder->resolve("storage/cache")->resolve(name)->writeText(text);
    }
    void install(const char* name, const char* text)
    {
        folder->resolve("application/assets/bundled/assets")->resolve(name)->writeText(text);
    }
    // Returns "path=crc/uncompressedCRC" for each of these files that is in the cache.
    std::string known(std::initializer_list<Text> paths)
    {
        std::string text;
        for (Text path : paths)
            if (cache()->exists(path))
                text +=
                    (path + "=" + cache()->getFileCRC(path) + "/" + cache()->getFileUncompressedCRC(path) + " ").str();
        return text;
    }
};

TEST_F(FileCache, AFilesNameCarriesItsVersions)
{
    // The version follows the last hyphen, and an underscore inside it separates the two CRCs. So
    // gpu/retry-popup_etc2-12436301_2555330466.starpak has the path gpu/retry-popup_etc2.starpak,
    // whose own hyphen and underscore belong to the name.
    struct {
        const char* file;
        Text path, crc, unpacked;
    } cases[] = {
        {"gpu/core/commons-133790525.starpak", "gpu/core/commons.starpak", "133790525", nullptr},
        {"gpu/retry-popup_etc2-12436301_2555330466.starpak", "gpu/retry-popup_etc2.starpak", "12436301", "2555330466"},
        {"cdn.example/slot-common-mobile-7.json", "cdn.example/slot-common-mobile.json", "7", nullptr},
        {"top-7.json", "/top.json", "7", nullptr},
    };
    for (auto& entry : cases)
        put(entry.file);
    put("delete_cache_on_next_app_launch.txt");
    startIn("dev");
    for (auto& [file, path, crc, unpacked] : cases) {
        EXPECT_EQ(cache()->getFileCRC(path), crc) << file;
        EXPECT_EQ(cache()->getFileUncompressedCRC(path), unpacked) << file;
        // For the retry popup this is 12436301_2555330466, from which buildCacheFile must arrive
        // at the very file that was found on the disk.
        Text version = unpacked.isNull() ? crc : crc + "_" + unpacked;
        EXPECT_EQ(cache()->buildCacheFile(path, version)->nativePath(), cache()->getFile(path)->nativePath());
    }
    // A leading slash makes no difference: this is the file that was looked up as /top.json above.
    EXPECT_EQ(cache()->getFileCRC("top.json"), "7");
    EXPECT_EQ(cache()->getCacheKeyFromUrl("https://cdn.example/a.json?v=7"), "cdn.example/a.json");
}

TEST_F(FileCache, PathsCannotLeaveTheCache)
{
    // Climbing with .. must fail in the middle of a path, too. A version becomes part of the file
    // name, so a slash in it fails even without dots.
    for (auto& [path, version] : {std::pair<Text, Text>{"../a.json", "7"}, {"gpu/../../a.json", "7"},
             {"gpu/a.json", "../7"}, {"gpu/a.json", "7/8"}, {"gpu/a.json", "..\\7"}, {"//etc/a.json", "7"}})
        EXPECT_THROW(cache()->buildCacheFile(path, version), Error) << path.chars() << " " << version.chars();
    folder->resolve("other-7.json")->writeText("x");
    EXPECT_TRUE(cache()->addFileToCache(folder->resolve("other-7.json")).isNull());
}

TEST_F(FileCache, DownloadedFilesWinOverInstalledOnes)
{
    // A crc may be text or a number, as in "1" and 2. An installed file that isn't in this list
    // stays unknown to the cache.
    install(
        "CRC.json", R"([{"path":"gpu/a.starpak","crc":"1"},{"path":"gpu/b.starpak","crc":2,"uncompressedCRC":"3"}])");
    for (auto name : {"gpu/a.starpak", "gpu/b.starpak", "gpu/unlisted.starpak"})
        install(name, "installed");
    put("gpu/a-9.starpak");
    startIn("dev");
    EXPECT_EQ(
        known({"gpu/a.starpak", "gpu/b.starpak", "gpu/unlisted.starpak"}), "gpu/a.starpak=9/null gpu/b.starpak=2/3 ");

    // When a new version starts for the first time, it adds the installed files to the cache.
    auto installed = ApplicationBundledAssets::getBundleRootDirectory()->resolve("gpu/a.starpak");
    EXPECT_EQ(cache()->addFileToCache(installed), "gpu/a.starpak");
    EXPECT_EQ(known({"gpu/a.starpak"}), "gpu/a.starpak=1/null ");
    // Adding the installed file has removed the downloaded a-9.starpak from the disk, so that copy
    // can't win again at the next start.
    EXPECT_EQ(cached(), "");
    cache()->deleteFile("gpu/a.starpak");
    // The cache forgets its entry but must leave the installed file where it is.
    EXPECT_TRUE(installed->exists());
    EXPECT_EQ(known({"gpu/a.starpak"}), "");
}

TEST_F(FileCache, UnusedFilesAreDeletedAfterTwoWeeks)
{
    for (auto name : {"gpu/old-1.json", "gpu/used-1.json", "gpu/edge-1.json"})
        put(name);
    startIn("dev");
    clock->epoch += kTwoWeeks;
    // Asking for a file counts as a use and renews its time. A mere start doesn't, or the other
    // two files would survive below.
    cache()->getFile("gpu/used.json");
    cache()->flushLRU();
    // The list may reach the disk after flushLRU has returned, and the next start must not read
    // the old times.
    EXPECT_TRUE(waitUntil(
        [&] { return folder->resolve("storage/cache/LRU.json")->readText().contains(Text::of(clock->now())); }));
    startIn("dev");
    EXPECT_EQ(cached(), "edge-1.json old-1.json used-1.json ") << "exactly two weeks are allowed";
    clock->epoch += 1;
    startIn("dev");
    EXPECT_EQ(cached(), "used-1.json ");
    EXPECT_EQ(folder->resolve("storage/cache/LRU.json")->readText().split("},")[0],
        "[{\"uncompress\":1600000000000,\"lastUsed\":1600000000000,\"path\":\"gpu/edge.json\"");

    // The JSON breaks off in the middle, so no last use can be read from it. Four more weeks pass,
    // and the file must still be kept.
    put("LRU.json", "[{\"path\"");
    clock->epoch += 2 * kTwoWeeks;
    startIn("dev");
    EXPECT_EQ(cached(), "used-1.json ") << "without a readable list, the age of the files is unknown";
}

TEST_F(FileCache, OldFilesAreDeletedEvenIfTheDiskIsFull)
{
    put("gpu/old-1.json");
    startIn("dev");
    clock->epoch += kTwoWeeks + 1;
    // This stays in force until the end of the test, so the deletion must not depend on a
    // successful write.
    FullDisk full(0);
    startIn("dev");
    EXPECT_EQ(cached(), "");
}

TEST_F(FileCache, AFolderThatCantBeReadIsSkipped)
{
    put("locked/a-1.json");
    put("gpu/b-1.json");
    namespace fs = std::filesystem;
    fs::path locked = path + "/storage/cache/locked";
    fs::permissions(locked, fs::perms::none);
    bool isRoot = geteuid() == 0;
    if (isRoot) {
        // Root can read every folder. So become the user "nobody" for a moment, who needs access to the other folders.
        fs::permissions(path + "/storage/cache/gpu", fs::perms::all);
        for (fs::path open = locked.parent_path(); open != open.root_path(); open = open.parent_path())
            fs::permissions(open, fs::perms::all, fs::perm_options::add);
        ASSERT_EQ(seteuid(65534), 0);
    }
    startIn("dev");
    if (isRoot)
        ASSERT_EQ(seteuid(0), 0);
    // The folder can be read again from here on, so a.json is missing below because it was passed
    // over at the start.
    fs::permissions(locked, fs::perms::owner_all);
    EXPECT_TRUE(cache()->exists("gpu/b.json"));
    EXPECT_FALSE(cache()->exists("locked/a.json"));
}

TEST_F(FileCache, AllFilesOfAPackageAreDeletedTogether)
{
    for (auto name :
        {"gpu/a-1.starpak", "gpu/a.starpak_ctex.android-2.starpak", "gpu/b-1.starpak", "cdn.example/a-1.json"})
        put(name);
    startIn("dev");
    // The _ctex.android variant belongs to a.starpak and goes with it, while b stays.
    cache()->deleteCacheDirectory("gpu/a.starpak");
    cache()->deleteCacheDirectory("https://cdn.example/a.json?v=1");
    EXPECT_EQ(cached(), "b-1.starpak ");
    // The new CRC becomes part of the name, so b-1.starpak turns into b-1_5.starpak on the disk.
    cache()->updateUncompressedCRC("gpu/b.starpak", "5");
    EXPECT_EQ(cached(), "b-1_5.starpak ");
    cache()->deleteCache();
    EXPECT_EQ(cache()->getFile("gpu/b.starpak"), nullptr);
}

TEST_F(FileCache, ASettingClearsTheCacheAtTheStart)
{
    // The file is put back before every launch, so an empty result means that this very launch has
    // deleted it.
    auto launchesWith = [&](Text environment) {
        put("gpu/a-1.json");
        startIn(environment);
        auto heard = make<Outcome>(make<DeleteApplicationCacheInDevModeTask>());
        run(make<DeleteApplicationCacheInDevModeTask>());
        return cached();
    };
    EXPECT_EQ(launchesWith("production"), "a-1.json ");
    // The request holds for one launch: the next one clears the cache, and the one after it keeps
    // the file again.
    OrvantaCommons::deleteMobileCacheOnNextAppLaunch()->dispatch();
    EXPECT_EQ(launchesWith("production"), "");
    EXPECT_EQ(launchesWith("production"), "a-1.json ");
    EXPECT_EQ(launchesWith("localdev"), "");
    // This parameter switches off the deletion that localdev has just shown. There is no new
    // start, so the environment is still localdev.
    HostVarsManager::addParameter("delete.mobile.cache.on.studio.mode", "false");
    put("gpu/a-1.json");
    run(make<DeleteApplicationCacheInDevModeTask>());
    EXPECT_EQ(cached(), "a-1.json ");
}
