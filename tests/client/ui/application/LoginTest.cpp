/*
 * Tests the login from the request that the device sends to the models that take over the answer.
 * The main fixture puts the login task, the model and a listener into a context and runs logins
 * against a sample server, advancing a test clock until the task ends. Other fixtures leave the
 * server out of it: they parse answers from JSON text, feed bytes to the task for the static data,
 * or hand an answer straight to the model and the tutorial helper. Much of the state is static, so
 * the fixtures and some tests reset it by hand.
 */
#include "tests/client/Assets.h"

#include "GameClock.h"
#include "OrvantaCommons.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "data/app/ApplicationLoginResponse2.h"
#include "pm/LikesSentInterval.h"
#include "pm/LobbyPm.h"
#include "pm/PromotionPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "services/application/logger/RealTimeLogger.h"
#include "services/appsFlyer/AppsFlyerService.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "services/device/IDFAService.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ApplicationPmMobile.h"
#include "ui/application/DownloadAssetConfiguration.h"
#include "ui/application/LoadAppLoginStaticDataTask.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/MobileApplicationLoginRequestTask.h"
#include "ui/application/TandivoGameControllerMobile.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/loaders/IUrlBytesLoader.h"
#include "ui/application/tutorial/TutorialHelper.h"

// Receives the messages about logins. It also takes the place of the log.
class LoginListener : public Object, public virtual ILogContentHolder {
    CLASS()
public:
    // Adds a word per message, so a login that is announced twice would show in the text.
    HANDLES void onLogin(Ref<ApplicationLoginResponseMessage>) { heard += "message "; }

    Ref<File> getLogFile() override { return nullptr; }
    Ref<File> getPrevLogFile() override { return nullptr; }
    Text getLogContent() override { return ""; }
    Ref<LogAppender> getAppender() override { return nullptr; }
    PROPERTY Ref<RealTimeLogger> realTimeLogger() override { return stream; }

    std::string heard;
    // A test can put a different stream here, as long as it does so before the model handles an
    // answer.
    Ref<RealTimeLogger> stream = make<RealTimeLogger>();
};

// Records for which player the server has requested the log.
class WatchedStream : public RealTimeLogger {
    CLASS()
public:
    // Neither this method nor destroy calls the base class; they just note the player. Zero means
    // that no log is being watched.
    void start(double userId) override { watched = userId; }
    void destroy() override { watched = 0; }
    double watched = 0;
};

// A test that logs in to the sample server.
struct Login : Assets {
    Ref<Context> context = make<Context>();
    Ref<MobileApplicationLoginRequestTask> task = make<MobileApplicationLoginRequestTask>();
    Ref<ApplicationPmMobile> model = make<ApplicationPmMobile>();
    Ref<UserPm> userPm = make<UserPm>();
    Ref<LoginListener> listener = make<LoginListener>();

