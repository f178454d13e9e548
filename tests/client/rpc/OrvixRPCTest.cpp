/*
 * Runs remote calls from sending to their end and checks what the server gets and what the caller
 * hears. In most tests a manual HTTP object holds each request until the test answers or fails it,
 * and time passes when the test advances the clock, so limits can be checked to the millisecond.
 * The caller appends each outcome to one string, which also reveals outcomes reported twice. The
 * basic fixture has no retry manager; a derived one installs it for the tests in which calls share
 * retry sessions and the player is asked. One test replaces the manual HTTP object with curl and a
 * local server.
 */
#include "rpc/OrvixRPC.h"

#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "common/CommonSignals.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashSet.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/http/curl/CurlHttp.h"
#include "platform/http/manual/ManualHttp.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPCResponse.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "rpc/serialization/JSONDecoder.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/retry/ModulesRetryManagerImpl.h"
#include "services/retry/RetryManagerImpl.h"
#include "services/retry/RetryPopup.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "tests/client/Launched.h"
#include "tests/platform/Await.h"
#include "tests/platform/http/LocalServer.h"
#include "ui/GameTimer.h"

// The "$" entry is the type id by which the data is turned into an object. With this one,
// callbacks get the plain text "coins".
constexpr auto kGood = R"({"success":true,"data":{"$":"Pmko","value":"coins"}})";
constexpr auto kRefused = R"({"success":false,"errorCode":"###NO###","errorMessage":"no coins"})";
// This answer doesn't end a call. The call stays open and waits for another attempt or the end of
// its time.
constexpr auto kNotYet = R"({"success":false,"errorCode":"###ORIGINAL_REQUEST_YET_COMPLETED###"})";
constexpr auto kOtherDevice = R"({"success":false,"errorCode":"###PLAYING_ON_DIFFERENT_DEVICE###"})";

// Makes calls, and records in one line how they go.
class ServerCaller : public Object {
    CLASS()
public:
    // A null value is recorded as "got null".
    void onSuccess(Text value) { heard += ("got " + value + " ").str(); }
    bool onError(Ref<OrvixRPCError> error)
    {
        heard += "failed " + error->errorType->name().str() + " " + (error->errorCode + " ").str();
        // True means that the error is dealt with. After false, the game-wide error signal may be
        // raised.
        return handles;
    }
    void onCancel() { heard += "canceled "; }

    // Only prepares the call, so that tests can add time limits or retries before they send it
    // with call().
    Ref<OrvixRPC> call(Ref<OrvixRPCObject> request = nullptr)
    {
        return make<OrvixRPC>("roomFacade", "enter", request, OrvixRPC::Callback{this, &ServerCaller::onSuccess})
            ->onError({this, &ServerCaller::onError})
            ->onCancel({this, &ServerCaller::onCancel});
    }

    // Every entry ends with a space, so several outcomes can be compared as one string.
    std::string heard;
    bool handles = true;
};

struct ServerCalls : Launched {
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<ServerCaller> caller = make<ServerCaller>();
    // What the caller has recorded.
    std::string& heard = caller->heard;

    void SetUp() override
    {
        Launched::SetUp();
        HostVarsManager::addParameter("orvixRPC_address", "http://game.example/");
        Http::install(http);
        CommonSignals::init();
        // A new object for each test drops the listeners that an earlier test has added.
        GameSignals::instance = make<GameSignals>();
        OrvixDtoLibrary_Shared::init();
        // Without settings from the server, a call gets one attempt of 5000 ms.
        OrvixRpcConfiguration::instance()->init(nullptr, nullptr, nullptr, nullptr);
        // Don't show popups, because there is no screen.
        auto halt = [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); };
        aspects::signalOf("BaseMessagePopup.show", true)->add(http, halt);
    }
    void TearDown() override
    {
        // The restart comes first because it ends calls that are still open, before the hooks and
        // managers they use are taken away. The rest resets static state that would otherwise leak
        // into the next test.
        ApplicationRestartSignal::signal()->dispatch();
        aspects::restart();
        RetryManager::instance = nullptr;
        RetryManager::networkDisabled = RetryManager::registerDefaultRetry = false;
        RetryPopup::view = nullptr;
        UserPm::instance = nullptr;
        Launched::TearDown();
    }
    // Reads a form field of a request. A negative index counts from the end: with two requests, -1
    // means 2 - 1 = 1, the last one. The request must have been sent before.
    Text field(const char* name, int request = -1)
    {
        auto requests = http->requests;
        return requests[request < 0 ? requests->size() + request : request]->fields->get(name);
    }
    int requests() const { return http->requests->size(); }
};

