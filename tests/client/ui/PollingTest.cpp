// Tests the requests that the game repeats regularly. The test itself plays the server.

#include "tests/client/Launched.h"
#include "tests/platform/Await.h"

#include "ApplicationContextHelper.h"
#include "GameSignals.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "common/utils/HostApplicationState.h"
#include "platform/files/File.h"
#include "platform/http/curl/CurlHttp.h"
#include "platform/http/manual/ManualHttp.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "sample/server/SampleServer.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "ui/GameTimer.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/polling/AbstractPollingDataRequestProvider.h"
#include "ui/polling/DataPollingCommand.h"
#include "ui/polling/DataPollingService.h"

using Every = DataPollingSchedulerId;

// A test that moves the clock, and with it the game's timer.
struct TickingTest : Launched {
    void SetUp() override
    {
        Launched::SetUp();
        // The timer is a singleton in a static member. Clearing it makes instance() create a new
        // timer, without the listeners of an earlier test.
        GameTimer::record().setStatic("_instance", nullptr);
        timer = GameTimer::instance();
    }
    void TearDown() override
    {
        // The restart signal stops the old timer. It has to come before the member is cleared,
        // while that timer is still the current one.
        ApplicationRestartSignal::signal()->dispatch();
        GameTimer::record().setStatic("_instance", nullptr);
        Launched::TearDown();
    }
    // The timer ticks once per second, so `times` is also the number of seconds that pass.
    void tick(int times = 1) { clock->advance(times * 1000); }

    Ref<GameTimer> timer;
};

// ---- The timer ----

class TickCounter : public Object {
    CLASS()
public:
    void onTick() { ++ticks; }
    void onLobbyTick() { ++lobbyTicks; }
    void fail() { throw Error("no such label"); }
    int ticks = 0, lobbyTicks = 0;
};

TEST_F(TickingTest, OnlyNotifiesTheLobbyWhileItIsShown)
{
    GameSignals::instance = make<GameSignals>();
    auto counter = make<TickCounter>();
    timer->application()->add(counter, &TickCounter::onTick);
    timer->lobby()->add(counter, &TickCounter::onLobbyTick);
    EXPECT_EQ(counter->ticks, 0);
    // Two ticks pass in each view. The lobby's count stands still in the room, while the
    // application's goes on to 3 * 2 = 6.
    for (auto [view, lobbyTicks] : {std::pair{ApplicationGameView::Lobby.ref(), 2},
             {ApplicationGameView::Room.ref(), 2}, {ApplicationGameView::Lobby.ref(), 4}}) {
        ApplicationGameView::setCurrentView(view);
        tick(2);
        EXPECT_EQ(counter->lobbyTicks, lobbyTicks);
    }
    EXPECT_EQ(counter->ticks, 6);

    // No ticks are counted during the 30 seconds in the background, and returning doesn't add one
    // by itself.
    HostApplicationState::setActive(false);
    tick(30);
    HostApplicationState::setActive(true);
    EXPECT_EQ(counter->ticks, 6);
    tick();
    EXPECT_EQ(counter->ticks, 7) << "missed ticks aren't repeated";

    ApplicationRestartSignal::signal()->dispatch();
    tick();
    EXPECT_EQ(counter->ticks, 7);
    ApplicationGameView::setCurrentView(nullptr);
    GameSignals::instance = nullptr;
}

TEST_F(TickingTest, GoesOnWhenAListenerFails)
{
    GameSignals::instance = make<GameSignals>();
    ApplicationGameView::setCurrentView(ApplicationGameView::Lobby);
    auto counter = make<TickCounter>();
    timer->application()->add(counter, &TickCounter::onTick);
    // The failing listener is called on both ticks. Neither the lobby's listeners nor the next
    // tick may be lost through it.
    timer->application()->add(counter, &TickCounter::fail);
    timer->lobby()->add(counter, &TickCounter::onLobbyTick);
    tick(2);
    EXPECT_EQ(counter->ticks, 2);
    EXPECT_EQ(counter->lobbyTicks, 2);
    EXPECT_NE(logged().find("onTimerTick application error no such label"), std::string::npos);
    ApplicationGameView::setCurrentView(nullptr);
    GameSignals::instance = nullptr;
}

// ---- Polling ----

// Requests the data with the name `what`, or nothing if the name is empty.
class Asker : public AbstractPollingDataRequestProvider {
    CLASS()
public:
    explicit Asker(Text what = "") : what(std::move(what)) {}
    // Has three outcomes: an error, no request for this round, or a request that carries the name.
    // The flag is read on every call, so a test can make an asker fail and recover while it is
    // scheduled.
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override
    {
        if (fails)
            throw Error("no club");
        return what.isEmpty() ? nullptr : make<DynamicString>(what);
    }
    Text what;
    bool fails = false;
};