    void SetUp() override
    {
        // The base class comes first, because the lines below use its directory and its running
        // server.
        Assets::SetUp();
        // The tests damage and delete answers, so they work on a copy.
        std::filesystem::copy("tests/client/answers", path + "/answers");
        HostVarsManager::addParameter("orvixRPC_address", server.address());
        OrvixDtoLibrary_Shared::init();
        OrvixDtoLibrary_Mobile::init();
        // The login has to create the clock itself, and a leftover one would hide it if it didn't.
        GameClock::instance = nullptr;
        OrvantaLoggingUtils::logContentHolder = listener;
        DeviceLayoutHelper::setInstance(make<WebDeviceLayoutHelper>());
        auto controller = make<TandivoGameControllerMobile>();
        controller->deviceOs = "Linux";
        TandivoGameControllerMobile::instance = controller;
        // The last three objects are there for the context alone, so the fixture keeps no
        // reference to them. The context is built once all are added.
        for (auto bean : std::initializer_list<Ref<Object>>{task, model, userPm, listener, make<PromotionPm>(),
                 make<IDFAService>(), make<MobileAppsFlyerService>()})
            context->add(bean);
        context->build();
    }
    void TearDown() override
    {
        // The context is taken down while the static instances that its objects may use are still
        // set.
        context->destroy();
        task = nullptr;
        TandivoGameControllerMobile::instance = nullptr;
        DeviceLayoutHelper::setInstance(nullptr);
        OrvantaLoggingUtils::logContentHolder = nullptr;
        ApplicationLoginResponse::responseJSON = nullptr;
        ApplicationLoginResponseMessage::Current = nullptr;
        GameClock::instance = nullptr;
        // Cookies outlast the context, and one of the tests writes a flag that changes how the
        // next model starts.
        HostCookieManager::getAppCookie()->reset();
        Assets::TearDown();
    }
    // Logs in. While the game waits for the server, the clock advances in steps of this many milliseconds.
    Ref<Outcome> logIn(double step = 10)
    {
        // The outcome listens before the task starts, so an end during execute isn't missed.
        auto heard = make<Outcome>(task);
        task->execute();
        // Time passes for the game just as this loop advances it. With steps of 1000, a login that
        // runs into timeouts ends after far fewer rounds than with steps of 10.
        waitUntil([&] {
            clock->advance(step);
            return heard->ended();
        });
        // The same task is used for the next login, which must not report to this outcome as well.
        task->clearSignals();
        return heard;
    }
    // Makes the sample server misbehave for the next logins. After the given number of requests it
    // answers properly again.
    void fail(const std::string& how, const std::string& message = "", int times = 1)
    {
        server.behave({{"what", kCall}, {"how", how}, {"message", message}, {"times", times}});
    }
    // Returns the parameters of the first login request. Without one, the result is a JSON null,
    // so a comparison fails instead of crashing.
    nlohmann::json request()
    {
        for (auto& entry : server.asked())
            if (entry.value("call", "") == kCall)
                return entry["parameters"];
        return nullptr;
    }

    // Names the call in the server's records and also the file that holds its answer.
    static constexpr auto kCall = "mobileLobbyFacade.loginToApplication";
};

// ---- The login ----

TEST_F(Login, LetsThePlayerIn)
{
    folder->resolve("server/gpu/lobby.dat")->writeText("lobby");
    auto heard = logIn();
    // Ends the test on failure, since the lines below reach into the user and the rooms that a
    // login brings.
    ASSERT_EQ(heard->completed, 1) << heard->failure.orEmpty();
    EXPECT_EQ(task->getProgress(), 1);
    EXPECT_EQ(userPm->user->firstName, "Robin");
    EXPECT_EQ(userPm->userBalanceVisual(), 250000);
    EXPECT_EQ(model->getSystemParameter("likes.grace.period"), "60000");
    EXPECT_EQ(model->applicationLoginResponse()->lobbyRooms->last()->uniqueName, "Lantern");
    EXPECT_TRUE(FileVersionManager::instance()->hasFileVersion("gpu/lobby.dat"));
    EXPECT_GT(GameClock::instance->nowTime(), clock->now()) << "the server's time is that of this computer";
    EXPECT_FALSE(GameClock::instance->alternateNowInUse);
    EXPECT_EQ(listener->heard, "message ");

    // The second login makes only one request, because the files are in the cache now.
    size_t asked = server.asked().size();
    EXPECT_EQ(logIn()->completed, 1);
    EXPECT_EQ(server.asked().size(), asked + 1);
}

TEST_F(Login, TellsTheServerOfTheDevice)
{
    // Five and a half hours ahead. The request has to carry the 330 as it is, in minutes and with
    // the same sign.
    clock->minutesAhead = 330;
    HostVarsManager::overrideDeviceNativeId = "emulated";
    logIn();
    // The override is static and would leak into the tests that follow.
    HostVarsManager::overrideDeviceNativeId = nullptr;
    // The whole object is compared, so an extra parameter fails the test, and so does one that is
    // left out instead of being sent as null.
    nlohmann::json expected{{"$", "70"}, {"userName", nullptr}, {"promotionCode", nullptr},
        {"campaignMessageId", nullptr}, {"timezoneOffset", 330}, {"brandName", "welkor"}, {"deviceUuid", nullptr},
        {"deviceNativeId", "emulated"}, {"clientVersion", "1000.0.0"}, {"capabilities", "OS=test&DP=96"},
        {"platform", "ANDROID"}, {"deviceType", "pc"}, {"os", "Linux"}, {"model", nullptr}, {"appsFlyerUID", nullptr},
        {"advertisingId", nullptr}, {"inviterId", nullptr}};
    EXPECT_EQ(request(), expected);
}