TEST_F(ServerCalls, PostTheRequestAsAForm)
{
    // The running number is shared by all calls in the process, so it is read first instead of
    // being assumed. The next call uses this number and the one after it number + 1.
    int number = OrvixRPC::requestId_RunningNumber();
    caller->call()->call();
    // The configured address starts with http, but the request goes to https.
    EXPECT_EQ(http->last()->url, "https://game.example/orvix-rpc");
    EXPECT_EQ(field("OrvixRPC_param"), "null");
    EXPECT_EQ(field("OrvixRPC_DTO_TypeId"), "void");
    // The id consists of the player's id, the session id, the running number and the time on the
    // clock. There is no player yet, so it starts with the underscore.
    EXPECT_EQ(field("OrvixRPC_requestId"), "_" + field("sessionId") + "_#" + number + "_0");
    EXPECT_EQ(field("connectionType"), "unknown");
    EXPECT_FALSE(http->last()->fields->has("device_uuid"));

    UserPm::instance = make<UserPm>();
    UserPm::instance->user = make<User>();
    // This id doesn't fit into 32 bits and must still appear with all its digits.
    UserPm::instance->user->id = 1234567890123;
    GameProperties::putDeviceNativeId("device");
    HostVarsManager::addParameter("signed_request", "signed");
    clock->advance(70);
    auto rpc = caller->call(make<GenericData>()->add("room", 7));
    rpc->call();
    // A call object can be sent once. Repeating needs a new object or the call's own attempts.
    EXPECT_THROW(rpc->call(), Error);
    // The session id is taken from the first request, so this also checks that both calls belong
    // to the same session. The 70 at the end of the id is the time the clock was advanced.
    for (auto [name, value] : std::initializer_list<std::pair<const char*, Text>>{
             {"OrvixRPC_facade", "roomFacade"},
             {"OrvixRPC_method", "enter"},
             {"OrvixRPC_param", R"({"object":{"room":7},"$":"42"})"},
             {"OrvixRPC_DTO_TypeId", "42"},
             {"OrvixRPC_attemptCount", "1"},
             {"OrvixRPC_requestId", "1234567890123_" + field("sessionId", 0) + "_#" + (number + 1) + "_70"},
             {"client_type", "Mobile"},
             {"client_version", HostVarsManager::getApplicationVersion()},
             {"platform", "ANDROID"},
             {"brand", "welkor"},
             {"device_uuid", "device"},
             {"client_signed_request", "signed"},
         })
        EXPECT_EQ(field(name), value) << name;
}

TEST_F(ServerCalls, AreOnlySentEncrypted)
{
    for (auto address : {"game.example", "ftp://game.example"}) {
        HostVarsManager::addParameter("orvixRPC_address", address);
        // Without a time limit the failure is reported at once, so the clock needn't be advanced.
        caller->call()->setAttemptTimeouts({-1})->call();
        EXPECT_EQ(std::exchange(heard, ""), "failed IO null ");
        EXPECT_EQ(requests(), 0);
    }
}

