/*
 * These tests follow a file from the server's list through the download and its checks into the
 * cache, and from there into the tasks that load packages. Downloads talks to a local server that
 * can be told to misbehave, while DownloadsByHand replaces the network, so that a test decides
 * what every request receives and when. Time passes for the downloads when a test advances the
 * clock, which makes pauses and timeouts exact. The tests with a retry manager check who is asked
 * when the network fails, and SharedDownloads does so for pairs of requests that share one
 * download. At the end, a second process is killed while it downloads, and the cache it leaves
 * must still be usable.
 */
#include "tests/client/Assets.h"
#include "tests/client/starpak/SamplePackage.h"

#include "com/kelvark/GreenThreadManager.h"
#include "common/CommonSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/retry/RetryManager.h"
#include "common/utils/ScriptingUtils.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "modules/DeviceHelpers.h"
#include "platform/http/manual/ManualHttp.h"
#include "pm/DynamicAssetsPm.h"
#include "services/retry/ModulesRetryManagerImpl.h"
#include "services/retry/RetryPopup.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/DownloadAssetConfiguration.h"
#include "ui/application/DownloadAssetTaskMobile.h"
#include "ui/application/DownloadCachedAssetTask.h"
#include "ui/application/loaders/MobileCacheLoadTask.h"
#include "ui/application/loaders/RaraPakByteLoadTask_MobileCache.h"
#include "ui/application/loaders/UrlBytesLoadTask_MobileCache.h"

#include <csignal>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

// The bytes depend on nothing but the arguments, so failures can be repeated. They vary enough
// that a piece that is missing or misplaced changes the checksum.
static Ref<Bytes> someBytes(size_t count, int seed = 0)
{
    auto bytes = make<Bytes>();
    for (size_t i = 0; i < count; ++i)
        bytes->data.push_back(uint8_t((i * 2654435761u + unsigned(seed)) >> 13));
    return bytes;
}

// Returns the writer and not the bytes, so that a test can add more or choose between the plain
// and the compressed form.
static PackageWriter smallPackage()
{
    PackageWriter writer;
    writer.add(exported<BitmapDataDefinition>("Coin"));
    return writer;
}

struct Downloads : Assets {
    static constexpr auto kFile = "gpu/core/shop.dat";

    Ref<DownloadCachedAssetTask> download(Text name = kFile) { return make<DownloadCachedAssetTask>("test", name); }
    // Asks the cache for the file by its public name, because the name on the disk also contains
    // the checksum.
    Text cachedText(Text name = kFile) { return OrvixFileCache::instance()->getFile(name)->readText(); }
};

TEST_F(Downloads, EachVersionOfAFileIsDownloadedOnce)
{
    publish(kFile, make<Bytes>("one"));
    EXPECT_EQ(run(download())->completed, 1);
    EXPECT_EQ(run(download())->completed, 1);
    EXPECT_EQ(asked(kFile), 1);
    EXPECT_EQ(cachedText(), "one");

    publish(kFile, make<Bytes>("two"));
    // The game has to start again to learn of the new version. Its checksum differs, so the cached
    // file no longer counts as the one that the list describes.
    startIn("dev");
    EXPECT_EQ(run(download())->completed, 1);
    EXPECT_EQ(cachedText(), "two");
    EXPECT_EQ(cached(), "shop-" + std::to_string(crc32Of(make<Bytes>("two"))) + ".dat ") << "the old version is gone";
}

TEST_F(Downloads, AnErrorNamesThePackageThatTheServersListLacks)
{
    EXPECT_EQ(
        run(download("gpu/core/gift.starpak"))->failure, "The server's list of packages lacks gpu/core/gift.starpak");
    // The placeholder in the path is replaced in the message by words that tell which folder was
    // expected.
    EXPECT_EQ(run(download("gpu/NO_BRAND_OR_CORE_FOUND/gift.starpak"))->failure,
        "The server's list of packages lacks gpu/(brand/EDITION or core)/gift.starpak");
}