// After each failure, the player learns its reason, and the next attempt succeeds.
TEST_F(Login, CanBeTriedAgainAfterEveryFailure)
{
    // Rubbish and silence are ordered for two requests. A login uses up both before it gives up,
    // otherwise the next login would fail too. These two cases take steps of 1000 milliseconds to
    // get past the waiting.
    struct {
        const char* what;
        std::function<void()> breaks;
        const char* reason;
        double step;
    } cases[] = {
        {"the server refuses", [&] { fail("error", "closed for today"); }, "errorMessage=closed for today", 10},
        {"the answers are rubbish", [&] { fail("rubbish", "", 2); }, "errorType=IO", 1000},
        {"nobody answers", [&] { fail("never", "", 2); }, "errorType=IO", 1000},
        {"the answer is another one",
            [&] { folder->resolve(Text("answers/") + kCall + ".json")->writeText(R"({"$": "42", "object": {}})"); },
            "response to the login has the wrong type", 10},
        {"the rooms are missing", [&] { folder->resolve("answers/lobby-rooms.json")->remove(); }, "Download ERROR", 10},
        {"the rooms are no JSON", [&] { folder->resolve("answers/lobby-rooms.json")->writeText("{\"rooms\": [}"); },
            "static data can't be read", 10},
    };
    for (auto& [what, breaks, reason, step] : cases) {
        breaks();
        auto heard = logIn(step);
        EXPECT_EQ(heard->completed, 0) << what;
        // The reason may be a part of a longer message, so it is searched for and not compared.
        EXPECT_NE(heard->failure.orEmpty().find(reason), std::string_view::npos)
            << what << ": " << heard->failure.orEmpty();
        // Restores the answers that a case has changed or removed. The recursive option is needed
        // although overwriting is the aim: once an option is given, std::filesystem::copy ignores
        // a directory without it.
        std::filesystem::copy("tests/client/answers", path + "/answers",
            std::filesystem::copy_options::overwrite_existing | std::filesystem::copy_options::recursive);
        EXPECT_EQ(logIn()->completed, 1) << "after " << what;
    }
}

TEST_F(Login, AsksForANewerProgramInsteadOfFailing)
{
    int asked = 0;
    GameSignals::instance->applicationVersionNotSupported->add(task, [&asked] { ++asked; });
    // The marker sits in the middle of other text, so it has to be found there and not just at the
    // start.
    fail("error", "Sorry: ###VERSION_NOT_SUPPORTED### (1.0)");
    auto heard = make<Outcome>(task);
    task->execute();
    EXPECT_TRUE(waitUntil([&] { return asked > 0; }));
    // Another minute passes to show that neither a success nor a failure follows the signal.
    clock->advance(60000);
    EXPECT_FALSE(heard->ended());
}

TEST_F(Login, TheLoginContinuesIfAModelFails)
{
    // An error in a subscriber to the answer becomes the failure of the login. The login doesn't
    // complete afterwards, even when more time passes.
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_LanguagePm", {task, [](Ref<ApplicationLoginResponseMessage>) { throw Error("no such language"); }});
    auto heard = logIn();
    EXPECT_EQ(heard->failure, "no such language");
    clock->advance(1000);
    EXPECT_EQ(heard->completed, 0);
}

TEST_F(Login, TheLoginContinuesIfAListenerFailsAfterwards)
{
    // This signal is treated differently from the answer's own subscribers: an error in its
    // listener doesn't keep the login from completing.
    GameSignals::instance->applicationModelsInitialized->add(task, [] { throw Error("no such friend"); });
    EXPECT_EQ(logIn()->completed, 1);
}