TEST_F(ServerCalls, GiveTheFirstUsableAnswerToTheCaller)
{
    struct {
        const char* answer;
        const char* outcome;
    } cases[] = {
        {kGood, "got coins "},
        {R"({"success":true,"data":null})", "got null "},
        {R"({"success":true,"data":{"$":"Gone"}})", "got null "},
        {kRefused, "failed APPLICATION ###NO### "},
        {"{}", "failed APPLICATION null "},
        {kOtherDevice, "failed APPLICATION ###PLAYING_ON_DIFFERENT_DEVICE### "},
        {kNotYet, ""},
        {"<html>", ""},
        {"", ""},
        {"[]", ""},
        {R"({"success":true,"data":{"$":"uFrg"}})", ""},
    };
    for (auto& [answer, outcome] : cases) {
        heard.clear();
        auto rpc = caller->call();
        // A call may have several callbacks. This one has to get the same value as the caller.
        rpc->addCallback([](Value value) { EXPECT_TRUE(value.isNull() || value == Value("coins")); });
        rpc->call();
        http->last()->reply(answer);
        EXPECT_EQ(heard, outcome) << answer;
        // The call is disposed exactly when the caller has heard something.
        EXPECT_EQ(rpc->isDisposed(), *outcome != 0) << answer;
        // The shared pool must be free again after a finished call, because decoding into a pool
        // that isn't reset is an error.
        EXPECT_TRUE(JSONDecoderObjectPool::sharedInstance()->isReset() || !*outcome);
    }
}

TEST_F(ServerCalls, SendTheSameRequestAgainWhenAnAttemptsTimeIsOver)
{
    auto rpc = caller->call()->setAttemptTimeouts({15000, 20000});
    rpc->call();
    Text id = field("OrvixRPC_requestId");
    clock->advance(14999);
    EXPECT_EQ(requests(), 1);
    clock->advance(1);
    ASSERT_EQ(requests(), 2);
    // Both attempts carry the same id and differ in the attempt count, so the server can recognize
    // the repetition.
    EXPECT_EQ(field("OrvixRPC_requestId"), id);
    EXPECT_EQ(field("OrvixRPC_attemptCount"), "2");
    // The newer attempt is answered first, but with "not yet", which must not close the older one.
    http->requests[1]->reply(kNotYet);
    http->requests[0]->reply(kGood);
    EXPECT_EQ(heard, "got coins ") << "the first attempt was still open";
    // Both limits, 35000 ms together, are long over by now. Neither a third attempt nor a late
    // failure may follow.
    clock->advance(100000);
    EXPECT_EQ(requests(), 2);
    EXPECT_EQ(heard, "got coins ");
}

TEST_F(ServerCalls, EndWithoutAnAnswer)
{
    // A failed attempt only ends the call when the time for the attempt is over, because another attempt may still
    // follow.
    caller->call()->setAttemptTimeouts({1000, 2000})->call();
    http->last()->fail();
    // This starts the second attempt, so the last request is now a different one. It also fails
    // early, yet the failure is reported at 1000 + 2000 = 3000 ms and not before.
    clock->advance(1000);
    http->last()->fail();
    clock->advance(1999);
    EXPECT_EQ(heard, "");
    clock->advance(1);
    EXPECT_EQ(heard, "failed IO null ");

    // If an attempt has no time limit, its failure ends the call at once.
    for (bool fails : {true, false}) {
        heard.clear();
        caller->call()->setAttemptTimeouts({-1})->call();
        // More than 16 minutes pass without any effect, because -1 means that the attempt may take
        // as long as it likes.
        clock->advance(1e6);
        EXPECT_EQ(heard, "");
        fails ? http->last()->fail() : http->last()->reply("rubbish");
        EXPECT_EQ(heard, "failed IO null ");
    }
    heard.clear();
    // No request leaves the game now, but the rules stay the same: the call without a limit fails
    // at once, the default one after its 5000 ms.
    RetryManager::networkDisabled = true;
    int before = requests();
    caller->call()->setAttemptTimeouts({-1})->call();
    caller->call()->call();
    EXPECT_EQ(heard, "failed IO null ");
    clock->advance(5000);
    EXPECT_EQ(heard, "failed IO null failed IO null ");
    EXPECT_EQ(requests(), before);
    // A call needs at least one attempt, so an empty list is refused.
    EXPECT_THROW(caller->call()->setAttemptTimeouts(make<Array>()), Error);
}