class StandingsResponse : public BaseOrvixRPCObject, public virtual IRequestAware {
    CLASS()
public:
    RECEIVED Text leader;
    Text askedFor;
    // Connects the answer with its request by remembering the requested name. Without a leader it
    // throws, which is how the tests produce an answer that has a known type but is invalid.
    void processOriginalRequest(Ref<BaseOrvixRPCObject> request) override
    {
        askedFor = as<DynamicString>(request)->getValue().toText();
        if (!leader)
            throw Error("nobody leads");
    }
};

class StandingsBoard : public Object {
    CLASS()
public:
    // Collects entries like "slots:Ann", separated by blanks, so a test sees which request got
    // which answer and in what order.
    HANDLES void onStandings(Ref<StandingsResponse> response)
    {
        shown += (shown.empty() ? "" : " ") + (response->askedFor + ":" + response->leader).str();
    }
    std::string shown;
};

struct PollingTest : TickingTest {
    Ref<Context> context = make<Context>();
    Ref<DataPollingService> service = make<DataPollingService>();
    Ref<StandingsBoard> board = make<StandingsBoard>();
    Ref<ManualHttp> http = make<ManualHttp>();

    // The order matters: the manual HTTP has to be installed before requests are made, and the
    // answer type registered under "standings" before an answer with that name is read. The beans
    // are added before the context is built, and the signal that the context exists comes last.
    void SetUp() override
    {
        TickingTest::SetUp();
        Http::install(http);
        CommonSignals::init();
        GameSignals::instance = make<GameSignals>();
        OrvixDtoLibrary_Shared::init();
        OrvixRPCObjectRepository::registerDTO(StandingsResponse::record().ref(), "standings");
        OrvixRpcConfiguration::instance()->init(nullptr, nullptr, nullptr, nullptr);
        for (Ref<Object> bean : {Ref<Object>(service), Ref<Object>(make<DataPollingCommand>()), Ref<Object>(board)})
            context->add(bean);
        context->build();
        ApplicationContextHelper::mainApplicationContextCreated()->dispatch();
    }
    void TearDown() override
    {
        // The context goes first, while the signals and the HTTP that its beans use are still
        // there.
        context->destroy();
        GameSignals::instance = nullptr;
        Http::install(nullptr);
        TickingTest::TearDown();
    }
    // Returns the names of the data that a call has requested. -1 is the last call.
    std::string asked(int request = -1) const
    {
        auto requests = http->requests;
        // One call carries a list of requests in a single form field. Their values are joined
        // without a separator, so "a" and "b" in the same call give "ab".
        auto json = JSONObject::fromString(
            requests[request < 0 ? requests->size() + request : request]->fields->get("OrvixRPC_param"));
        std::string names;
        auto all = json->getArray("requests");
        for (int i = 0; i < all->getLength(); ++i)
            names += all->itemAt(i).to<Ref<JSONObject>>()->getString("value").str();
        return names;
    }
    int calls() const { return http->requests->size(); }
    // Wraps the list in a successful reply and gives it to the latest call only. Older calls
    // without an answer have to be answered through `http->requests`.
    void answer(const char* responses = "[]")
    {
        http->last()->reply((Text(R"({"success":true,"data":{"$":"183","responses":)") + responses + "}}").view());
    }
};

TEST_F(PollingTest, SendsAllDueRequestsInOneCall)
{
    auto silent = make<Asker>();
    auto every3 = make<Asker>("a");
    // The same asker is scheduled twice but must appear once, as "a" and not "aa". The silent one
    // adds nothing to the call.
    for (auto asker : {silent, every3, every3})
        service->scheduleDataPolling(Every::Scheduler_3_Seconds, asker);
    service->scheduleDataPolling(Every::Scheduler_6_Seconds, make<Asker>("b"));
    service->scheduleDataPolling(Every::Scheduler_30_Seconds, make<Asker>("c"));
    service->scheduleDataPolling(Every::Scheduler_60_Seconds, make<Asker>("d"));
    service->scheduleDataPolling(Every::Scheduler_300_Seconds, make<Asker>("e"));
    std::map<int, std::string> calls;
    for (int second = 1; second <= 300; ++second) {
        int before = this->calls();
        tick();
        if (this->calls() == before)
            continue;
        EXPECT_EQ(this->calls(), before + 1);
        calls[second] = asked();
        // Without an answer the next poll would be held back, and the count below would be wrong.
        answer();
    }
    // The longer intervals are multiples of 3 and join calls that are made anyway, so 300 / 3 =
    // 100 calls remain. At 6 seconds the call holds "ab", at 300 it holds everything.
    EXPECT_EQ(calls.size(), 100u);
    for (auto [second, names] : {std::pair{3, "a"}, {6, "ab"}, {9, "a"}, {30, "abc"}, {60, "abcd"}, {300, "abcde"}})
        EXPECT_EQ(calls[second], names) << second;
}