TEST(LoginAnswer, CallsOneHandlerPerNameInTheirOrder)
{
    auto signal = ApplicationLoginResponseMessage::responseSignal();
    // The handlers are registered in the name of this object, so it has to stay alive for as long
    // as they are expected to run.
    auto owner = make<Array>();
    std::string heard;
    auto note = [&](const char* name, const char* text) {
        signal->register_(name, {owner, [&heard, text](Ref<ApplicationLoginResponseMessage>) { heard += text; }});
    };
    // The order of registration differs on purpose from the order of the calls: language comes
    // first here and last in the result. Registering the ApplicationPm name again replaces its
    // handler, so "old model " is never heard.
    note("Subscriber_LanguagePm", "language ");
    note("Subscriber_ApplicationPm", "old model ");
    note("Subscriber_LobbyPm", "lobby ");
    note("Subscriber_UserPm", "user ");
    note("Subscriber_ApplicationPm", "model ");
    // A name without a place in the order is refused at registration, not at dispatch.
    EXPECT_THROW(note("Subscriber_Nobody", ""), Error);
    auto message = make<ApplicationLoginResponseMessage>(nullptr, true, true);
    signal->dispatchWithData(message);
    EXPECT_EQ(heard, "user model lobby language ");

    ApplicationRestartSignal::signal()->dispatch();
    // The signal is fetched again, because the restart may have replaced it. The text stays the
    // same, so no handler was carried over.
    ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(message);
    EXPECT_EQ(heard, "user model lobby language ") << "a restart forgets them";
    // This test has no fixture that would reset the static message.
    ApplicationLoginResponseMessage::Current = nullptr;
}

// ---- The contents of the answer ----

static Ref<MobileApplicationLoginResponse> answerOf(const char* json)
{
    // The number under "$" in the JSON names the type of an object, so the types have to be
    // registered before anything is parsed.
    OrvixDtoLibrary_Shared::init();
    auto response = make<MobileApplicationLoginResponse>();
    response->fromJSONObject(JSONObject::fromString(json));
    return response;
}

// Needs neither the server nor a context, since the answers are parsed from text.
struct LoginAnswerTest : Launched {};

TEST_F(LoginAnswerTest, ReadsWhatIsThereAndHasDefaultsForTheRest)
{
    auto empty = answerOf("{}");
    EXPECT_EQ(empty->now, 0);
    // Not everything defaults to zero: this time is -1 when it is missing, and the list of rooms
    // below is null, not empty.
    EXPECT_EQ(empty->alternateNow, -1);
    EXPECT_FALSE(empty->lobbyRooms);
    EXPECT_FALSE(empty->hasTutorialRoom());
    EXPECT_EQ(empty->getProperty("a", "none"), "none");
    EXPECT_EQ(empty->lastGiftAskingTime(), 0);

    // The launch parameter has to win over the address in the answer, and so it is set before
    // parsing.
    HostVarsManager::addParameter("applicationVersionedAssetsBaseUrl", "https://tester.example/");
    auto full = answerOf(R"({
        "tutorialRoomId": 17, "properties": {"a": "true", "b": ""}, "iosLatestVersion": "2.0",
        "applicationVersionedAssetsBaseUrl": "https://server.example/",
        "economy": {"$": "no such type"}, "newShop": {"$": "no such type"},
        "lobbyRooms": [{"$": "94", "id": 1}, {"$": "no such type"}, {"$": "400002", "id": 2, "roomType": "SlotMachine"}],
        "appLoginTournamentData": {"$": "369"}, "appLoginSlotLeaderboardData": {"$": "211", "endedLeaderboards": null}})");
    EXPECT_TRUE(full->hasTutorialRoom());
    EXPECT_EQ(full->getProperty("a", "none"), "true");
    // An empty property counts as a missing one, so the caller's default is used.
    EXPECT_EQ(full->getProperty("b", "none"), "none");
    EXPECT_EQ(full->applicationVersionedAssetsBaseUrl, "https://tester.example/");
    EXPECT_EQ(full->iosLatestVersion, "2.0");
    // An object of an unknown type is read as null, without failing the whole answer.
    EXPECT_FALSE(full->economy);
    // In a list, an entry of an unknown type is dropped, so two of the three rooms remain.
    ASSERT_EQ(full->lobbyRooms->size(), 2);
    EXPECT_EQ(full->lobbyRooms->last()->roomType, RoomType::SlotMachine);
    // The list of ended tournaments is empty though the answer lacks it, and that of leaderboards
    // below is empty though the answer says null. The definitions stay null.
    EXPECT_TRUE(full->appLoginTournamentData->endedTournaments->isEmpty());
    EXPECT_FALSE(full->appLoginTournamentData->tournamentDefinitions);
    EXPECT_TRUE(full->appLoginSlotLeaderboardData->endedLeaderboards->isEmpty());
}