TEST_F(ServerCalls, TellOfErrorsThatNobodyHandled)
{
    int told = 0;
    GameSignals::instance->rpcError->add(caller, [&] { ++told; });
    struct {
        // The signal is raised if no callback handles the error and the call doesn't ignore
        // errors. Playing on another device is exempt even when nobody handles it.
        const char* answer;
        bool handles, ignores;
        int told;
    } cases[] = {{kRefused, false, false, 1}, {kRefused, true, false, 0}, {kRefused, false, true, 0},
        {kOtherDevice, false, false, 0}};
    for (auto& test : cases) {
        told = 0;
        caller->handles = test.handles;
        auto rpc = caller->call();
        if (test.ignores)
            rpc->ignoreErrors()->ignoreErrors();
        // One callback is the caller's and one the call brings along itself. Ignoring errors adds
        // a third, and doing so twice doesn't add a fourth.
        EXPECT_EQ(rpc->errorCallbacks()->size(), test.ignores ? 3 : 2);
        rpc->call();
        http->last()->reply(test.answer);
        EXPECT_EQ(told, test.told);
    }
}

TEST_F(ServerCalls, ReportOncePerCallThatTheyReconnect)
{
    int told = 0;
    auto rpc = caller->call()->setAttemptTimeouts({1000, 9000})->setReconnectingMessageTimeout(3000);
    rpc->reconnectingMessage()->add(caller, [&] { ++told; });
    rpc->call();
    clock->advance(2999);
    EXPECT_EQ(told, 0);
    // The clock now stands at 8999, and the second attempt, sent at 1000, is open until 10000. A
    // message repeated every 3000 ms would have been counted twice by now.
    clock->advance(6000);
    EXPECT_EQ(told, 1);
}

TEST_F(ServerCalls, EndSilentlyAtARestart)
{
    auto rpc = caller->call();
    rpc->call();
    // The test gives up its own reference and keeps a weak one, so that it can see whether
    // anything else still holds the call.
    Weak<OrvixRPC> alive = std::exchange(rpc, nullptr);
    ApplicationRestartSignal::signal()->dispatch();
    EXPECT_TRUE(http->last()->closed);
    // The answer comes after the connection was closed and must be ignored, as must the timers.
    // The caller doesn't even hear of a cancellation.
    http->last()->reply(kGood);
    clock->advance(100000);
    EXPECT_EQ(heard, "");
    turn([] {});
    EXPECT_FALSE(alive.get()) << "nothing refers to the request any more";
}

TEST_F(ServerCalls, AreLogged)
{
    auto rpc = caller->call(make<GenericData>()->add("room", 7));
    rpc->setIsRequestJsonPrintedToLog(false);
    // Reading the log also empties it, so this drops the lines written before the call.
    logged();
    rpc->call();
    Text id = rpc->requestId();
    // This uses up the single default attempt, which is why the final timeout is expected with a
    // total of 5000 ms.
    clock->advance(5000);
    std::string lines = logged();
    // With printing turned off, the log gives only the length of the request.
    // {"object":{"room":7},"$":"42"} has 30 characters.
    for (Text line : {Text(R"(INFO com.orvanta.client.rpc::OrvixRPC: :### RPC Request ###: )")
                 + R"({"endpoint":"roomFacade.enter","attempt":1,"totalAttempts":1,"id":")" + id + "\"}\n",
             Text("@@-> JSON Request (30 chars): ...\n"),
             R"(:### RPC TIMEOUT FINAL ###: {"endpoint":"roomFacade.enter","totalTime":5000,"id":")" + id + "\"}\n"})
        EXPECT_NE(lines.find(line.view()), std::string::npos) << line.view() << lines;

    // The entry has the form facade.method. The list is static, so it is cleared right after the
    // call to keep other calls logged.
    OrvixRPC::disabledOrvixRPCs()->add("roomFacade.enter");
    caller->call()->call();
    http->last()->reply(kGood);
    OrvixRPC::disabledOrvixRPCs()->clear();
    EXPECT_EQ(logged().find("OrvixRPC"), std::string::npos);
}

