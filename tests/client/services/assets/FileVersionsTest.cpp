/*
 * Checks how the client names and finds its files. An asset's url is turned into a version, a path
 * in the cache and an address to load it from, and the cache then decides whether a download is
 * needed. The other tests walk a tree of remote files by path, and release the packages that the
 * lobby has listed.
 */
#include "tests/client/Assets.h"
#include "tests/client/starpak/SamplePackage.h"

#include "data/app/ApplicationRemoteFile.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "ui/application/LobbyRaraPaks.h"

TEST_F(Assets, FilesHaveAnAddressAndAVersion)
{
    auto bytes = make<Bytes>("x");
    // The checksum of the content, written as text, serves as the version.
    Text crc = Text::of(crc32Of(bytes));
    publish("gpu/core/lobby.starpak", bytes);
    auto versions = FileVersionManager::instance();
    // Before the switch to production the link leads to the local test server, and the version
    // plays no part in it.
    EXPECT_EQ(versions->getDownloadLink("gpu/a.starpak", "9").view(), server.address() + "/local-file/gpu/a.starpak");
    EXPECT_THROW(versions->getFileVersion("gpu/a.starpak"), Error);

    startIn("production");
    // A plain path takes its version from the manager and loses its folders in the address. A full
    // address carries its own version, either after "?v=", which is then cut off, or between two
    // "_crc_" marks, which stay in the name.
    struct {
        Text url, version, path, from;
    } cases[] = {
        {"gpu/core/lobby.starpak", crc, "gpu/core/lobby.starpak",
            HostVarsManager::getCloudAssetsUrl() + "lobby_" + crc + ".starpak"},
        {"https://cdn.example/a.json?v=123", "123", "cdn.example/a.json", "https://cdn.example/a.json"},
        {"https://cdn.example/a_crc_987_crc_.json", "987", "cdn.example/a_crc_987_crc_.json",
            "https://cdn.example/a_crc_987_crc_.json"},
    };
    for (auto& [url, version, path, from] : cases) {
        auto data = AssetsHelper::instance->createAssetDownloadData(url);
        EXPECT_EQ(data->targetAssetVersion, version);
        EXPECT_EQ(data->pathInCache, path);
        EXPECT_EQ(data->assetUrl, from);
        EXPECT_TRUE(data->isDownloadNeeded);
    }
    EXPECT_THROW(AssetsHelper::instance->createAssetDownloadData("https://cdn.example/a_crc__crc_.json"), Error);

    auto cached = OrvixFileCache::instance()->buildCacheFile("gpu/core/lobby.starpak", crc);
    cached->write(bytes);
    OrvixFileCache::instance()->addFileToCache(cached);
    EXPECT_EQ(AssetsHelper::instance->createDownloadToDiskIfNeeded(cases[0].url), AssetsHelper::NO_OP());
    // The cache still has its entry, but the file is gone from the disk, so it has to be loaded
    // again.
    cached->remove();
    EXPECT_TRUE(AssetsHelper::instance->createAssetDownloadData(cases[0].url)->isDownloadNeeded);
    // The versions come from the login response, so without one even a published file has none.
    ApplicationLoginResponse::response = nullptr;
    EXPECT_FALSE(FileVersionManager::instance()->hasFileVersion("gpu/core/lobby.starpak"));
}

TEST(RemoteFiles, AreATree)
{
    OrvixRPCObjectRepository::registerDTO(ApplicationRemoteFile::record().object(), "148");
    auto root = make<ApplicationRemoteFile>();
    // The root is filled directly and needs no "$", but its children are created by id, hence the
    // registration above.
    root->fromJSONObject(
        JSONObject::fromString(R"({"children":[{"$":"148","name":"a","children":[)"
                               R"({"$":"148","name":"b","children":[]},{"$":"148","name":"d","length":7,)"
                               R"("children":[{"$":"148","name":"e"}]}]}]})"));
    std::string leaves;
    for (Text path : root->listLeafFilesRecursively())
        leaves += path.str() + " ";
    // A leaf is a file without children, whether its list is empty as for b or missing as for e.
    // So d is not listed, although it has a length. The nameless root adds nothing to the paths.
    EXPECT_EQ(leaves, "a/b a/d/e ");
    // Slashes at either end and doubled ones are ignored.
    auto e = root->resolvePath("/a//d/e/");
    EXPECT_EQ(e->absolutePath(), "a/d/e");
    EXPECT_EQ(e->length, -1);
    EXPECT_FALSE(root->resolvePath("a/d/x"));
    EXPECT_FALSE(root->resolvePath("a/b/x"));
}

TEST_F(Assets, TheLobbysPackagesAreReleasedTogether)
{
    // "a" is added twice but counts once, so two names are left after "b" is removed: a and c.
    for (Text name : {"a", "b", "a", "c"})
        LobbyRaraPaks::add(name);
    LobbyRaraPaks::remove("b");
    EXPECT_EQ(LobbyRaraPaks::pakNames()->size(), 2);
    for (Text name : {"a", "b"})
        RaraPakLibrary::registerLibrary(readWhole(PackageWriter(), name));
    // Releases a, and passes over c, which was never registered. b is registered but no longer on
    // the list, so it is the one library that remains.
    LobbyRaraPaks::disposeMedia();
    EXPECT_EQ(RaraPakLibrary::getAllLibraryNames()->size(), 1);
    EXPECT_TRUE(LobbyRaraPaks::pakNames()->isEmpty());
}