TEST_F(LoginAnswerTest, TheModulesPartIsInItsAppendix)
{
    auto more = make<ApplicationLoginResponse2>();
    more->processJSONObject(JSONObject::fromString(R"({"deviceModelTestRequired": true})"));
    // The instance is null both without any answer and with an answer that has no appendix of this
    // name.
    EXPECT_FALSE(ApplicationLoginResponse2::instance());
    ApplicationLoginResponse::response = answerOf("{}");
    EXPECT_FALSE(ApplicationLoginResponse2::instance());
    ApplicationLoginResponse::response->putAppendix("ApplicationLoginResponse2", more);
    EXPECT_TRUE(ApplicationLoginResponse2::instance()->deviceModelTestRequired);
    // The answer is static and would be found by later tests.
    ApplicationLoginResponse::response = nullptr;
}

// ---- The static data ----

// A task that returns the bytes that the test has given it.
class GivenBytes : public AbstractTask, public virtual IUrlBytesLoader {
    CLASS()
public:
    explicit GivenBytes(Ref<Bytes> bytes = nullptr) : bytes(std::move(bytes)) {}
    void setUrl(Text) override {}
    PROPERTY Ref<Bytes> byteArray() override { return bytes; }
    // Just records the call. The task can still be completed afterwards, which a test uses to
    // simulate a late file.
    void cancel() override { cancelled = true; }
    // Without bytes, the task never ends.
    void executeImpl(Ref<ExecutionContext>) override
    {
        if (bytes)
            dispatchComplete();
    }
    Ref<Bytes> bytes;
    bool cancelled = false;
};

// The static data arrives as zip archives, so the content becomes the single entry of one.
static Ref<Bytes> archiveOf(Ref<Bytes> content)
{
    return Zip::pack(make<Map<Text, Ref<Bytes>>>(std::initializer_list<Map<Text, Ref<Bytes>>::Entry>{{"a", content}}));
}
static Ref<Bytes> archiveOf(const char* json) { return archiveOf(make<Bytes>(json)); }

struct StaticData : LoginAnswerTest {
    Ref<MobileApplicationLoginResponse> answer = make<MobileApplicationLoginResponse>();

    // Runs the task on two files. Tasks with bytes complete during execute, so the outcome can be
    // checked right away, without waiting.
    Ref<Outcome> load(Ref<GivenBytes> rooms, Ref<GivenBytes> versions)
    {
        // One room is put in before each run, so that a list emptied by the file can be told from
        // one that wasn't touched.
        answer->lobbyRooms = make<List<Ref<Room>>>(std::initializer_list<Ref<Room>>{make<Room>()});
        auto task = make<LoadAppLoginStaticDataTask>(answer, rooms, versions);
        auto heard = make<Outcome>(task);
        task->execute();
        return heard;
    }
    void SetUp() override
    {
        LoginAnswerTest::SetUp();
        // Any text will do for the two addresses, since GivenBytes ignores them.
        answer->appLoginStaticDataUrl = "rooms";
        answer->applicationDeployment = make<ApplicationDeployment>();
        answer->applicationDeployment->assetsVersionsUrl = "versions";
    }
    Ref<Bytes> rooms = archiveOf(R"({"rooms": []})"), versions = archiveOf(R"({"files": [{"path": "a", "crc": 7}]})");
};

TEST_F(StaticData, ReplacesTheRoomsInTheAnswer)
{
    EXPECT_EQ(load(make<GivenBytes>(rooms), make<GivenBytes>(versions))->completed, 1);
    EXPECT_TRUE(answer->lobbyRooms->isEmpty());
    EXPECT_EQ(answer->applicationDeployment->getVersion("a"), 7);
}