TEST_F(ServerCalls, CanBeChangedByScripts)
{
    auto hook = [this](const char* name, auto&& does) { aspects::signalOf(name, true)->add(caller, does); };
    hook("OrvixRPC.createRequestJSON.handleJSONObject", [](Ref<AspectJoinPoint> point) {
        // The hook changes the JSON object before it is written. New keys stand in front, so
        // "more" comes first in the request.
        point->data().as<Record>()->get("jsonObject").as<JSONObject>()->putInt("more", 1);
    });
    hook("OrvixRPC.parseResponseJSON.error", [](Ref<AspectJoinPoint> point) {
        auto response = make<OrvixRPCResponse>();
        response->success = true;
        response->data =
            make<DynamicString>("mended " + point->data().as<Record>()->get("responseJSONString").toText());
        // The replacement is treated like an answer from the server, so unreadable text can still
        // end in success.
        point->setReplacedData(response);
    });
    caller->call(make<GenericData>())->call();
    EXPECT_EQ(field("OrvixRPC_param"), R"({"more":1,"object":{},"$":"42"})");
    http->last()->reply("rubbish");
    EXPECT_EQ(heard, "got mended rubbish ");

    // The call also ends if a listener prevents the game from reading the answer, but provides no other answer.
    aspects::signalOf("OrvixRPC.parseResponseJSON.error", true)->removeAll();
    for (auto* name : {"OrvixRPC.parseResponseJSON.error", "OrvixRPCResponse.after"}) {
        hook(name, [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); });
        heard.clear();
        caller->call()->setAttemptTimeouts({-1})->call();
        // Each hook needs an answer that reaches it: the first works on text that can't be read,
        // the second on a good answer. The first hook stays in place in the second round but isn't
        // reached there.
        http->last()->reply(name == std::string("OrvixRPCResponse.after") ? kGood : "rubbish");
        EXPECT_EQ(heard, "failed IO null ") << name;
    }

    hook("OrvixRPC.makeCall", [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); });
    int before = requests();
    caller->call()->call();
    EXPECT_EQ(requests(), before);
}

TEST_F(ServerCalls, KeepTheLoginsJson)
{
    // The login data is recognized by this type id, so it has to be registered before the answer
    // is read.
    OrvixRPCObjectRepository::registerDTO(ApplicationLoginResponse::record().object(), "65");
    make<OrvixRPC>("mobileLobbyFacade", "loginToApplication")->call();
    http->last()->reply(R"({"success":true,"data":{"$":"65","vipTotalBetList":[1,2]}})");
    // A second call uses the shared decoder objects again. The login's JSON must outlive that, so
    // it may not depend on objects that are emptied when the pool is reset.
    caller->call()->call();
    http->last()->reply(kGood);
    EXPECT_EQ(ApplicationLoginResponse::responseJSON->asString(), R"({"vipTotalBetList":[1,2],"$":"65"})");
    EXPECT_EQ(ApplicationLoginResponse::response->vipTotalBetList->size(), 2);
}

// ---- With retry sessions ----

struct RetriedCalls : ServerCalls {
    Ref<ModulesRetryManagerImpl> keeper = make<ModulesRetryManagerImpl>();

    void SetUp() override
    {
        ServerCalls::SetUp();
        keeper->init();
        // The player can't be asked, because there is no screen.
        RetryPopup::view = nullptr;
        // From here on calls can join retry sessions. The base fixture removes the manager again
        // after the test.
        RetryManager::instance = make<RetryManagerImpl>();
    }
};

TEST_F(RetriedCalls, TryAgainByThemselves)
{
    // With this set, a call joins a session without asking for it, which shows as a retry id other
    // than 0.
    RetryManager::registerDefaultRetry = true;
    auto rpc = caller->call()->setAttemptTimeouts({4000, 4000});
    rpc->call();
    EXPECT_NE(rpc->retryId(), 0);
    Text id = field("OrvixRPC_requestId");
    http->last()->fail();
    EXPECT_EQ(requests(), 1) << "without a network, another attempt would fail at once";
    clock->advance(1000);
    ASSERT_EQ(requests(), 2);
    // A retry keeps the request id but starts over with attempt 1, as it runs through the whole
    // list of time limits again.
    EXPECT_EQ(field("OrvixRPC_requestId") + field("OrvixRPC_attemptCount"), id + "1");
    // The retry was sent at 1000, its second attempt follows at 5000 and ends at 9000. After a
    // pause that fits into the remaining 2000 ms, the fourth request is sent.
    clock->advance(8000 + 2000);
    ASSERT_EQ(requests(), 4) << "the time limits of both attempts were over";
    http->last()->reply(kGood);
    EXPECT_EQ(heard, "got coins ");
    clock->advance(100000);
    EXPECT_EQ(requests(), 4);
}

