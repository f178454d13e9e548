/*
 * Gives tests of downloads and the file cache a temporary folder, a sample server and newly
 * created global services. A test publishes files, may make the server misbehave, and passes a
 * task to run(), which returns what the task's signals have reported. SetUp() starts the server
 * before startIn(), which needs its address. A test can call startIn() again to continue in
 * another environment. TearDown() clears the globals before it looks for leaked tasks, so that
 * these don't keep any alive.
 */
#pragma once

#include "sample/server/SampleServer.h"
#include "tests/client/Launched.h"
#include "tests/platform/Await.h"

#include "GameSignals.h"
#include "common/ApplicationExecution.h"
#include "common/ApplicationRestartSignal.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/http/curl/CurlHttp.h"
#include "platform/zip/Zip.h"
#include "services/assets/AssetsHelper.h"
#include "services/assets/FileVersionManager.h"
#include "services/assets/MobileAssetsHelper.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/collection/PropertyBag.h"
#include "ui/application/loaders/RaraPakAvailabilityHelpers.h"

// Records how a task has ended.
class Outcome : public Object {
    CLASS()
public:
    explicit Outcome(Ref<ITask> task = nullptr)
    {
        task->getCompleteSignal()->add(this, &Outcome::complete);
        task->getErrorSignal()->add(this, &Outcome::fail);
    }
    void complete() { ++completed; }
    void fail(Text text) { failure = text; }
    // A null text means that there was no failure. An empty message still counts as one.
    bool ended() const { return completed > 0 || !failure.isNull(); }

    int completed = 0;
    Text failure;
};

// A test with a file cache, and a server from which packages can be downloaded. Time passes when the test moves the
// clock.
struct Assets : Launched {
    std::string path = (std::filesystem::temp_directory_path() / "assets-test-XXXXXX").string();
    // mkdtemp() replaces the X's in `path` itself, so `server` must be declared after this member
    // to get the real name of the folder.
    Ref<File> folder = make<File>(mkdtemp(path.data()));
    SampleServer server{path + "/answers", path + "/server"};
    Ref<ApplicationLoginResponse> login = make<ApplicationLoginResponse>();

    void SetUp() override
    {
        Launched::SetUp();
        auto directories = make<Directories>();
        directories->application = path + "/application";
        directories->storage = path + "/storage";
        directories->cache = path + "/system";
        directories->documents = path + "/documents";
        Directories::install(directories);
        Http::install(make<CurlHttp>());
        PropertyBag::DefaultHasMapReaderWriter = make<JsonHasMapReaderWriter>();
        GameSignals::instance = make<GameSignals>();
        RaraPakLibrary::init();
        server.start();
        login->applicationDeployment = make<ApplicationDeployment>();
        ApplicationLoginResponse::response = login;
        startIn("dev");
        RaraPakAvailabilityTask::defaultHelper = make<RaraPakAvailabilityHelper_MobileCache>();
    }
    void TearDown() override
    {
        restart();
        RaraPakLibrary::clearLibrary();
        ApplicationLoginResponse::response = nullptr;
        RaraPakAvailabilityTask::defaultHelper = nullptr;
        AssetsHelper::instance = nullptr;
        GameSignals::instance = nullptr;
        aspects::restart();
        Http::install(nullptr);
        Directories::install(nullptr);
        folder->remove();
        Launched::TearDown();
        expectNoLeftovers();
    }
    // Starts the application in this environment, such as "dev".
    void startIn(Text environment)
    {
        restart();
        launch(environment);
        HostVarsManager::addParameter("staticApplicationUrl", server.address());
        FileVersionManager::init();
        OrvixFileCache::init();
        AssetsHelper::instance = make<MobileAssetsHelper>();
    }
    void restart()
    {
        // On the first start, SetUp() gets here before OrvixFileCache::init() has run, so there
        // may be no cache to destroy.
        if (OrvixFileCache::instance())
            OrvixFileCache::destroySingleton();
        ++ApplicationExecution::id;
        ApplicationRestartSignal::signal()->dispatch();
        Lives::collectSoon();
    }