TEST_F(StaticData, ABadFileFailsTheLogin)
{
    // Half an archive begins like a proper one but lacks the directory that a zip file has at its
    // end.
    auto cut = make<Bytes>(rooms->view().substr(0, rooms->view().size() / 2));
    // The four files go wrong at different stages: no archive, a cut archive, JSON that breaks
    // off, and valid JSON that is an array instead of an object. Each is tried in both places
    // beside a good file, which makes eight runs.
    for (auto bad : {make<Bytes>("rubbish"), cut, archiveOf("{\"rooms\""), archiveOf("[]")}) {
        for (bool isRooms : {true, false}) {
            auto heard = load(make<GivenBytes>(isRooms ? bad : rooms), make<GivenBytes>(isRooms ? versions : bad));
            EXPECT_EQ(heard->completed, 0);
            EXPECT_TRUE(heard->failure);
        }
    }
    auto tooMuch = make<Bytes>();
    // 32 << 20 is 33554432, so this is one byte more than 32 MiB once unpacked.
    tooMuch->data.resize((32 << 20) + 1, ' ');
    EXPECT_TRUE(load(make<GivenBytes>(archiveOf(tooMuch)), make<GivenBytes>(versions))->failure);
    // Without a deployment there is no place for the versions, so even two good files must end in
    // a failure.
    answer->applicationDeployment = nullptr;
    EXPECT_TRUE(load(make<GivenBytes>(rooms), make<GivenBytes>(versions))->failure);
}

TEST_F(StaticData, OneFailureCancelsTheOtherFile)
{
    // Neither task has bytes, so both stay open until the test ends them by hand.
    auto slow = make<GivenBytes>(), failing = make<GivenBytes>();
    auto heard = load(slow, failing);
    turn([&] { failing->dispatchError("no network"); });
    EXPECT_TRUE(slow->cancelled);
    // The cancelled file arrives late after all. It must neither complete the login nor replace
    // the first failure.
    slow->bytes = rooms;
    slow->execute();
    EXPECT_EQ(heard->failure, "no network");
    EXPECT_EQ(heard->completed, 0);
}

// ---- The model ----

struct Model : Login {
    // Passes an answer directly to the model, without a request. If the JSON has no user, an empty
    // one is filled in.
    void hear(const char* json)
    {
        auto answer = answerOf(json);
        if (!answer->user)
            answer->user = make<User>();
        model->onApplicationLoginResponseMessage(make<ApplicationLoginResponseMessage>(answer, false, false));
    }
};