TEST_F(RetriedCalls, AskThePlayerOnceForAllCalls)
{
    std::string asked;
    RetryPopup::view = {caller, [&](bool withCancel) { asked += withCancel ? "retry or cancel? " : "retry? "; }};
    auto other = make<ServerCaller>();
    auto first = caller->call()->withRetries(RetryType::PromptWithCancel), second = other->call();
    // Sharing the id puts both calls into one session, so they are asked about, repeated and
    // canceled together.
    second->setRetryId(first->retryId());
    first->call();
    second->call();
    http->requests[0]->fail();
    http->requests[1]->fail();
    // The question isn't asked within the failure itself, which leaves time for both failures to
    // end up in one question.
    clock->advance(1);
    EXPECT_EQ(asked, "retry or cancel? ");
    // Scripts ask through the shared map and must get the same state as the game.
    EXPECT_EQ(SharedMap::invoke("RetryPopup.isOpen"), Value(true));
    RetryPopup::answer(RetryResponse::createRetry());
    ASSERT_EQ(requests(), 4);

    // Only one of the two repeated requests fails. The other is still open when the player
    // cancels, and it has to be closed as well.
    http->requests[2]->fail();
    clock->advance(1);
    RetryPopup::answer(RetryResponse::createCancel());
    EXPECT_EQ(heard + other->heard, "canceled canceled ");
    EXPECT_FALSE(RetryPopup::isOpen());
    EXPECT_TRUE(http->requests[3]->closed);
}

TEST_F(RetriedCalls, AskThePlayerOnlyWhileTheyNeedTo)
{
    int asked = 0, withdrawn = 0;
    RetryPopup::view = {caller, [&](bool) {
                            ++asked;
                            // A question is withdrawn when it no longer needs an answer. The
                            // listener is added for one time because each question adds its own.
                            RetryPopup::withdrawn()->addOnce(caller, [&] { ++withdrawn; });
                        }};
    for (bool isAnsweredInTime : {true, false}) {
        heard.clear();
        caller->call()->setAttemptTimeouts({3000, 20000})->withRetries(RetryType::Prompt)->call();
        // Kept here because the second attempt becomes the last request after 3000 ms.
        auto first = http->last();
        clock->advance(3000);
        http->last()->fail();
        // The second attempt has failed, but the first is still open, so the question waits: after
        // 1000 ms it isn't asked yet, after 2001 ms it is.
        clock->advance(isAnsweredInTime ? 1000 : 2001);
        // The counter isn't reset between the rounds, so the round without a question has to come
        // first.
        EXPECT_EQ(asked, !isAnsweredInTime) << "the first attempt may still be answered";
        EXPECT_EQ(RetryPopup::isOpen(), !isAnsweredInTime);
        // The late answer to the first attempt ends the call and also closes the question, if
        // there is one.
        first->reply(kGood);
        EXPECT_EQ(heard, "got coins ");
        EXPECT_FALSE(RetryPopup::isOpen());
    }
    EXPECT_EQ(withdrawn, 1);
}

TEST_F(RetriedCalls, AreAllRepeatedEvenIfOneOfThemFails)
{
    // The player doesn't react by himself. The question stays open until the test answers it.
    RetryPopup::view = [](bool) {};
    auto fails = [] { throw Error("the room is gone"); };
    auto other = make<ServerCaller>(), third = make<ServerCaller>();
    auto first = caller->call()->withRetries(RetryType::PromptWithCancel, fails), second = other->call();
    // The second call shares the first one's session, while the third isn't given that id. The
    // answer has to reach both, although the function passed for the first call throws.
    second->withRetries(RetryType::PromptWithCancel)->setRetryId(first->retryId());
    for (auto& rpc : {first, second, third->call()->withRetries(RetryType::PromptWithCancel)}) {
        rpc->call();
        http->last()->fail();
    }
    clock->advance(1);
    RetryPopup::answer(RetryResponse::createCancel());
    EXPECT_EQ(other->heard + third->heard, "canceled canceled ");
}