// Each fault makes the first attempt fail. The second attempt downloads the file.
TEST_F(Downloads, AFailedDownloadIsRepeated)
{
    struct {
        const char* how;
        const char* reason;
    } faults[] = {
        {"status", "status 404"},
        {"cut", "Download Error"},
        {"rubbish", "CRC Mismatch! - Downloaded bytes CRC "},
        {"wrong", "CRC mismatch #0"},
        {"stall", "Staled without progress for 5000 millis"},
        {"trickle", "and minimum KBPS is 50"},
    };
    // Every fault has a file of its own, so nothing cached in an earlier pass can hide a failure.
    for (auto& [how, reason] : faults) {
        auto bytes = someBytes(500'000);
        std::string name = std::string("gpu/") + how + ".dat";
        publish(name.c_str(), bytes);
        server.behave({{"what", "/local-file/" + name}, {"how", how}, {"status", 404}, {"bytes", 1000}, {"ms", 10}});
        logged();
        auto task = download(name);
        auto heard = make<Outcome>(task);
        task->execute();
        if (std::string_view(how) == "stall") {
            // Wait for real data first. The clock then moves by exactly the 5000 milliseconds
            // after which a first attempt without progress is given up.
            EXPECT_TRUE(waitUntil([&] { return task->getProgress() > 0; }));
            clock->advance(5000);
        }
        // New data arrives before each second passes, so the download never counts as stalled. It
        // is given up because its speed stays below 50 KB per second.
        if (std::string_view(how) == "trickle")
            for (int second = 0; second < 11; ++second) {
                double before = task->getProgress();
                EXPECT_TRUE(waitUntil([&] { return task->getProgress() > before; }));
                clock->advance(1000);
            }
        EXPECT_TRUE(waitForLog(reason)) << how << logged();
        EXPECT_TRUE(ends(heard));
        EXPECT_EQ(heard->completed, 1) << how;
        // One request met the fault and one succeeded.
        EXPECT_EQ(asked(name), 2) << how;
        EXPECT_EQ(cachedText(name), bytes->text()) << how;
    }
}

// A test that controls what each request receives.
struct DownloadsByHand : Downloads {
    Ref<ManualHttp> http = make<ManualHttp>();

    void SetUp() override
    {
        Downloads::SetUp();
        // Installed after the base class has set everything up, so that requests go to the test
        // and no longer to the local server.
        Http::install(http);
    }
    void TearDown() override
    {
        http = nullptr;
        Downloads::TearDown();
    }
    // Publishes the file before asking for it, since a download needs its entry in the server's
    // list. The request stays open until the test answers it.
    Ref<Outcome> begin(Text name)
    {
        publish(name.chars(), make<Bytes>("one"));
        auto task = download(name);
        auto heard = make<Outcome>(task);
        task->execute();
        return heard;
    }
    // Counts closed requests too, so a repeated download shows up as a higher number.
    int requests() const { return http->requests->size(); }
    // Lets this many open requests receive data at this speed.
    void receive(int count, double kilobytes, int seconds)
    {
        // In each second, the oldest open requests get the data, and those beyond the count get
        // nothing. The announced size of 1e7 bytes is never reached in these tests, so no request
        // completes this way.
        for (int second = 0; second < seconds; ++second) {
            int left = count;
            for (int i = 0; i < requests(); ++i)
                if (auto request = http->requests[i]; !request->closed && left-- > 0)
                    request->progress(_loaded[i] += kilobytes * 1024, 1e7);
            clock->advance(1000);
        }
    }

private:
    // The bytes received so far by each request, by its index in the list. Progress is reported as
    // a total and not as an increment, so the sum has to be kept between calls.
    std::map<int, double> _loaded;
};

TEST_F(DownloadsByHand, WaitLongerEachTimeThatTheNetworkFails)
{
    auto heard = begin(kFile);
    // The pause doubles with each failure. One millisecond before its end nothing may have been
    // requested, and with that millisecond exactly one request is added.
    for (int pause : {1000, 2000, 4000, 8000}) {
        int before = requests();
        http->last()->fail();
        clock->advance(pause - 1);
        EXPECT_EQ(requests(), before);
        clock->advance(1);
        EXPECT_EQ(requests(), before + 1);
    }
    http->last()->reply("one");
    EXPECT_TRUE(ends(heard));
    EXPECT_EQ(heard->completed, 1);
}

TEST_F(DownloadsByHand, ShareASlowNetwork)
{
    for (auto name : {"gpu/a.dat", "gpu/b.dat", "gpu/c.dat"})
        begin(name);
    // Three files at 20 KB per second make 60 together, above the minimum of 50, though each alone
    // is below it. Then two files at 30 make 60 again, while the third gets nothing for 14
    // seconds, much longer than the 5 after which a lone download is given up.
    receive(3, 20, 25);
    receive(2, 30, 14);
    EXPECT_EQ(requests(), 3) << "together they are fast enough, and the third one waits until the others have ended";
}

// This happens when the phone has changed its network: old requests receive nothing more, and new ones do.
TEST_F(DownloadsByHand, DoNotWaitForFilesThatWereRequestedLater)
{
    begin("gpu/a.dat");
    receive(1, 60, 3);
    clock->advance(1000);
    begin("gpu/b.dat");
    // The second file keeps receiving data while the first has stood still for seven seconds at
    // the end. That a later request advances shows that the network works, so the first one is
    // requested again.
    for (int second = 1; second <= 6; ++second) {
        http->requests[1]->progress(second * 60e3, 1e7);
        clock->advance(1000);
    }
    EXPECT_EQ(requests(), 3) << "the connection of the first one may be dead";
}

TEST_F(DownloadsByHand, AreTriedAgainOneByOneWhenAllAreTooSlow)
{
    for (auto name : {"gpu/a.dat", "gpu/b.dat", "gpu/c.dat"})
        begin(name);
    // Three times 15 KB are 45 per second, just below the minimum of 50. One file is requested
    // again and not all three, because three new requests would throw away what the others have
    // already received.
    receive(3, 15, 13);
    EXPECT_EQ(requests(), 4);
    // After 24 seconds in all there is still a single repetition. The next one comes by second 34.
    receive(3, 15, 11);
    EXPECT_EQ(requests(), 4) << "the pauses become longer, because it didn't help";
    receive(3, 15, 10);
    EXPECT_EQ(requests(), 5);
}

// The data of an encrypted connection arrives in records. Until one is complete, the file seems to stand still. Some
// servers send all files at the same time, and others one after the other.
TEST_F(DownloadsByHand, AreAllCompletedOnASlowLine)
{
    // A file has 128 KB, so twenty files need 2560 / 25 = 102 seconds on this line. The 130
    // seconds below leave some room for data that is requested twice.
    constexpr double kRecord = 16 * 1024, kSize = 8 * kRecord, kPerSecond = 25 * 1024;
    for (bool atTheSameTime : {true, false}) {
        // Removes the requests of the first pass, so that the count at the end covers one way of
        // sending.
        http->requests->clear();
        std::vector<Ref<Outcome>> all;
        for (int i = 0; i < 20; ++i)
            all.push_back(begin(Text(atTheSameTime ? "gpu/a" : "gpu/b") + i + ".dat"));
        // The bytes belong to a request and not to a file. A file that is requested again starts
        // from nothing.
        std::unordered_map<Ref<ManualHttp::Request>, double> loaded;
        for (int second = 0; second < 130; ++second) {
            std::vector<Ref<ManualHttp::Request>> open;
            std::ranges::copy_if(
                http->requests->items(), std::back_inserter(open), [](auto& each) { return !each->closed; });
            // The oldest open request gets the whole line. The check for an empty list matters,
            // because resizing an empty list would add a null request.
            if (!atTheSameTime && !open.empty())
                open.resize(1);
            for (auto& each : open) {
                double& bytes = loaded[each] += kPerSecond / double(open.size());
                // Reports whole records. With six files open, each gets about 4.2 KB per second,
                // so almost four seconds pass between two visible steps.
                each->progress(std::floor(bytes / kRecord) * kRecord, kSize);
                if (bytes >= kSize)
                    each->reply("one");
            }
            clock->advance(1000);
        }
        for (auto& each : all)
            EXPECT_TRUE(ends(each));
        // Twenty requests are needed, and at most three more are accepted.
        EXPECT_LE(requests(), 23) << "few are requested again";
    }
}

TEST_F(DownloadsByHand, LetTheNextOneBeginWhenTheyEnd)
{
    std::vector<Ref<DownloadCachedAssetTask>> all;
    // The number in a file's name is its index in the list, so the checks below can speak of files
    // by number.
    auto add = [&](int count) {
        for (int i = 0; i < count; ++i) {
            Text name = Text("gpu/") + int(all.size()) + ".dat";
            publish(name.chars(), make<Bytes>("one"));
            all.push_back(download(name));
            all.back()->execute();
        }
    };
    auto open = [&] { return std::ranges::count(http->requests->items(), false, &ManualHttp::Request::closed); };
    auto isLast = [&](int number) { return http->last()->url.contains(Text("gpu/") + number + ".dat"); };
    add(9);
    // Six downloads run at once, and the files 6, 7 and 8 wait.
    EXPECT_EQ(requests(), 6);
    all[7]->cancel();
    // File 7 was cancelled while it waited, so the free place goes to 6, the first one of its
    // group.
    all[0]->cancel();
    EXPECT_TRUE(isLast(6));
    // The pause separates the next files from the first group. Files requested at a later moment
    // take precedence, and those of the same moment keep their order.
    clock->advance(200);
    add(3);
    EXPECT_TRUE(isLast(9)) << "the player may be waiting for it, and the others may never arrive";
    EXPECT_EQ(open(), 7);
    clock->advance(200);
    add(1);
    EXPECT_TRUE(isLast(12));
    clock->advance(200);
    add(1);
    // Late files may exceed the six places, but eight is the limit. File 13 has to wait although
    // it is the latest.
    EXPECT_EQ(open(), 8) << "there are never more";
    // The failed file 12 gives up its place during its pause, and 13 takes it.
    http->last()->fail();
    EXPECT_TRUE(isLast(13));
    clock->advance(1000);
    all[13]->cancel();
    EXPECT_TRUE(isLast(12)) << "it is tried again before older ones that still wait";
    // Eight are open, which is more than the usual six. The next two that end are therefore not
    // replaced, and the one after them is.
    all[1]->cancel();
    EXPECT_EQ(open(), 7);
    all[2]->cancel();
    EXPECT_EQ(open(), 6);
    all[3]->cancel();
    // The files 8, 10 and 11 are waiting. File 8 belongs to the first group, so 10 goes ahead of
    // it.
    EXPECT_TRUE(isLast(10));
    EXPECT_EQ(open(), 6);

    // A restart closes what is open and must also forget the occupied places, or the first
    // download of the next run would have to wait.
    restart();
    EXPECT_EQ(open(), 0);
    startIn("dev");
    add(1);
    EXPECT_EQ(open(), 1);
}

TEST_F(Downloads, AWrongFileIsRequestedAgainWithoutCaches)
{
    publish(kFile, make<Bytes>("one"));
    // The first two answers are wrong, so the third attempt is the one that succeeds.
    misbehave(kFile, "wrong", 2);
    auto task = download();
    auto heard = make<Outcome>(task);
    task->execute();
    // Each repetition adds another query to the address, so that a cache on the way can't answer
    // with the same wrong bytes again. The number in the query counts the mismatches, and the
    // attempt is one higher.
    for (Text retry : {"?v=crc_mismatch_1\",\"attempt\":2", "?v=crc_mismatch_2\",\"attempt\":3"}) {
        EXPECT_TRUE(waitForLog("Download Retry"));
        EXPECT_TRUE(waitForLog(Text(Text(kFile) + retry).str())) << logged();
        logged();
        clock->advance(100);
    }
    EXPECT_TRUE(ends(heard));
    EXPECT_EQ(cachedText(), "one");
}

TEST_F(Downloads, TheTaskFailsAfterTheLastAttempt)
{
    publish(kFile, make<Bytes>("one"));
    // Three wrong answers use up all attempts. The server then behaves again, which the last check
    // relies on.
    misbehave(kFile, "wrong", 3);
    auto heard = run(download());
    EXPECT_EQ(heard->completed, 0);
    EXPECT_TRUE(heard->failure.contains("attempt: 3 - error message: CRC Mismatch!")) << heard->failure.chars();
    // Bytes with the wrong checksum leave nothing in the cache.
    EXPECT_EQ(cached(), "");
    EXPECT_EQ(run(download())->completed, 1) << "the next request starts again";
}

// Takes the place of the retry manager and decides nothing itself. It notes the latest
// registration and the name reported as failed, and the test calls the noted callback when the
// player's answer is due. With hasEnded set, it refuses registrations, as for a session that is
// over.
class RetryKeeper : public Object, public virtual IRetryManager {
    CLASS()
public:
    int createRetrySession(Ref<RetryType>, Text, RetryCallback) override { return 0; }
    bool registerToSession(int id, Text name, RetryCallback callback) override
    {
        if (hasEnded)
            return false;
        session = id;
        member = name;
        answer = callback;
        return true;
    }
    void unregisterFromSession(int, RetryCallback callback) override
    {
        // Only the callback that is registered now is removed, so a request that leaves late can't
        // delete the registration of a newer one.
        if (answer == callback)
            answer = nullptr;
    }
    void destroyRetrySession(int) override {}
    void onNetworkError(int, Text name) override { failed = name; }

    int session = 0;
    Text member, failed;
    RetryCallback answer;
    bool hasEnded = false;
};

TEST_F(Downloads, ARetrySessionDecidesWhenTheNetworkFails)
{
    auto keeper = make<RetryKeeper>();
    RetryManager::instance = keeper;
    publish(kFile, make<Bytes>("one"));
    for (bool retry : {true, false}) {
        // After the first fault, the file is downloaded from another URL. The retry session must still recognize the
        // request.
        misbehave(kFile, "wrong");
        misbehave(kFile, "cut");
        auto task = download();
        // In the second pass, the file is already in the cache from the first. Without forcing,
        // nothing would be requested and no fault would occur.
        task->setForceDownload(true);
        task->setRetryId(7);
        auto heard = make<Outcome>(task);
        task->execute();
        EXPECT_TRUE(waitForLog("Download Retry"));
        logged();
        clock->advance(100);
        EXPECT_TRUE(waitUntil([&] { return !keeper->failed.isNull(); }));
        // The name must equal the registered one. Exchanging it for null lets the next pass wait
        // for a new failure.
        EXPECT_EQ(std::exchange(keeper->failed, nullptr), keeper->member);
        EXPECT_FALSE(heard->ended());
        // A copy is called because the request unregisters while it handles the answer, which
        // clears the keeper's callback.
        auto answer = keeper->answer;
        answer(retry ? RetryResponse::createRetry() : RetryResponse::createCancel());
        EXPECT_TRUE(ends(heard));
        // A retry leads to exactly one completion, and a cancel to none.
        EXPECT_EQ(heard->completed, retry);
        EXPECT_EQ(heard->failure, retry ? Text() : Text("Retry Cancel"));
        EXPECT_FALSE(keeper->answer) << "the request has left the retry session";
    }
    RetryManager::instance = nullptr;
}

TEST_F(Downloads, FailWhenTheNetworkDoesAndTheRetrySessionHasEnded)
{
    auto keeper = make<RetryKeeper>();
    // The session refuses the request, so nobody will ever answer for it. The task must fail by
    // itself instead of waiting.
    keeper->hasEnded = true;
    RetryManager::instance = keeper;
    RetryManager::networkDisabled = true;
    auto task = download();
    task->setRetryId(7);
    auto heard = run(task);
    EXPECT_TRUE(heard->failure.contains("Network is Disabled")) << heard->failure.chars();
    RetryManager::networkDisabled = false;
    RetryManager::instance = nullptr;
}

TEST_F(DownloadsByHand, AskThePlayerOnlyAboutFilesForWhichSomebodyWaits)
{
    auto keeper = make<RetryKeeper>();
    RetryManager::instance = keeper;
    constexpr auto name = "gpu/fish.starpak";
    auto package = smallPackage().write();
    publish(name, package);
    // Both tasks ask for the same package and share one download. They differ in the session that
    // is to be asked.
    auto request = [&](int session) {
        auto task = make<RaraPakAvailabilityTask>(name, AvailabilityLevel::GPU);
        task->setRetryId(session);
        task->execute();
        return task;
    };
    auto first = request(7), second = request(8);
    http->last()->fail();
    EXPECT_EQ(keeper->failed, keeper->member);
    first->cancel();
    EXPECT_TRUE(keeper->answer) << "the second one still waits";
    // With the last waiting task gone, the download leaves the session. It then goes on by itself
    // after a short pause, so the package may be there for a later request.
    second->cancel();
    EXPECT_FALSE(keeper->answer) << "the download continues without asking";
    clock->advance(100);
    EXPECT_EQ(requests(), 2);
    // The new task joins the download that is already running, so the number of requests stays at
    // 2, and its session becomes the one to ask.
    auto last = request(9);
    auto heard = make<Outcome>(last);
    EXPECT_EQ(requests(), 2);
    EXPECT_TRUE(keeper->answer);
    http->last()->reply(package);
    EXPECT_TRUE(ends(heard));
    EXPECT_EQ(heard->completed, 1);
    RetryManager::instance = nullptr;
}

// The retry session of a picture that appears by itself never asks the player. A popup that needs the same package must
// not wait for that session, because the player couldn't close the popup.
TEST_F(DownloadsByHand, AreRepeatedByTheRetrySessionOfTheLatestRequest)
{
    auto keeper = make<RetryKeeper>();
    RetryManager::instance = keeper;
    constexpr auto name = "gpu/fish.starpak";
    publish(name, smallPackage().write());
    auto request = [&](int session) {
        auto task = make<RaraPakAvailabilityTask>(name, AvailabilityLevel::GPU);
        task->setRetryId(session);
        auto heard = make<Outcome>(task);
        task->execute();
        return heard;
    };
    auto picture = request(7);
    http->last()->fail();
    // The popup joins while the download waits for an answer of session 7. The registration moves
    // to session 8, and the download is tried again without that answer.
    auto popup = request(8);
    EXPECT_EQ(keeper->session, 8);
    clock->advance(100);
    EXPECT_EQ(requests(), 2);
    http->last()->fail();
    // After the second failure, both wait for the session of the popup, and neither has been told
    // of a failure.
    EXPECT_FALSE(picture->ended() || popup->ended());
    RetryManager::instance = nullptr;
}

// Requests for the same package share its download, but they deal with a lost network differently.
struct SharedDownloads : DownloadsByHand {
    enum Kind { Popup, Ordinary, Optional, Picture };
    // Lost ends each open request with an error, and Stalled leaves it without any answer. Refused
    // replies with status 404, and Damaged delivers bytes that aren't the package.
    enum Network { Lost, Stalled, Refused, Damaged, Good };
    // Indexed by Kind, so the order must be the same as in the enumeration.
    static constexpr std::array kKinds{"popup", "ordinary request", "optional request", "picture"};

    Ref<ModulesRetryManagerImpl> sessions = make<ModulesRetryManagerImpl>();
    Ref<Bytes> package = smallPackage().write();
    Text name;

    void SetUp() override
    {
        DownloadsByHand::SetUp();
        sessions->init();
        // The popup needs a view to open. This one draws nothing, and the tests ask isOpen() and
        // answer in the player's place.
        RetryPopup::view = [](bool) {};
        RetryManager::instance = sessions;
    }
    void TearDown() override
    {
        RetryManager::instance = nullptr;
        RetryPopup::view = nullptr;
        sessions = nullptr;
        DownloadsByHand::TearDown();
    }

    struct Request {
        Kind kind;
        Ref<RaraPakAvailabilityTask> task;
        Ref<Outcome> outcome;
    };
    void publishNext()
    {
        // The counter is static and gives every pair a package name of its own. A package already
        // cached by an earlier pair would need no download.
        static int count = 0;
        http->requests->clear();
        name = Text("gpu/fish") + ++count + ".starpak";
        publish(name.chars(), package);
    }
    Request request(Kind kind, Ref<AvailabilityLevel> level)
    {
        // An optional request counts as completed even when its package can't be had, which the
        // expectations below depend on.
        auto task =
            kind == Optional ? make<DynamicAssetLoadTask>(name, level) : make<RaraPakAvailabilityTask>(name, level);
        if (kind == Picture)
            task->retryAutomatically();
        // If the player cancels, the popup closes.
        auto onAnswer = [task](Ref<RetryResponse> response) {
            if (response->retry)
                return;
            // A cancelled task tells its listeners nothing. The error is dispatched by hand, so
            // that the outcome of a closed popup ends.
            task->cancel();
            task->dispatchError("closed");
        };
        if (kind == Popup)
            task->registerRetry(RetryType::PromptWithCancel, "popup", {task, onAnswer});
        // The outcome must listen before the task starts, or it could miss an end that comes at
        // once.
        Request request{kind, task, make<Outcome>(task)};
        task->execute();
        return request;
    }
    void pass(int seconds, Network network)
    {
        // Time advances in quarters of a second, and all open requests are answered before each
        // step. Repetitions that start during a step are therefore met by the same network in the
        // next one.
        for (int i = 0; i < seconds * 4; ++i) {
            // Loops over a copy, because failing or answering a request can add new ones to the
            // list.
            for (auto open : http->requests->copy()) {
                if (open->closed || network == Stalled)
                    continue;
                if (network == Refused)
                    open->statusReceived->dispatch(404);
                if (network == Lost || network == Refused)
                    open->fail();
                else
                    open->reply(network == Good ? package : make<Bytes>("damaged"));
            }
            clock->advance(250);
        }
    }
    // Whether the player isn't held up by this request, or is asked what to do.
    static bool isFine(const Request& request)
    {
        // A picture holds nobody up while it waits. Any other request must have ended or have led
        // to a popup that asks the player.
        return request.kind == Picture || request.outcome->ended() || RetryPopup::isOpen();
    }
    bool endsWhenTheNetworkIsBack(const Request& request)
    {
        // Every check also lets a second pass. Waiting alone wouldn't do, since pauses between
        // attempts end when the clock is advanced.
        return waitUntil([&] {
            pass(1, Good);
            return request.outcome->ended();
        });
    }
    void forEachPair(std::function<void(Kind, Kind, Ref<AvailabilityLevel>)> check)
    {
        // Four kinds after four kinds at two levels make 32 combinations, each with a new package.
        for (int first = Popup; first <= Picture; ++first)
            for (int second = Popup; second <= Picture; ++second)
                for (auto level : {AvailabilityLevel::Disk.ref(), AvailabilityLevel::GPU.ref()}) {
                    SCOPED_TRACE(std::string(kKinds[size_t(first)]) + ", then " + kKinds[size_t(second)] + " to "
                        + level->name().str());
                    publishNext();
                    check(Kind(first), Kind(second), level);
                }
    }
};

TEST_F(SharedDownloads, HoldNobodyUpWhenTheNetworkIsLost)
{
    for (Network network : {Lost, Stalled})
        for (int secondsBetween : {0, 2, 40})
            forEachPair([&](Kind one, Kind other, Ref<AvailabilityLevel> level) {
                SCOPED_TRACE(secondsBetween);
                auto first = request(one, level);
                pass(secondsBetween, network);
                auto second = request(other, level);
                pass(30, network);
                EXPECT_TRUE(isFine(first) && isFine(second));
                // Two popups can wait for an answer one after the other, so the player cancels
                // twice. After that, none may open again.
                for (int i = 0; i < 2; ++i) {
                    RetryPopup::answer(RetryResponse::createCancel());
                    pass(30, network);
                }
                EXPECT_FALSE(RetryPopup::isOpen());
                EXPECT_TRUE(isFine(first) && isFine(second));
                EXPECT_TRUE(endsWhenTheNetworkIsBack(first) && endsWhenTheNetworkIsBack(second));
                // An optional request completes without its package, and a picture completes when
                // the network is back. The popup was cancelled and the ordinary request has given
                // up, so they have failed.
                EXPECT_EQ(first.outcome->completed, one == Optional || one == Picture);
                EXPECT_EQ(second.outcome->completed, other == Optional || other == Picture);
            });
}

TEST_F(SharedDownloads, GoOnWhenOneOfTheRequestsIsCancelled)
{
    for (bool firstLeaves : {true, false})
        for (int secondsBetween : {0, 40})
            forEachPair([&](Kind one, Kind other, Ref<AvailabilityLevel> level) {
                SCOPED_TRACE(Text(firstLeaves ? "the first one leaves after " : "the second one leaves after ").str()
                    + std::to_string(secondsBetween));
                auto first = request(one, level), second = request(other, level);
                pass(secondsBetween, Lost);
                // References are used, so the same checks serve whichever request leaves.
                auto& left = firstLeaves ? first : second;
                auto& stays = firstLeaves ? second : first;
                // After 40 seconds, the leaving request may have ended already. Cancelling must
                // not change this, and must not add an end if there was none.
                bool hadEnded = left.outcome->ended();
                left.task->cancel();
                pass(30, Lost);
                EXPECT_EQ(left.outcome->ended(), hadEnded);
                EXPECT_TRUE(isFine(stays));
                EXPECT_EQ(RetryPopup::isOpen(), stays.kind == Popup) << "nobody else needs the player's answer";
                RetryPopup::answer(RetryResponse::createRetry());
                // Whatever kind stays, the shared download must still bring it to an end after the
                // other has left.
                EXPECT_TRUE(endsWhenTheNetworkIsBack(stays));
            });
}

TEST_F(SharedDownloads, FailForGoodIfTheFileIsMissingOrDamaged)
{
    for (Network network : {Refused, Damaged})
        forEachPair([&](Kind one, Kind other, Ref<AvailabilityLevel> level) {
            // The third request has the kind of the second, so a failure must reach more than one
            // waiting request of the same kind.
            auto first = request(one, level), second = request(other, level), third = request(other, level);
            pass(10, network);
            for (auto& each : {first, second, third}) {
                EXPECT_TRUE(each.outcome->ended());
                // An optional request completes without the file, and the other kinds fail,
                // including the picture that would otherwise repeat by itself.
                EXPECT_EQ(each.outcome->completed, each.kind == Optional);
            }
            EXPECT_FALSE(RetryPopup::isOpen());
            // Three attempts for each of the three requests are the upper bound.
            EXPECT_LE(requests(), 9);
            int before = requests();
            // Another minute must bring no further request. This shows that the failure is final
            // and not a long pause.
            pass(60, network);
            EXPECT_EQ(requests(), before);
        });
}

// A retry session would ask the player again and again, or download the wrong file for ever.
TEST_F(Downloads, AMissingOrWrongFileFailsWithoutTheRetrySession)
{
    auto keeper = make<RetryKeeper>();
    RetryManager::instance = keeper;
    publish(kFile, make<Bytes>("one"));
    for (auto how : {"status", "wrong"}) {
        // The fault lasts for all three attempts, so the task comes to its final failure.
        server.behave({{"what", std::string("/local-file/") + kFile}, {"how", how}, {"status", 404}, {"times", 3}});
        auto task = download();
        task->setRetryId(7);
        auto heard = run(task);
        EXPECT_TRUE(heard->failure.contains("attempt: 3")) << heard->failure.chars();
        // The name would be set if the session had been told of a failure. It must still be null.
        EXPECT_EQ(keeper->failed, Text());
    }
    RetryManager::instance = nullptr;
}

// The server will deliver the file later. The retry session notices when.
TEST_F(Downloads, TheRetrySessionRepeatsAFileOfABusyServer)
{
    auto keeper = make<RetryKeeper>();
    RetryManager::instance = keeper;
    publish(kFile, make<Bytes>("one"));
    // These codes stand for a request timeout, too many requests and an unavailable service. They
    // can pass with time, unlike the 404 of the test above.
    for (int status : {408, 429, 503}) {
        server.behave({{"what", std::string("/local-file/") + kFile}, {"how", "status"}, {"status", status}});
        auto task = download();
        task->setRetryId(7);
        task->execute();
        EXPECT_TRUE(waitUntil([&] { return !keeper->failed.isNull(); })) << status;
        EXPECT_EQ(std::exchange(keeper->failed, nullptr), keeper->member);
        // The session never answers here, so the waiting task is cancelled before the next status
        // is tried.
        task->cancel();
    }
    RetryManager::instance = nullptr;
}

TEST_F(Downloads, ACancelledDownloadNotifiesNobody)
{
    publish(kFile, someBytes(100'000));
    misbehave(kFile, "stall");
    auto task = download();
    auto heard = make<Outcome>(task);
    task->execute();
    // Cancel when data has already arrived, so that an open transfer is stopped and not merely a
    // planned one.
    EXPECT_TRUE(waitUntil([&] { return task->getProgress() > 0; }));
    task->cancel();
    // A minute exceeds the timeouts and pauses of the attempts. A timer that was left behind would
    // repeat the download or report an error.
    clock->advance(60000);
    EXPECT_FALSE(heard->ended());
    EXPECT_EQ(asked(kFile), 1);
}

TEST_F(Downloads, ACompressedPackageIsStoredUnpacked)
{
    auto plain = smallPackage().write();
    publish("gpu/fish.starpak", smallPackage().writeCompressed());
    auto load = make<RaraPakByteLoadTask_MobileCache>("test");
    load->setPakName("gpu/fish.starpak");
    EXPECT_EQ(run(load)->completed, 1);
    EXPECT_EQ(load->byteArray()->data, plain->data);
    // The name on the disk contains the checksum of the unpacked bytes, and not the one of the
    // compressed file that the server lists.
    std::string unpacked = "_" + std::to_string(crc32Of(plain)) + ".starpak ";
    EXPECT_TRUE(cached().ends_with(unpacked)) << cached();

    // The package is also unpacked when it is downloaded again.
    auto forced = make<DownloadCachedAssetTask>("test", "gpu/fish.starpak", true);
    EXPECT_EQ(run(forced)->completed, 1);
    // A space follows each name, so a single space means a single file. The forced download has
    // replaced the first one.
    EXPECT_EQ(std::ranges::count(cached(), ' '), 1) << cached();
    startIn("dev");
    load = make<RaraPakByteLoadTask_MobileCache>("test");
    // The part between the bars doesn't belong to the path. The package is found in the cache, and
    // the number of requests stays at the two made before.
    load->setPakName("|Offer_1|gpu/fish.starpak");
    EXPECT_EQ(run(load)->completed, 1);
    EXPECT_EQ(load->byteArray()->data, plain->data);
    EXPECT_EQ(asked("gpu/fish.starpak"), 2);
}

TEST_F(Downloads, TheNextStartUsesADownloadedSplashScreen)
{
    publish("gpu/season.starpak", smallPackage().writeCompressed());
    auto splash = make<DynamicAsset>();
    splash->programName = "ApplicationSplashScreen";
    splash->url = "gpu/season.starpak";
    // The manager has to know the asset before the splash screen's code is installed and the game
    // becomes visible, since that signal starts the download.
    DynamicAssetsPm::instance = make<DynamicAssetsPm>();
    DynamicAssetsPm::instance->updateNewSegmented(make<List<Ref<DynamicAsset>>>(std::initializer_list{splash}));
    DynamicApplicationSplashScreen::install();
    GameSignals::instance->gameBecameVisible->dispatch();

    auto store = HostCookieManager::getAppCookie();
    // The path of the downloaded file is kept in the stored cookie, where the next start can read
    // it before any asset is loaded.
    auto kept = [&] { return store->read(ApplicationSplashScreen::OVERRIDE_COOKIE_FILE).to<Text>(); };
    EXPECT_TRUE(waitUntil([&] { return !kept().isNull(); }));
    EXPECT_TRUE(make<File>(kept())->exists()) << kept().str();
    // The cookie and the manager are shared, so a later test would otherwise find this splash
    // screen.
    store->reset();
    DynamicAssetsPm::instance = nullptr;
}

TEST_F(Downloads, APackageIsDownloadedEvenIfScriptsFail)
{
    for (auto name : {"RaraPakByteLoadTask_MobileCache.start", "DownloadCachedAssetTask.downloadTask",
             "DownloadAssetTask.execute", "DownloadAssetTask.processByteArray", "DownloadAssetTask.onWriteComplete",
             "PakRAMLoadTask.onPakBytesLoaded", "RaraPak.init", "RaraPakLibrary.registerLibrary.before",
             "RaraPakLibrary.registerLibrary.after", "RaraPakAsyncReader.completed",
             "PakRAMLoadTask.loadBinaryDataToMediaObjects", "PakGPULoadTask.executeImpl",
             "RaraPakAvailabilityTask.onMediaLoadedToRAM", "RaraPakAvailabilityTask.completeTask",
             "DownloadCachedAssetTask.createDownloadTaskIfNeeded.before",
             "DownloadCachedAssetTask.createDownloadTaskIfNeeded", "PakGPULoadTask.createTaskList",
             "RaraPakByteLoadTask_MobileCache.getDownloadUrl", "MobileAssetsHelper.createAssetDownloadData",
             "FileVersionManager.getDownloadLink"})
        ScriptingUtils::subscribe(name, [] { throw Error("a script's error"); });
    publish("gpu/fish.starpak", smallPackage().write());
    auto request = make<RaraPakAvailabilityTask>("gpu/fish.starpak", AvailabilityLevel::GPU);
    EXPECT_EQ(run(request->applyAsyncRead(GreenThreadPriority::Normal))->completed, 1);
}

TEST_F(Downloads, ADamagedOrMissingCachedFileIsDownloadedAgain)
{
    publish(kFile, make<Bytes>("one"));
    run(download());
    auto load = [&] {
        auto task = make<UrlBytesLoadTask_MobileCache>("test");
        task->setUrl(kFile);
        EXPECT_EQ(run(task)->completed, 1);
        return task->byteArray()->text();
    };
    // Two bytes remain of the three. The file exists, so a check for its presence alone wouldn't
    // notice the damage.
    OrvixFileCache::instance()->getFile(kFile)->writeText("on");
    EXPECT_EQ(load(), "one");
    EXPECT_EQ(asked(kFile), 2);
    OrvixFileCache::instance()->getFile(kFile)->remove();
    EXPECT_EQ(load(), "one");
    EXPECT_EQ(asked(kFile), 3);
    // The repaired file is used from the cache, so the count stays at 3.
    EXPECT_EQ(load(), "one");
    EXPECT_EQ(asked(kFile), 3);
}

TEST_F(Downloads, ACachedPackageThatCantBeReadIsReportedBeforeItsLoadFails)
{
    constexpr auto name = "gpu/fish.starpak";
    publish(name, smallPackage().write());
    run(download(name));
    // The script runs when the cached file is about to be read. At that moment a folder takes the
    // file's name, so reading fails although the download had succeeded.
    ScriptingUtils::subscribeOnce("RaraPakByteLoadTask_MobileCache.readFileFromCache", [] {
        auto file = OrvixFileCache::instance()->getFile("gpu/fish.starpak");
        file->remove();
        file->createDirectory();
    });
    // Static, so that the callbacks can use it without capturing it. The text records the order:
    // the report with the package's name has to come before the failure.
    static std::string heard;
    CommonSignals::init();
    CommonSignals::PakReadIOError->addOnce([](Text url) { heard += url.str(); });
    auto load = make<RaraPakByteLoadTask_MobileCache>("test");
    load->setPakName(name);
    load->getErrorSignal()->addOnce([] { heard += " failed"; });
    run(load);
    EXPECT_EQ(heard, "gpu/fish.starpak failed");
    EXPECT_FALSE(OrvixFileCache::instance()->exists(name)) << "the next try downloads it";
}

TEST_F(Downloads, PlayersGetPackagesOnlyOverHttpsAndChecked)
{
    auto http = make<ManualHttp>();
    Http::install(http);
    startIn("production");
    auto package = smallPackage().write();
    Text crc = Text::of(crc32Of(package));
    // The number after v is the checksum that the package must have. With http, the request goes
    // out over https instead. The wrong checksum of the cat is noticed after downloading, while
    // the addresses of the dog are rejected without any request.
    struct {
        Text url;
        Text asked;
        bool comes;
    } cases[] = {
        {"http://cdn.example/fish.starpak?v=" + crc, "https://cdn.example/fish.starpak", true},
        {"https://cdn.example/cat.starpak?v=1", "https://cdn.example/cat.starpak", false},
        {"ftp://cdn.example/dog.starpak?v=" + crc, nullptr, false},
        {"https://cdn.example/../../dog.starpak?v=" + crc, nullptr, false},
        {"https://cdn.example/dog.starpak?v=../../dog", nullptr, false},
        {"https://cdn.example/dog.starpak", nullptr, false},
    };
    for (auto& [url, asked, comes] : cases) {
        http->requests->clear();
        auto task = download(url);
        auto heard = make<Outcome>(task);
        task->execute();
        EXPECT_EQ(http->requests->isEmpty() ? Text() : http->last()->url, asked);
        // Three answers cover all attempts, with the clock moved on after each so that the next
        // one can begin. A rejected address has no request to answer.
        for (int attempt = 0; attempt < 3 && !http->requests->isEmpty(); ++attempt) {
            http->last()->reply(package);
            clock->advance(100);
        }
        clock->advance(1000);
        EXPECT_TRUE(ends(heard)) << url.chars();
        EXPECT_EQ(heard->completed, comes) << url.chars();
    }
    // The cat was delivered three times, but its bytes didn't have the listed checksum, so the
    // fish alone is kept.
    EXPECT_EQ(cached(), "fish-" + crc.str() + ".starpak ");
    EXPECT_FALSE(folder->resolve("dog.starpak")->exists());
}

TEST(DownloadConfiguration, TakesTheNumbersOfTheServer)
{
    auto configuration = make<DownloadAssetConfiguration>();
    auto listed = [](Ref<List<int>> numbers) {
        std::string text;
        for (int number : numbers)
            text += std::to_string(number) + " ";
        return text;
    };
    // Without usable numbers, the defaults apply: timeouts of 5000, 10000 and 10000, and a speed
    // of 50. In "5000, x,15000 " the x is skipped and the spaces are ignored. A 0 is a valid speed
    // and doesn't bring back the default.
    for (auto& [stale, speeds, expected] : {std::tuple<Text, Text, std::string>{nullptr, "x", "5000 10000 10000 50 "},
             {"5000, x,15000 ", "0", "5000 15000 0 "}, {"1,2,3,4", nullptr, "1 2 3 4 50 "}}) {
        // The same object is initialized three times, so init has to replace the earlier numbers
        // and not add to them.
        configuration->init(stale, speeds);
        EXPECT_EQ(
            listed(configuration->downloadAttemptStaleTimeouts()) + listed(configuration->downloadAttemptMinKBPSs()),
            expected);
    }
}

// ---- A process that is killed ---------------------------------------------------------------------------------

struct KilledDownloads : Downloads {
    // Runs in the process that will be killed. Uses the folder and the server of the process that has started it.
    [[noreturn]] void downloadUntilKilled()
    {
        folder->remove();
        // Must come before the start of the game, so that it opens the cache of the other process.
        Directories::the().storage = getenv("KILLED_IN");
        startIn("dev");
        HostVarsManager::addParameter("staticApplicationUrl", getenv("KILLED_WITH"));
        FileVersionManager::init();
        // The list that the first process published exists in that process's memory. It is handed
        // over as JSON in the environment.
        login->applicationDeployment->parse(JSONObject::fromString(getenv("KILLED_LIST")));
        // The downloads are forced and never stop, so the kill can hit any step: receiving,
        // unpacking, writing or replacing a file that is in the cache already.
        for (;;)
            for (Text name : {"gpu/fish.starpak", "gpu/shop.dat"})
                run(make<DownloadCachedAssetTask>("test", name, true));
    }
    pid_t startOther(Text list)
    {
        pid_t child = fork();
        if (child != 0)
            return child;
        // With these variables, the test library might leave this test to another process.
        unsetenv("GTEST_TOTAL_SHARDS");
        unsetenv("GTEST_SHARD_INDEX");
        // Run the test in this process, and not in another child, so that it ends when the process is killed.
        setenv("TEST_IN_PLACE", "1", 1);
        // The variables must be set before execl, which passes the environment on. KILLED_IN also
        // tells the new process that it is the one to be killed.
        setenv("KILLED_IN", (path + "/storage").c_str(), 1);
        setenv("KILLED_WITH", server.address().c_str(), 1);
        setenv("KILLED_LIST", list.chars(), 1);
        // Hides the report of the second test run, which would mix with the output of this one.
        dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
        // Starts the same program again with this one test. A fresh process is needed, because
        // after fork only the calling thread goes on in the child.
        execl("/proc/self/exe", "tests", "--gtest_filter=KilledDownloads.*", nullptr);
        // Reached when the program can't be started. _exit skips the exit handlers and the
        // buffered output, which belong to the parent.
        _exit(1);
    }
};

TEST_F(KilledDownloads, LeaveAUsableCache)
{
    if (getenv("KILLED_IN"))
        downloadUntilKilled();
    PackageWriter writer = smallPackage();
    writer.addBytes(someBytes(3'000'000));
    // The server delivers the compressed form, and the comparison at the end uses the plain one,
    // because packages are stored unpacked.
    auto package = writer.write(), packed = writer.writeCompressed(), data = someBytes(2'000'000, 7);
    publish("gpu/fish.starpak", packed);
    publish("gpu/shop.dat", data);
    // The checksums are those of the published bytes, so the package is listed with the checksum
    // of its compressed form.
    Text list = Text("{\"files\":[{\"path\":\"gpu/fish.starpak\",\"crc\":") + double(crc32Of(packed))
        + "},{\"path\":\"gpu/shop.dat\",\"crc\":" + double(crc32Of(data)) + "}]}";
    for (int i = 0; i < 12; ++i) {
        size_t before = server.asked().size();
        pid_t child = startOther(list);
        // Waits up to 20 seconds for the first request, so that the time for starting the process
        // doesn't count towards the delay before the kill.
        for (int wait = 0; wait < 20000 && server.asked().size() == before; ++wait)
            usleep(1000);
        ASSERT_GT(server.asked().size(), before) << "the other process does not download";
        // The rounds kill after 0, 7, 14 and up to 77 milliseconds, and so at different stages of
        // the work. The cache is kept from round to round.
        usleep(unsigned(i) * 7000);
        kill(child, SIGKILL);
        // The child must be gone before this process opens the same cache. Waiting also removes
        // its entry from the process table.
        waitpid(child, nullptr, 0);

        startIn("dev");
        auto fish = make<RaraPakByteLoadTask_MobileCache>("test");
        fish->setPakName("gpu/fish.starpak");
        auto shop = make<UrlBytesLoadTask_MobileCache>("test");
        shop->setUrl("gpu/shop.dat");
        EXPECT_EQ(run(fish)->completed + run(shop)->completed, 2);
        // Compared inside EXPECT_TRUE, because EXPECT_EQ would print megabytes of data if they
        // differed.
        EXPECT_TRUE(fish->byteArray()->data == package->data);
        EXPECT_TRUE(shop->byteArray()->data == data->data);
        int files = 0;
        for (auto& entry : std::filesystem::recursive_directory_iterator(path + "/storage/cache"))
            files += entry.is_regular_file();
        EXPECT_EQ(files, 3) << "only the two files and their list remain, without unfinished files";
    }
}

#include "tests/client/ui/application/DownloadTest.classes.h"