TEST_F(Model, SetsTheProgramUpAsTheServerWants)
{
    // Elsewhere the development mode could make anybody a tester. In production it depends on the
    // answer.
    startIn("production");
    auto stream = make<WatchedStream>();
    listener->stream = stream;
    EXPECT_EQ(model->getSystemParameter("systemUrl", "none"), "none");
    EXPECT_FALSE(model->devModeOrTestPlayer());
    auto tools = make<Container>();
    ApplicationPm::onlyForTestUsers(tools);
    EXPECT_FALSE(tools->visible());

    // The value "TRUE" makes a test player despite its capitals. For ctex.textures.supported, just
    // "true" works, as the second answer shows.
    hear(R"({"isClientLoggingEnabled": true, "user": {"$": "392", "id": 5}, "systemParams": [
        {"$": "150", "key": "testPlayer", "value": "TRUE"},
        {"$": "150", "key": "client.internalParams", "value": "{\"a\": {\"b\": [1]}}"},
        {"$": "150", "key": "client.rpc.attemptTimeouts.default", "value": "100, 200, soon"},
        {"$": "150", "key": "client.downloadAsset.staleTimeouts", "value": "300"},
        {"$": "150", "key": "ctex.textures.supported", "value": "true"},
        {"$": "150", "key": "likes.grace.period", "value": "60000"},
        {"$": "150", "key": "facebook.og.fish_room_id", "value": "12"},
        {"$": "150", "key": "systemUrl", "value": null}]})");
    EXPECT_TRUE(model->devModeOrTestPlayer());
    // Null and a value that isn't a view must be accepted without an error.
    for (auto& view : {Value(tools), Value(nullptr), Value("no view")})
        ApplicationPm::onlyForTestUsers(view);
    EXPECT_TRUE(tools->visible() && tools->alpha() == 1);
    EXPECT_TRUE(model->isNewPlayer());
    EXPECT_EQ(model->clientInternalParams().as<Record>()->get("a").as<Record>()->get("b").as<Array>()->size(), 1);
    // The list is read entry by entry: "soon" is no number and is dropped, while 100 and 200 stay.
    EXPECT_EQ(OrvixRpcConfiguration::instance()->defaultOperationsAttemptTimeouts()->items(), (std::vector{100, 200}));
    EXPECT_EQ(DownloadAssetConfiguration::instance()->downloadAttemptStaleTimeouts()->size(), 1);
    EXPECT_TRUE(OrvantaCommons::isCTEXSupported);
    EXPECT_EQ(LikesSentInterval::likeGracePeriodMillis, 60000);
    EXPECT_EQ(model->getOGRoomId("fish"), "12");
    // The key is present with a null value, so null is returned. The default applies when the key
    // is absent, as at the start of the test.
    EXPECT_TRUE(model->getSystemParameter("systemUrl", "none").isNull());
    EXPECT_EQ(stream->watched, 5);

    // A later login replaces all these values.
    hear(R"({"user": {"$": "392", "lifetimeSpins": 1}, "systemParams": [
        {"$": "150", "key": "testPlayer", "value": "yes"}, {"$": "150", "key": "client.internalParams", "value": "{"},
        {"$": "150", "key": "ctex.textures.supported", "value": "TRUE"}]})");
    EXPECT_FALSE(model->isTestPlayer());
    EXPECT_FALSE(model->isNewPlayer());
    // JSON that can't be read gives an empty record and not the one from the first answer.
    EXPECT_TRUE(model->clientInternalParams().as<Record>()->isEmpty());
    // This parameter is missing now, so the list returns to its own default of 5000 and doesn't
    // keep 100 and 200.
    EXPECT_EQ(OrvixRpcConfiguration::instance()->defaultOperationsAttemptTimeouts()->items(), std::vector{5000});
    EXPECT_FALSE(OrvantaCommons::isCTEXSupported);
    EXPECT_EQ(LikesSentInterval::likeGracePeriodMillis, 0);
    EXPECT_EQ(stream->watched, 0);
    // The flag is static, and other tests count on textures being supported.
    OrvantaCommons::isCTEXSupported = true;
}

TEST_F(Model, KnowsWhichVersionWasStartedBefore)
{
    auto device = MobileApplicationConfiguration::instance();
    Text version = HostVarsManager::getApplicationVersion();
    // In turn: no version was ever started, an older one was, the current one was, and the current
    // one was but a first launch is forced. Forcing affects the answer for this version, not the
    // one for the very first launch.
    struct {
        Text last;
        bool isForced, isFirstForVersion, isFirstEver;
    } cases[] = {{nullptr, false, true, true}, {"1.0", false, true, false}, {version, false, false, false},
        {version, true, true, false}};
    for (auto& [last, isForced, isFirstForVersion, isFirstEver] : cases) {
        device->setLastLaunchedVersion(last);
        HostCookieManager::getAppCookie()->write(ApplicationPmBase::FORCE_FIRST_LAUNCH, isForced);
        // A new model is needed per case, made after the stored values are in place. It hides the
        // model of the fixture.
        auto model = make<ApplicationPmMobile>();
        EXPECT_EQ(model->isFirstLaunchForCurrentVersion(), isFirstForVersion) << last.orEmpty();
        EXPECT_EQ(model->isFirstLaunchEver(), isFirstEver) << last.orEmpty();
        // The forcing flag is used up by one launch, so the cookie must be cleared by now.
        EXPECT_FALSE(HostCookieManager::getAppCookie()->read(ApplicationPmBase::FORCE_FIRST_LAUNCH).toBoolean());
    }
    // The parameter has the same effect as the cookie. The last case stored the current version,
    // so without it this wouldn't be a first launch.
    HostVarsManager::addParameter("force.first.version.launch.tasks", "true");
    auto last = make<ApplicationPmMobile>();
    EXPECT_TRUE(last->isFirstLaunchForCurrentVersion());
    device->setLastLaunchedVersion(nullptr);
}

// ---- The tutorial ----

class PromisingAdvert : public AppsFlyerConversationData {
    CLASS()
public:
    double getRoomIdFromData() override { return 40; }
};

class AdvertService : public MobileAppsFlyerService {
    CLASS()
public:
    PROPERTY Ref<AppsFlyerConversationData> conversationData() override { return make<PromisingAdvert>(); }
};