// Collects events as text instead of sending them. Nothing separates two events, so an unexpected
// second one would spoil the comparison.
class SentEvents : public RedshiftEventPm {
    CLASS()
public:
    void logEvent(Ref<RedshiftEvent> event) override
    {
        log += event->eventName + " " + event->longString + " " + event->number1;
    }
    Text log = "";
};

TEST_F(RetriedCalls, AreReportedIfTheyNeverEnd)
{
    auto events = make<SentEvents>();
    RedshiftEventPm::instance = events;
    int id = RetryManager::createRetrySession(RetryType::Prompt, "Shop");
    for (int i = 0; i < 200; ++i) {
        clock->advance(1000);
        // The session is checked when the application timer fires, so the test has to fire it
        // after each second it lets pass.
        GameTimer::instance()->application()->dispatch();
    }
    // 145 is the age in seconds: 120 plus five checks with 5 seconds between them. The loop runs
    // on to 200, so this also shows that the session is reported just once.
    EXPECT_EQ(events->log, "retry_session_timeout Shop 145") << "at the fifth check after two minutes";
    // Nobody has registered with this session, yet leaving it and reporting a network error must
    // both go through without an exception.
    RetryManager::unregisterFromSession(id, {caller, &ServerCaller::onCancel});
    RetryManager::onNetworkError(id, "Shop");
    RedshiftEventPm::instance = nullptr;

    RetryManager::featureActive = false;
    // While the feature is off, 0 stands for "no session". The flag is static and the fixture
    // doesn't reset it, so it is turned on again right here.
    EXPECT_EQ(RetryManager::createRetrySession(RetryType::Prompt, "Shop"), 0);
    RetryManager::featureActive = true;
}

// ---- With a real server ----

TEST_F(ServerCalls, WorkWithARealServer)
{
    // The server works on its own threads, hence the atomic values. They are declared before the
    // server so that they still exist while it shuts down.
    std::atomic<int> asked = 0;
    std::atomic<bool> mayAnswer = false;
    LocalServer<httplib::Server> local;
    local.server.Post("/orvix-rpc", [&](const httplib::Request& request, httplib::Response& response) {
        ++asked;
        std::string method = request.get_param_value("OrvixRPC_method"),
                    attempt = request.get_param_value("OrvixRPC_attemptCount");
        // Holds back the first answer until the end of the test, so the second attempt is answered
        // while the first is still open.
        if (method == "late" && attempt == "1")
            while (!mayAnswer)
                std::this_thread::yield();
        // The body is still the good answer, so the status alone must make the attempt fail.
        if (method == "error" && attempt == "1")
            response.status = 500;
        response.set_content(method == "rubbish" && attempt == "1" ? "<html>" : kGood, "application/json");
    });
    local.start();
    OrvixEnvironment::current = OrvixEnvironment::Dev;
    HostVarsManager::addParameter("orvixRPC_address", local.url(""));
    // From here on requests go over the network, and the manual HTTP object gets no more of them.
    Http::install(make<CurlHttp>());

    for (auto method : {"good", "rubbish", "error", "late"}) {
        asked = 0;
        heard.clear();
        // The first limit passes only when the test advances the clock, and the second attempt has
        // none, so a slow machine can't cause a timeout.
        auto rpc = make<OrvixRPC>("roomFacade", method, nullptr, OrvixRPC::Callback{caller, &ServerCaller::onSuccess})
                       ->setAttemptTimeouts({60000, -1});
        rpc->call();
        EXPECT_EQ(heard, "") << "the answer doesn't arrive within the call";
        if (method != std::string("good")) {
            bool isLate = method == std::string("late");
            // The clock may be advanced only once the first attempt is where it should be: ended,
            // or, for the late one, arrived at the server. Its connection doesn't close, so the
            // server's counter is checked instead.
            EXPECT_TRUE(waitUntil([&] { return isLate ? asked == 1 : !rpc->connections()->first()->isOpen(); }))
                << method;
            clock->advance(60000);
        }
        EXPECT_TRUE(waitUntil([&] { return !heard.empty(); })) << method;
        EXPECT_EQ(heard, "got coins ") << method;
        EXPECT_EQ(asked, method == std::string("good") ? 1 : 2);
    }
    // A server thread still waits in the late request. It must be let go before the server is
    // destroyed at the end of the test.
    mayAnswer = true;
}