    // Puts a file on the server and into its list of packages.
    void publish(const char* name, Ref<Bytes> bytes)
    {
        folder->resolve("server/")->resolve(name)->write(bytes);
        // The list is built anew from all files published so far. A file that is published again
        // keeps one entry, with its new checksum. With the checksums 7 and 9, two files give
        // {"path":"a.zip","crc":7},{"path":"b.zip","crc":9}.
        _versions[name] = crc32Of(bytes);
        // Null marks the first round. It must not be joined itself, because the + operator would
        // write it as "null".
        Text list;
        for (auto& [path, crc] : _versions)
            list = (list.isNull() ? Text("") : list + ",") + "{\"path\":\"" + Text(path) + "\",\"crc\":" + double(crc)
                + "}";
        login->applicationDeployment->parse(JSONObject::fromString("{\"files\":[" + list + "]}"));
    }
    int asked(const std::string& name)
    {
        // Each comparison adds 0 or 1. An entry without a path adds 0.
        int count = 0;
        for (auto& entry : server.asked())
            count += entry.value("path", "") == "/local-file/" + name;
        return count;
    }
    void misbehave(const std::string& name, const char* how, int times = 1)
    {
        server.behave({{"what", "/local-file/" + name}, {"how", how}, {"times", times}, {"ms", 2}, {"bytes", 500}});
    }
    bool waitForLog(const std::string& text)
    {
        // Searches the whole log, so a line written before the call counts too, unless ends() has
        // cut it off at a retry.
        return waitUntil([&] { return log->lines.find(text) != std::string::npos; });
    }
    // Runs the loop until the task has ended. Moves the clock when a download waits for its next attempt.
    bool ends(Ref<Outcome> heard)
    {
        return waitUntil([&] {
            if (size_t at = log->lines.find("Download Retry"); at != std::string::npos) {
                // Erases the log up to the first letter of "Download Retry", so that the next
                // round doesn't find the same retry. This also removes older lines with "Download
                // Attempt", so the loop below moves the clock until a new attempt is logged.
                log->lines.erase(0, at + 1);
                while (log->lines.find("Download Attempt") == std::string::npos)
                    clock->advance(100);
            }
            return heard->ended();
        });
    }
    Ref<Outcome> run(Ref<ITask> task)
    {
        // Must listen before execute(), or the end of a task that finishes at once would be
        // missed.
        auto heard = make<Outcome>(task);
        task->execute();
        // If the wait fails, the test continues with an outcome that hasn't ended.
        EXPECT_TRUE(ends(heard));
        return heard;
    }
    // Returns the names of the cached files without their folders, each followed by a space, such
    // as "a.png b.png ". The result is empty if there is no cache folder.
    std::string cached()
    {
        std::string names;
        // The lambda can't name itself, so it gets itself as a parameter to descend into folders.
        auto list = [&](auto& list, Ref<File> folder) -> void {
            for (auto file : folder->list())
                if (file->isDirectory())
                    list(list, file);
                else if (file->name() != "LRU.json")
                    names += file->name().str() + " ";
        };
        if (auto cache = folder->resolve("storage/cache"); cache->exists())
            list(list, cache);
        return names;
    }

private:
    // Fails if tasks have leaked, because they may keep the contents of files in memory.
    void expectNoLeftovers()
    {
        // An empty turn is run for its end, which frees unheld objects and, if that was asked for,
        // collects cycles.
        turn([] {});
        for (auto& [name, count] : Lives::census()) {
            bool isOurs = name.find(".gpu.") != name.npos || name.find(".ui.application.") != name.npos;
            if (isOurs && name.find("Task") != name.npos) {
                // A class that the earlier census doesn't list counts as 0 there, so a single
                // leftover fails the test.
                EXPECT_LE(count, _before[name]) << name;
            }
        }
    }

    // Taken when the fixture is constructed, before SetUp(), so objects from earlier tests aren't
    // blamed on this one.
    std::map<std::string, int> _before = Lives::census();
    std::map<std::string, uint32_t> _versions;
};