struct Tutorial : Model {
    struct Case {
        std::vector<std::pair<const char*, Text>> launchValues;
        // Zero spins make a new player, and a server room of 0 means that the server names no
        // tutorial room.
        int spins, serverRoom;
        bool straightToRoom, tutorialMode;
        double room;
    };
    void expect(const Case& expected, const char* edition)
    {
        // Starts the program anew, so the launch values of the case before no longer count.
        startIn("production");
        Brand::init(Brand::fromLowerCasedProgramName(edition));
        for (auto& [name, value] : expected.launchValues)
            HostVarsManager::addParameter(name, value);
        // The lobby has a single room, number 30 with the name "Fish", which a case can ask for by
        // name.
        Text json = Text(R"({"lobbyRooms": [{"$": "94", "id": 30, "uniqueName": "Fish"}], "tutorialRoomId": )")
            + expected.serverRoom + R"(, "user": {"$": "392", "lifetimeSpins": )" + expected.spins + "}}";
        hear(json.chars());
        // The helper and the lobby get a context of their own per case, so nothing they remember
        // reaches the next one.
        auto context = make<Context>();
        auto helper = make<TutorialHelper>();
        context->add(helper);
        auto lobby = make<LobbyPm>();
        context->add(lobby);
        context->build();
        // Uses the answer that hear has just made the current one, so hear must run first.
        lobby->onApplicationLoginResponseMessage(
            make<ApplicationLoginResponseMessage>(ApplicationLoginResponseMessage::Current->response(), true, false));
        EXPECT_EQ(helper->isLoadAppStraightToRoom(), expected.straightToRoom);
        EXPECT_EQ(helper->isLoadInTutorialMode(), expected.tutorialMode);
        EXPECT_EQ(helper->getTutorialRoomId(), expected.room);
        context->destroy();
    }
};

TEST_F(Tutorial, StartsInARoomForNewPlayers)
{
    // The room is chosen in steps: roomId 20 beats the name and the server's 7. With roomId 0, the
    // name "fish" finds room 30 regardless of case, and "cat" finds nothing, which leaves 7. The
    // value displayTutorial makes up for a spin already made, but without a room it can't lead
    // straight into one.
    const Case cases[] = {
        {{}, 0, 7, true, true, 7},
        {{}, 1, 7, false, false, 7},
        {{}, 0, 0, false, false, 0},
        {{{"ignoreTutorial", "true"}}, 0, 7, false, false, 7},
        {{{"displayTutorial", "true"}}, 1, 7, true, true, 7},
        {{{"displayTutorial", "true"}}, 1, 0, false, true, 0},
        {{{"roomId", "20"}, {"roomName", "fish"}}, 0, 7, true, true, 20},
        {{{"roomId", "0"}, {"roomName", "fish"}}, 0, 7, true, true, 30},
        {{{"roomId", "0"}, {"roomName", "cat"}}, 0, 7, true, true, 7},
    };
    for (auto& each : cases) {
        // The difference of the pointers is the index of the case, which a failure then shows.
        SCOPED_TRACE(&each - cases);
        expect(each, "welkor");
    }
    // This edition goes straight to the room even after five spins or with ignoreTutorial. The
    // tutorial mode still depends on both.
    for (auto& each : {Case{{{"ignoreTutorial", "true"}}, 0, 7, true, false, 7}, Case{{}, 5, 7, true, false, 7},
             Case{{}, 0, 7, true, true, 7}})
        expect(each, "mirtaz");

    // The room of the traffic source, 35, beats the server's 7. It stays set for the check after
    // it, where the 40 from the advert beats both.
    TutorialHelper::tutorialRoomIdFromTrafficSource = 35;
    expect({{}, 0, 7, true, true, 35}, "welkor");
    AppsFlyerService::instance = make<AdvertService>();
    expect({{}, 0, 7, true, true, 40}, "welkor");
    AppsFlyerService::instance = nullptr;
    // Here -1 stands for no room, and the static value has to return to it for later tests.
    TutorialHelper::tutorialRoomIdFromTrafficSource = -1;
}

#include "tests/client/ui/application/LoginTest.classes.h"