TEST_F(PollingTest, WaitsForTheAnswerBeforeItAsksAgain)
{
    auto asker = make<Asker>("a");
    service->scheduleDataPolling(Every::Scheduler_3_Seconds, asker);
    tick(3);
    EXPECT_EQ(calls(), 1);
    // `true` sends the request at once, even though the first call is still open. The asker also
    // stays in its schedule of 6 seconds.
    service->scheduleDataPolling(Every::Scheduler_6_Seconds, make<Asker>("now"), true);
    EXPECT_EQ(asked(), "now") << "this request doesn't wait for the schedule";
    answer();
    tick(2);
    EXPECT_EQ(calls(), 2);
    // This is the first call, open since second 3. A reply without a list of responses also ends
    // the waiting.
    http->requests[0]->reply(R"({"success":true,"data":{"$":"183"}})");
    tick();
    EXPECT_EQ(calls(), 3);
    // Second 6 has come, which is due for both intervals, so both askers share the call.
    EXPECT_EQ(asked(), "anow");
    service->removeDataPollingScheduler(Every::Scheduler_3_Seconds, asker);
    answer();
    // At second 9 only the 3 second interval is due, and its asker has been removed. Nothing is
    // left to send, so no call is made.
    tick(3);
    EXPECT_EQ(calls(), 3);
}

TEST_F(PollingTest, UsesTheOtherAnswersIfOneIsInvalid)
{
    std::string signalled;
    service->responseArrivedSignal()->add(
        service, [&](Ref<BaseOrvixRPCObject> response) { signalled += response->getOrvixId().str() + " "; });
    for (auto name : {"slots", "clubs", "cards", "dice", "races"})
        service->scheduleDataPolling(Every::Scheduler_3_Seconds, make<Asker>(name));
    tick(3);
    // Answers belong to requests by position: Ann to slots, an unknown type to clubs, null to
    // cards, one without a leader to dice and Bo to races. The three in the middle are skipped
    // without shifting the others, and only the two valid ones are signalled.
    answer(R"([{"$":"standings","leader":"Ann"}, {"$":"of a later version"}, null, {"$":"standings"},
        {"$":"standings","leader":"Bo"}])");
    EXPECT_EQ(board->shown, "slots:Ann races:Bo");
    EXPECT_EQ(signalled, "standings standings ");
}

TEST_F(PollingTest, ContinuesAfterAnyFailure)
{
    auto asker = make<Asker>("a");
    service->scheduleDataPolling(Every::Scheduler_3_Seconds, asker);
    // Three ways to fail: a reply that reports an error, no reply at all, and a success without
    // data. In the second, the call of second 6 stays open until second 11, and a new one is still
    // expected by second 14.
    std::function<void()> failures[] = {
        [&] { http->last()->reply(R"({"success":false,"errorCode":"###NO###","errorMessage":"no standings"})"); },
        [&] { tick(5); },
        [&] { http->last()->reply(R"({"success":true,"data":null})"); },
    };
    for (auto& fail : failures) {
        int before = calls();
        tick(3);
        // An ASSERT, since the next step replies to the latest call, which must be the new one.
        ASSERT_EQ(calls(), before + 1);
        fail();
    }
    std::string log = logged();
    EXPECT_NE(log.find("Failed to request data polling request: no standings"), std::string::npos);

    auto broken = make<Asker>("b");
    service->scheduleDataPolling(Every::Scheduler_3_Seconds, broken);
    // An asker that throws is left out of this call, but "a" is still sent. It stays scheduled and
    // takes part again once it no longer fails.
    broken->fails = true;
    int before = calls();
    tick(3);
    EXPECT_EQ(calls(), before + 1);
    EXPECT_EQ(asked(), "a");
    answer();
    broken->fails = false;
    tick(3);
    EXPECT_EQ(asked(), "ab");

    context->destroy();
    // An asker can be removed even after the context has been destroyed.
    service->removeDataPollingScheduler(Every::Scheduler_3_Seconds, broken);
}

TEST_F(PollingTest, WorksWithARealServer)
{
    std::string path = (std::filesystem::temp_directory_path() / "polling-test-XXXXXX").string();
    // mkdtemp() replaces the X's in `path` itself, so the server below gets the name of the folder
    // that was really created.
    auto folder = make<File>(mkdtemp(path.data()));
    SampleServer server{path, path};
    // The server answers the poll from this file, so it is written before the first call.
    folder->resolve("dataPollingFacade.pollData.json")
        ->writeText(R"({"$":"183","responses":[{"$":"standings","leader":"Cy"}]})");
    server.start();
    // Replaces the manual HTTP of the fixture, so asked(), calls() and answer() are of no use in
    // this test.
    Http::install(make<CurlHttp>());
    launch("dev");
    // The address is read from the server after its start, and must be set before the first poll.
    HostVarsManager::addParameter("orvixRPC_address", server.address());
    service->scheduleDataPolling(Every::Scheduler_3_Seconds, make<Asker>("slots"));
    tick(3);
    // The schedule follows the test's clock, but the reply comes over a real connection and takes
    // real time, so it has to be awaited.
    EXPECT_TRUE(waitUntil([&] { return board->shown == "slots:Cy"; }));
    folder->remove();
}

#include "tests/client/ui/PollingTest.classes.h"