// ---- Time limits ----

TEST_F(ServerCalls, WaitAsLongAsTheServerWishes)
{
    auto configuration = OrvixRpcConfiguration::instance();
    struct {
        Text attempts;
        std::vector<int> read;
        Text delay;
        int readDelay;
    } cases[] = {
        {"15000,20000", {15000, 20000}, "7.9", 7},
        {" 5000, x , 0x10,1e4", {5000, 16, 1}, "1e4", 10000},
        {"-1", {-1}, "-1", -1},
        {"", {5000}, "", 5000},
        {nullptr, {5000}, nullptr, 5000},
        {"soon", {5000}, "soon", 5000},
    };
    for (auto& test : cases) {
        configuration->init(nullptr, test.attempts, test.delay, nullptr);
        EXPECT_EQ(configuration->spinRequestsAttemptTimeouts()->items(), test.read) << test.attempts.orEmpty();
        EXPECT_EQ(configuration->defaultReconnectingMessageTimeout(), test.readDelay) << test.delay.orEmpty();
        EXPECT_EQ(caller->call()->reconnectingMessageTimeout(), test.readDelay);
    }
    // In this environment the given values are ignored: attempts last an hour, 3600000 ms, and the
    // message about reconnecting is turned off with -1.
    OrvixEnvironment::current = OrvixEnvironment::LocalDev;
    configuration->init("1", "1", "1", "1");
    EXPECT_EQ(configuration->defaultOperationsAttemptTimeouts()->items(), std::vector<int>{3600000});
    EXPECT_EQ(configuration->spinReconnectingMessageTimeout(), -1);
}

TEST_F(ServerCalls, FailWhenTheirCallbackCantTakeTheData)
{
    // The server reports success each time, but null, a text and a generic object are not the user
    // that the callback expects. The call has to end as an application error instead of letting
    // the exception escape.
    for (auto* data : {"null", R"({"$":"Pmko","value":"coins"})", R"({"$":"42","object":{}})"}) {
        // The right side is evaluated before anything is appended, so a callback that throws
        // leaves no "welcome" behind.
        auto welcome = [this](Ref<User> user) { heard += "welcome " + user->firstName.str(); };
        make<OrvixRPC>("userFacade", "find", nullptr, OrvixRPC::Callback{caller, welcome})
            ->onError({caller, &ServerCaller::onError})
            ->call();
        http->last()->reply(std::string(R"({"success":true,"data":)") + data + "}");
        EXPECT_EQ(std::exchange(heard, ""), "failed APPLICATION null ") << data;
    }
    // This callback accepts the type of the data and fails later, when it looks for a friend that
    // isn't there. The caller has to hear the same error as before.
    auto greet = [this](
                     Ref<GenericData> guest) { heard += guest->data->get("friend").to<Ref<User>>()->firstName.str(); };
    make<OrvixRPC>("userFacade", "find", nullptr, OrvixRPC::Callback{caller, greet})
        ->onError({caller, &ServerCaller::onError})
        ->call();
    http->last()->reply(R"({"success":true,"data":{"$":"42","object":{}}})");
    EXPECT_EQ(heard, "failed APPLICATION null ") << "something in them is missing";
}

TEST_F(ServerCalls, RejectInvalidNumbers)
{
    // The first balance is no number at all, and the second is too large for a double. Both must
    // be refused instead of being stored as NaN or infinity, while a number written as a string is
    // accepted below.
    for (std::string balance : {"\"lots\"", "1e999"})
        EXPECT_THROW(make<BasicUser>()->fromJSONObject(JSONObject::fromString("{\"balance\":" + balance + "}")), Error);
    auto user = make<BasicUser>();
    user->fromJSONObject(JSONObject::fromString(R"({"balance":"12"})"));
    EXPECT_EQ(user->balance, 12);
}

#include "tests/client/rpc/OrvixRPCTest.classes.h"
