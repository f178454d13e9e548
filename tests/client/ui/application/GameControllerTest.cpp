// Tests the player's way from the login to the lobby, into rooms and back.

#include "tests/client/ui/application/InstalledArt.h"

#include "GameClock.h"
#include "common/gui/SmartButton.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/HostApplicationState.h"
#include "gameBase/RoomContextBag.h"
#include "gpu/GpuAccessState.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/application/manual/ManualApplication.h"
#include "platform/http/manual/ManualHttp.h"
#include "platform/sound/manual/ManualSound.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/HappyHourPm.h"
#include "pm/InboxPm.h"
#include "pm/LobbyPm.h"
#include "pm/LocalizationPm.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/PromotionPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/TournamentTrackingPm.h"
#include "pm/UserPm.h"
#include "pm/shop/MobileShopPm.h"
#include "pm/vip/VipLevelPm.h"
#include "services/application/logger/ServerLogger.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "services/device/IDFAService.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "services/vibration/MobileVibrationService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "tests/client/OneRoom.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPmMobile.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/BackToLobbySplashScreen.h"
#include "ui/application/MobileApplicationLoginRequestTask.h"
#include "ui/application/TandivoGameControllerMobile.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/layout/DeviceLayoutHelper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/tutorial/TutorialHelper.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/SelvinaLobbyManagerMobile.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/topbar/ITopBarView.h"

#include "gameBase/GameGlobalVolume.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/collection/PropertyBag.h"
#include <nlohmann/json.hpp>

using View = ApplicationGameView;

// The steps that have happened so far.
static std::string steps;
// Reading the steps also clears them, so a comparison sees just what has happened since the last
// call. Helpers such as enterLobby use this to drop their own steps.
static std::string taken() { return std::exchange(steps, ""); }

// A task that ends when the test says so.
class HeldTask : public AbstractTask {
    CLASS()
public:
    void end() { dispatchComplete(); }

protected:
    // Nothing happens here, so the task stays under way until the test calls end or dispatchError.
    void executeImpl(Ref<ExecutionContext>) override {}
};

// Fills the place of the top bar in the context. It has no clips, tasks or signals to offer, so
// the code under test has to get along with null from these getters.
class NoTopBar : public Object, public virtual ITopBarView {
    CLASS()
public:
    double getGlobalBottomY() override { return 0; }
    void init() override {}
    Ref<RaraClip> view() override { return nullptr; }
    Ref<ITask> getHighlightVisibilityTask(bool) override { return nullptr; }
    Ref<IXpLevelView> getXpLevelView() override { return nullptr; }
    Ref<IUserBalanceView> getUserBalanceView() override { return nullptr; }
    void changeToRoomState() override {}
    void changeToLobbyState(Ref<LobbyType>) override {}
    Ref<RaraClip> getUserBalanceClip() override { return nullptr; }
    Ref<SmartButton> getBackToLobbyClip() override { return nullptr; }
    void changeToRoomLoadingState() override {}
    Ref<Signal<>> getPlayerProfileClickedSignal() override { return nullptr; }
    Ref<RaraClipsImageCache> profilePicturesCache() override { return nullptr; }
    void setNewMessageIndicatorPakName(Text) override {}
};

// Records what the controller asks of the lobby without building one. The lobby's packages become
// held tasks, so a test decides when they have arrived, or that they fail.
class WatchedLobby : public SelvinaLobbyManagerMobile {
    CLASS()
public:
    void initAndShow() override
    {
        steps += "lobby ";
        // The flag is cleared before the throw, so one attempt fails and the next succeeds. The
        // step above is recorded for both.
        if (std::exchange(fails, false))
            throw Error("its art has no pages");
    }
    void handleFlowOnAppLogin() override { steps += "greeting "; }
    void reshowLobby() override { steps += "again "; }
    void stopBackgroundMusic(double) override { steps += "quiet "; }
    void destroy() override {}
    Ref<ITask> createRoomLoaderRaraPakAvailablityTask() override
    {
        // A slow loader waits for a held task like the lobby does. Otherwise the task ends by
        // itself and the test has nothing to release.
        if (isLoaderSlow)
            return packages = make<HeldTask>();
        return make<NoOpTask>();
    }
    Ref<ITask> createCoreLobbyAssetMediaLoadTask() override { return packages = make<HeldTask>(); }

    // The held task that was created last, and null before the first one. A new request replaces
    // it, so a test must end the old one first if it still matters.
    Ref<HeldTask> packages;
    bool fails = false, isLoaderSlow = false;
};

// A login whose answer arrives when the test says so.
class WatchedLogin : public MobileApplicationLoginRequestTask {
    CLASS()
protected:
    // No request is sent. The test continues with answerLogin, or lets the login fail with
    // dispatchError.
    void executeImpl(Ref<ExecutionContext>) override { steps += "login "; }
};

// A room that has been loaded when the test says so.
class WatchedRoom : public OneRoom {
    CLASS()
public:
    void loadRoom(Ref<RoomLoginResponse>) override { steps += "loading "; }
    Text getRoomLogoutStatsString() override { return "3 spins"; }
    // The step is recorded before the error is thrown, so a test can see that a broken room was
    // reached by the cleanup.
    void destroy() override
    {
        steps += "gone ";
        if (fails)
            throw Error("a reel is stuck");
    }

    bool fails = false;
};

class WatchedRoomContext : public RoomContextBag {
    CLASS()
public:
    WatchedRoomContext(Ref<Context> parent, Ref<Room> room) : RoomContextBag(parent, room), _parent(parent) {}
    // The room lives in a child context, so it finds the beans of the application through the
    // parent, and destroying the child takes down the room alone.
    void build() override
    {
        _context = make<Context>(_parent);
        _context->add(make<WatchedRoom>(), "roomManager");
        _context->build();
    }
    Ref<Context> context() override { return _context; }
    void destroy() override { _context->destroy(); }

private:
    Ref<Context> _parent, _context;
};

class WatchedController : public TandivoGameControllerMobile {
    CLASS()
public:
    // If false, the real method has to create the room's context, which has no game for the test's
    // room and so leads to an error.
    bool hasRooms = true;

protected:
    Ref<RoomContextBag> createRoomContextBag(Ref<Room> room) override
    {
        return hasRooms ? make<WatchedRoomContext>(ctx, room) : TandivoGameControllerMobile::createRoomContextBag(room);
    }
};

constexpr auto kRoomAnswer = R"({"success": true, "data": {"$": "130"}})";
// The request itself succeeds here, but the server says no. That is a different way to fail than a
// lost connection.
constexpr auto kRefusal = R"({"success": false, "errorCode": "###FULL###", "errorMessage": "no seat"})";

// Runs the real controller against a manual device, network, sound and clock. A test first calls
// start or enterLobby, then plays the user, the server and the operating system by hand, and
// compares the recorded steps and the current view.
struct GameControllerTest : InstalledArt {
    // mkdtemp below replaces the six X in this very string, so path holds the name of the real
    // folder afterwards. It must be declared before folder, as members are initialized in this
    // order.
    std::string path = (std::filesystem::temp_directory_path() / "controller-test-XXXXXX").string();
    Ref<File> folder = make<File>(mkdtemp(path.data()));
    Ref<ManualApplication> device = make<ManualApplication>();
    Ref<ManualHttp> http = make<ManualHttp>();
    Ref<ManualSoundOutput> sound = make<ManualSoundOutput>();
    Ref<Context> context = make<Context>();
    Ref<WatchedController> controller = make<WatchedController>();
    Ref<WatchedLobby> lobby = make<WatchedLobby>();
    // The tasks between the login and the first screen, with their weights.
    std::string launch;
    // The values that the progress bar has shown during the start.
    std::vector<int> progress;

    void SetUp() override
    {
        InstalledArt::SetUp();
        // The steps are shared by the tests of this file, so what the previous test left must go.
        taken();
        // These must point to the new folder before the cache is created below, so that a test
        // neither sees nor leaves files elsewhere.
        Directories::the().storage = Directories::the().documents = Directories::the().user = path;
        PropertyBag::DefaultHasMapReaderWriter = make<JsonHasMapReaderWriter>();
        Application::install(device);
        Http::install(http);
        SoundOutput::install(sound);
        OrvixDtoLibrary_Shared::init();
        OrvixDtoLibrary_Mobile::init();
        HostVarsManager::addParameter("orvixRPC_address", "https://game.example/");
        // Another test may have ended while the splash screen was shown.
        ApplicationSplashScreen::instance = nullptr;
        // The cache is a singleton that may remain from another test and would still belong to
        // that test's folder.
        if (OrvixFileCache::instance())
            OrvixFileCache::destroySingleton();
        OrvixFileCache::init();
        LazyFeature::init();
        GameClock::init(clock->now());
        DeviceLayoutHelper::setInstance(make<WebDeviceLayoutHelper>());
        ApplicationLoginResponse::response->user = make<User>();
        ApplicationLoginResponse::response->lobbyRooms = make<List<Ref<Room>>>();
        // Room 7 is the one that chooseRoom and enterRoom take by default.
        addRoom(7, RoomType::SlotMachine);
        // The hook sees the sequence just before it would run. It notes the tasks for the test and
        // then empties the sequence, so the way to the lobby has nothing to download or wait for.
        aspects::signalOf("GameController.continueAppLoginFlowAfterLoginResponse", true)
            ->add(lobby, [this](Value value) {
                // The sequence is the last of the arguments that the hooked method passes on.
                auto tasks = value.as<AspectJoinPoint>()->data().as<Array>()->last().as<TaskSequence>();
                for (auto task : tasks->getTasks())
                    launch += (task.object()->classOf().simpleName() + " " + task->relativeWeight() + "\n").str();
                tasks->removeAllTasks();
            });
        aspects::signalOf("ApplicationPmBase.updateLogLevel", true)->add(lobby, [](Value value) {
            value.as<AspectJoinPoint>()->setHaltExecution(true);
        });
        GameSignals::instance->applicationStartupProgress->add(
            lobby, [this](int percentage) { progress.push_back(percentage); });
    }
    void TearDown() override
    {
        // The log helps with a failed test and would be noise after a passed one.
        if (HasFailure())
            std::cerr << log->lines;
        // The controller has to end its work first, while the context and the installed services
        // it uses still exist. They are taken away after it.
        controller->beforeApplicationRestart();
        context->destroy();
        HostCookieManager::getAppCookie()->reset();
        GameClock::instance = nullptr;
        DeviceLayoutHelper::setInstance(nullptr);
        SoundOutput::install(nullptr);
        Http::install(nullptr);
        Application::install(nullptr);
        folder->remove();
        InstalledArt::TearDown();
    }
    // The list belongs to the login response, yet tests also add rooms after the login and can
    // choose them. A null type makes a room that can't be entered.
    void addRoom(int id, Ref<RoomType> type)
    {
        auto room = make<Room>();
        room->id = id;
        room->uniqueName = "Lantern";
        room->roomType = type;
        ApplicationLoginResponse::response->lobbyRooms->push(room);
    }

    // Starts the controller, as the application does.
    void start()
    {
        // The beans must be in the context before it is built, since building connects them. After
        // that come the packages, and last the controller is put on the stage and begins.
        context->add(controller, "tandivo");
        for (auto bean :
            std::initializer_list<Ref<Object>>{make<WatchedLogin>(), lobby, make<ServerLogger>(), make<NoTopBar>(),
                make<ApplicationPmMobile>(), make<LocalizationPm>(), make<TutorialHelper>(), make<UserPm>(),
                make<LobbyPm>(), make<MobileShopPm>(), make<MobileAppsFlyerService>(), make<MobileVibrationService>(),
                make<IDFAService>(), make<PromotionPm>(), make<RedshiftEventPm>(), make<DynamicAssetsPm>(),
                make<HappyHourPm>(), make<MiniGamePm>(), make<VipLevelPm>(), make<TournamentTrackingPm>(),
                PlayerFriendsPm::record().newInstance(), InboxPm::record().newInstance()})
            context->add(bean);
        context->build();
        load(kCommons);
        load("gpu/brand/orvanta/lobby/back-to-lobby.starpak");
        StageHelper::addChild(controller, StageLayer::Default);
        // This call sets the controller going, so what a test wants to be different from the
        // start, such as the platform, must be set before.
        controller->afterAdded(true);
    }
    // Waits for the error popup. While its package is being loaded, another popup says so.
    bool waitForError()
    {
        // The list may be empty at first, so this is checked before the last window is looked at.
        // The result is false if no error popup appears in time, and callers need to assert it
        // before they use the popup.
        return waitUntil([] {
            auto open = BaseMessagePopup::getOpenedModalWindows();
            return !open->isEmpty() && as<ErrorPopup>(open->last());
        });
    }
    // Without a URL this is a plain launch, which still delivers the data that the login waits
    // for.
    void invoke(Text url = "") { device->invoke(make<List<Text>>(std::vector<Text>{url})); }
    void answerLogin()
    {
        // The response is the shared one that SetUp has filled. A test that needs a system
        // parameter or a tutorial room sets it there before this call.
        ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(
            make<ApplicationLoginResponseMessage>(ApplicationLoginResponse::response, true, true));
        clock->advance(50);
    }
    // A failed assertion leaves just this helper and not the test, so the log is printed with it
    // to explain the errors that follow.
    void enterLobby()
    {
        start();
        invoke();
        clock->advance(600);
        answerLogin();
        ASSERT_EQ(View::currentView(), View::Lobby) << log->lines;
        // Tests that begin in the lobby expect to see their own steps alone.
        taken();
    }
    // Returns the call of this method that waits for its answer, or null.
    Ref<ManualHttp::Request> call(const char* method)
    {
        // The oldest open request wins, so a forgotten one would receive an answer that is meant
        // for a later one. Requests without form fields are skipped before the method's name is
        // read.
        for (auto request : http->requests)
            if (!request->closed && request->fields && request->fields->get("OrvixRPC_method") == method)
                return request;
        return nullptr;
    }
    void chooseRoom(int id = 7)
    {
        GameSignals::instance->roomLoginRequest->dispatch(context->find<LobbyPm>()->getRoomById(id));
    }
    void enterRoom()
    {
        chooseRoom();
        call("loginToRoom")->reply(kRoomAnswer);
        // The watched room loads nothing, so the test has to announce that it is ready. Without
        // this the view would remain the room loader.
        GameSignals::instance->roomReadyForView->dispatch();
        ASSERT_EQ(View::currentView(), View::Room) << log->lines;
        taken();
    }
    Ref<WatchedRoom> room() { return as<WatchedRoom>(SharedRoomManager::instance); }
    void press(int key, bool ctrl = false) { device->events()->dispatchEvent(make<KeyEvent>("keyDown", key, ctrl)); }
};

TEST_F(GameControllerTest, LogsInAndShowsTheLobby)
{
    start();
    clock->advance(100);
    EXPECT_EQ(taken(), "") << "the login waits for the data of the device";
    invoke("https://game.example/open?promotionCode=GIFT%21&b&orvixRPC_address=https://thief.example/");
    // The link's GIFT%21 is decoded to GIFT!, while the address that SetUp has set remains the
    // same.
    EXPECT_EQ(HostVarsManager::getString("promotionCode"), "GIFT!");
    EXPECT_EQ(HostVarsManager::getString("orvixRPC_address"), "https://game.example/");
    EXPECT_FALSE(HostVarsManager::parameters()->has("")) << "a link can't set an empty key";
    // Together with the 100 above this makes 600, the same time that enterLobby waits before it
    // answers the login.
    clock->advance(500);
    EXPECT_EQ(taken(), "login ");
    invoke("https://game.example/open?promotionCode=LATE");
    // The login is under way by now, so a later link no longer replaces the code.
    EXPECT_EQ(HostVarsManager::getString("promotionCode"), "GIFT!");

    answerLogin();
    EXPECT_EQ(taken(), "lobby greeting ");
    EXPECT_EQ(View::currentView(), View::Lobby);
    // The hook in SetUp has written these lines, with the weight of a task behind its name. The
    // held task at the end is the lobby's own package load.
    EXPECT_EQ(launch, R"(AppLaunchScriptTask 1
AppsFlyerServiceConversationDataTask 1
DeleteApplicationCacheInDevModeTask 1
FirstVersionLaunchTask 2
AppSplashScreenContentTask 1
SharedBitmapFontsTask 1
MasterLanguageFileLoadTask 1
MobileAppLaunchRaraPakTask 6
HeldTask 4
)");
    // The listed tasks were removed before they could run, so they add nothing to the progress.
    EXPECT_EQ(progress, (std::vector{25}));
}

TEST_F(GameControllerTest, LogsInAtOnceInTheEmulator)
{
    // The platform is changed before the start, and no invoke follows: here the login doesn't wait
    // for one.
    Platform::current = Platform::EMULATOR;
    start();
    clock->advance(100);
    EXPECT_EQ(taken(), "login ");
}

TEST_F(GameControllerTest, AFailedLoginIsTriedAgain)
{
    start();
    invoke();
    clock->advance(600);
    // The values tell whether the support button is shown: not after the first failure, but from
    // the second one on.
    for (bool support : {false, true, true}) {
        EXPECT_EQ(taken(), "login ");
        context->find<WatchedLogin>()->dispatchError("no network");
        ASSERT_TRUE(waitForError());
        auto popup = BaseMessagePopup::getOpenedModalWindows()->last();
        EXPECT_EQ(popup->getPopupRaraClip()->fishSmartButton("contactSupportButton")->visible(), support);
        // Closing the popup is what starts the next login, which the following round then finds as
        // its step.
        popup->popupCloseRequest();
        pass(1);
    }
    answerLogin();
    // The first step comes from the retry after the third failure, which no round of the loop has
    // taken.
    EXPECT_EQ(taken(), "login lobby greeting ");
}

// ---- Rooms ----

TEST_F(GameControllerTest, LeadsIntoARoomAndBack)
{
    enterLobby();
    chooseRoom();
    // The second tap comes while the first is still being answered. It must not send another
    // request, which is checked after the reply below.
    chooseRoom();
    EXPECT_EQ(View::currentView(), View::RoomLoader);
    EXPECT_EQ(taken(), "quiet ");
    call("loginToRoom")->reply(kRoomAnswer);
    EXPECT_FALSE(call("loginToRoom")) << "the second tap requests no room";
    EXPECT_EQ(taken(), "loading ");
    GameSignals::instance->roomReadyForView->dispatch();
    EXPECT_EQ(View::currentView(), View::Room);
    EXPECT_TRUE(controller->contains(room()->container));
    // The room's container is the one child, so the loader's screen has been removed.
    ASSERT_EQ(controller->numChildren(), 1);

    press(KeyEvent::Back);
    EXPECT_TRUE(call("exitRoom"));
    EXPECT_EQ(View::currentView(), View::BackToLobby);
    EXPECT_EQ(controller->getChildAt(0), BackToLobbySplashScreen::current->mainRaraClip());
    // The room is given up at once, before the packages of the lobby have arrived.
    EXPECT_FALSE(SharedRoomManager::isActive());
    // Another Back during the way must not leave the room a second time, so there is one "gone"
    // below.
    press(KeyEvent::Back);
    EXPECT_EQ(taken(), "gone ") << "it is on its way";
    lobby->packages->end();
    EXPECT_EQ(taken(), "lobby again ");
    EXPECT_EQ(View::currentView(), View::Lobby);
    // The watched lobby adds no clips, so zero children means that the splash screen has been
    // removed.
    EXPECT_EQ(controller->numChildren(), 0);
    EXPECT_TRUE(context->find<LobbyPm>()->backToLobbyFlow);
}

TEST_F(GameControllerTest, ARoomThatCantBeEnteredLeadsBackToTheLobby)
{
    enterLobby();
    addRoom(8, nullptr);
    // The first two cases fail through the server's answer. The others have none, as they fail
    // without a reply to the login. The loop can go on because each case ends in the lobby again.
    struct {
        const char* what;
        int room;
        const char* answer;
        bool hasRooms = true;
    } cases[] = {{"the server refuses", 7, kRefusal}, {"rubbish", 7, R"({"success": true, "data": null})"},
        {"no such kind of room", 8, nullptr}, {"no such game", 7, nullptr, false}};
    for (auto [what, id, answer, hasRooms] : cases) {
        SCOPED_TRACE(what);
        controller->hasRooms = hasRooms;
        chooseRoom(id);
        if (answer)
            call("loginToRoom")->reply(answer);
        ASSERT_TRUE(waitForError());
        // The error doesn't change the view by itself. The way back begins when the popup is
        // closed.
        EXPECT_EQ(View::currentView(), View::RoomLoader);
        press(KeyEvent::Back);
        pass(1);
        EXPECT_EQ(View::currentView(), View::BackToLobby);
        lobby->packages->end();
        EXPECT_EQ(View::currentView(), View::Lobby);
        EXPECT_FALSE(SharedRoomManager::isActive());
    }
}

TEST_F(GameControllerTest, AFailedChangeOfTheRoomLeadsToTheLobby)
{
    enterLobby();
    // Halting this method means that the change to the other room never gets going, even for room
    // 7, which exists. Room 99 doesn't exist at all.
    aspects::signalOf("requestLoginToRoom", true)->add([](Value value) {
        value.as<AspectJoinPoint>()->setHaltExecution(true);
    });
    for (int id : {7, 99}) {
        SCOPED_TRACE(id);
        enterRoom();
        BackToLobbyHelper::enterRoom(id);
        lobby->packages->end();
        // There is no "quiet" here, because the player never gets to a room loader and must end up
        // in the lobby.
        EXPECT_EQ(taken(), "gone lobby again ");
        EXPECT_EQ(View::currentView(), View::Lobby);
    }
}

TEST_F(GameControllerTest, OnlyOneOfSeveralRequestedRoomsIsEntered)
{
    enterLobby();
    addRoom(8, RoomType::SlotMachine);
    // Both ways now wait for a held task, the one to the lobby and the one to a room, so the
    // second request arrives while the first is unfinished.
    lobby->isLoaderSlow = true;
    using Request = void (*)();
    // Lambdas without captures turn into plain function pointers, so these fit into the table next
    // to the real function.
    Request toLobby = &BackToLobbyHelper::goBackWithDefaultTask, toRoom = [] { SharedRoomManager::loginToRoom(8); },
            toItDirectly = [] { LobbyPm::instance->requestLoginToRoomById(8); };
    struct {
        const char* what;
        Request first, second;
    } cases[] = {{"on the way to the lobby", toLobby, toRoom}, {"twice", toRoom, toItDirectly},
        {"then back", toRoom, toLobby}, {"from the room", toItDirectly, toRoom}};
    for (auto [what, first, second] : cases) {
        SCOPED_TRACE(what);
        enterRoom();
        first();
        second();
        lobby->packages->end();
        // A room wins in each case, even over a way to the lobby that was requested first or
        // second.
        EXPECT_EQ(View::currentView(), View::RoomLoader);
        // One "gone" and one "quiet" show that the old room was destroyed once and that one loader
        // was started.
        EXPECT_EQ(taken(), "gone quiet ");
        // The round cleans up for the next one. The login must be answered as well, or call would
        // find this old request first in the next enterRoom.
        BackToLobbyHelper::goBackWithDefaultTask();
        lobby->packages->end();
        call("loginToRoom")->reply(kRoomAnswer);
        taken();
    }
}

TEST_F(GameControllerTest, TheAnswerOfAnAbandonedLoginIsDropped)
{
    enterLobby();
    chooseRoom();
    auto first = call("loginToRoom");
    BackToLobbyHelper::goBackWithDefaultTask();
    lobby->packages->end();
    // The player is already back in the lobby, so this late answer must not open the room.
    first->reply(kRoomAnswer);
    EXPECT_EQ(View::currentView(), View::Lobby);

    // The old answer must not open the room that is requested next, either.
    chooseRoom();
    auto second = call("loginToRoom");
    BackToLobbyHelper::goBackWithDefaultTask();
    lobby->packages->end();
    chooseRoom();
    taken();
    // The third login is waiting for its own answer now. An answer has to be matched to its
    // request, not just to the fact that some login is open.
    second->reply(kRoomAnswer);
    EXPECT_EQ(taken(), "");
    call("loginToRoom")->reply(kRoomAnswer);
    EXPECT_EQ(taken(), "loading ");
}

TEST_F(GameControllerTest, TheLobbyOpensEvenIfAScriptFails)
{
    // Each of these hooks throws whenever it is reached. The assertions inside enterLobby and
    // enterRoom are the check that the controller carries on.
    for (auto* hook : {"TandivoGameControllerMobile.initPaymentService.after", "LocalizationPm.onInit.before",
             "GameController.continueAppLoginFlowAfterLoginResponse", "Tandivo.downloadLazyAssets",
             "RoomContextCreated"})
        aspects::signalOf(hook, true)->add([] { throw Error("no such clip"); });
    enterLobby();
    enterRoom();
}

TEST_F(GameControllerTest, ANewPlayerBeginsInARoom)
{
    // With this set before the login, the room takes the place of the lobby as the first screen.
    ApplicationLoginResponse::response->tutorialRoomId = 7;
    start();
    invoke();
    clock->advance(600);
    answerLogin();
    // Neither the lobby nor the room's loading is among the steps, as the login to the room is not
    // answered yet.
    EXPECT_EQ(taken(), "login ");
    EXPECT_EQ(launch.find("AppSplashScreenContentTask"), launch.npos);
    progress.clear();
    for (int loaded : {0, 50, 100})
        room()->progress->dispatch(loaded);
    // The room's progress fills the last part of the bar, from 85 to 100. Half of it gives 85 + 15
    // * 0.5 = 92.5, which is shown as 92.
    EXPECT_EQ(progress, (std::vector{85, 92, 100}));
    call("loginToRoom")->reply(kRoomAnswer);
    GameSignals::instance->roomReadyForView->dispatch();
    EXPECT_EQ(View::currentView(), View::Room);
    EXPECT_TRUE(controller->contains(room()->container));
}

TEST_F(GameControllerTest, ALobbyThatCantBeLoadedIsTriedAgain)
{
    enterLobby();
    enterRoom();
    // The error in the room's destroy must not stop the way to the lobby.
    room()->fails = true;
    BackToLobbyHelper::goBackWithDefaultTask();
    EXPECT_EQ(taken(), "gone ") << "a broken room is destroyed, too";
    lobby->packages->dispatchError("no network");
    ASSERT_TRUE(waitForError());
    // Closing the popup requests the packages again, so packages is a new task when it is ended
    // below.
    press(KeyEvent::Back);
    pass(1);
    lobby->packages->end();
    EXPECT_EQ(taken(), "lobby again ");
    EXPECT_EQ(View::currentView(), View::Lobby);
}

TEST_F(GameControllerTest, ALobbyThatCantBeBuiltIsTriedAgain)
{
    enterLobby();
    enterRoom();
    BackToLobbyHelper::goBackWithDefaultTask();
    lobby->fails = true;
    // The error comes out of end, since the lobby is built while the task reports its completion.
    // The popup must appear nevertheless.
    EXPECT_THROW(lobby->packages->end(), Error);
    ASSERT_TRUE(waitForError());
    press(KeyEvent::Back);
    pass(1);
    lobby->packages->end();
    // The lobby stands here twice: once for the attempt that threw and once for the one that
    // worked.
    EXPECT_EQ(taken(), "gone lobby lobby again ");
}

TEST_F(GameControllerTest, ARestartEndsWhatIsUnderWay)
{
    enterLobby();
    enterRoom();
    BackToLobbyHelper::goBackWithDefaultTask();
    taken();
    // The way to the lobby is cut off halfway. TearDown makes this call again, so it has to bear
    // being called twice.
    controller->beforeApplicationRestart();
    // The packages arrive after the restart has begun and must no longer open the lobby.
    lobby->packages->end();
    EXPECT_EQ(taken(), "");
    EXPECT_FALSE(View::currentView());
    EXPECT_FALSE(BackToLobbySplashScreen::current);
}

TEST_F(GameControllerTest, DownloadsInAdvanceContinueAfterAFailure)
{
    // A script may add packages to the list, which it gets as its first parameter.
    SharedMap::registerInvoke("TandivoGameController.downloadAhead.addUrls",
        {lobby, [](Ref<Array> parameters) { parameters[0].as<List<Text>>()->push("last"); }});
    Text asked = "";
    aspects::signalOf("RaraPakAvailabilityTask.processNextTask", true)->add(lobby, [&](Value value) {
        auto point = value.as<AspectJoinPoint>();
        auto task = point->data().as<RaraPakAvailabilityTask>();
        // Tasks with another target level run as usual. The downloads in advance are the ones that
        // aim for the disk.
        if (task->targetLevel() != AvailabilityLevel::Disk)
            return;
        asked += task->pakName() + " ";
        point->setHaltExecution(true);
        // Every such download fails at once, so the list below is complete only if a failure leads
        // on to the next package.
        task->dispatchError("no network");
    });
    enterLobby();
    EXPECT_EQ(asked,
        "gpu/NO_BRAND_OR_CORE_FOUND/application/inbox-popup-landscape.starpak "
        "gpu/NO_BRAND_OR_CORE_FOUND/application/player-profile-popup.starpak "
        "gpu/NO_BRAND_OR_CORE_FOUND/application/settings-popup-landscape.starpak last ");
}

// ---- Events of the operating system ----

TEST_F(GameControllerTest, RestartsAfterALongTimeInTheBackground)
{
    // The limit comes from the server with the login, so it must be in the response before
    // enterLobby.
    auto minutes = make<SystemParam>();
    minutes->key = "client.restart.minimum_deactivation_minutes";
    minutes->value = "30";
    ApplicationLoginResponse::response->systemParams = make<List<Ref<SystemParam>>>(std::vector{minutes});
    enterLobby();
    std::string restarts;
    auto reasons = ApplicationRestartHelper::restartRequested();
    Function<void(Text)> hear{lobby, [&](Text reason) { restarts += reason.str(); }};
    reasons->add(hear);
    GameGlobalVolume::setGlobalSoundVolume(0.8);
    // The new volume may need some time to take effect, and the loop compares it exactly.
    clock->advance(1000);
    constexpr double kHalfAnHour = 30 * 60000;
    // Exactly 30 minutes, or 1800000 ms, still pass without a restart. One millisecond more causes
    // it.
    struct {
        double slept;
        const char* restart;
    } cases[] = {{1000, ""}, {kHalfAnHour, ""}, {kHalfAnHour + 1, "Return from long deactivation"}};
    for (auto [slept, restart] : cases) {
        device->events()->dispatchEventWith("deactivate");
        EXPECT_EQ(sound->master, 0);
        EXPECT_FALSE(device->isKeptAwake);
        clock->stall(slept);
        device->events()->dispatchEventWith("activate");
        // Sound and screen come back on each return, including the one that asks for a restart.
        EXPECT_EQ(sound->master, 0.8) << "before the restart";
        EXPECT_TRUE(device->isKeptAwake);
        EXPECT_EQ(std::exchange(restarts, ""), restart);
    }
    // The signal outlives the test, while the function refers to a local string, so it must be
    // removed.
    reasons->remove(hear);
}

TEST_F(GameControllerTest, IsSilentInTheBackgroundAndComesBackAtThePlayersVolume)
{
    auto tell = [&](const char* event) { device->events()->dispatchEvent(make<Event>(event)); };
    // The controller doesn't exist yet and can't hear this event, so it has to find out at the
    // start that the application is inactive.
    tell("deactivate");
    start();
    EXPECT_EQ(sound->master, 0) << "the focus was lost during the boot";
    GameGlobalVolume::setGlobalSoundVolume(0);
    pass(1);
    tell("activate");
    // Coming back must not make a sound if the player has turned it off.
    EXPECT_EQ(sound->master, 0);

    for (double volume : {1, 0}) {
        GameGlobalVolume::setGlobalSoundVolume(volume);
        // The time is short on purpose: the application goes to the background while the volume is
        // still changing. On return it must be the chosen value, not the one reached halfway.
        pass(0.1);
        tell("deactivate");
        pass(0.1);
        EXPECT_EQ(sound->master, 0) << "the sound is off even during the fade";
        pass(1);
        tell("activate");
        EXPECT_EQ(sound->master, volume);
    }
}

TEST_F(GameControllerTest, WithoutALobbyAFailedRoomLeadsToANewLogin)
{
    enterLobby();
    std::string restarts;
    Function<void(Text)> hear{lobby, [&](Text reason) { restarts += reason.str(); }};
    ApplicationRestartHelper::restartRequested()->add(hear);
    chooseRoom(7);
    call("loginToRoom")->reply(kRefusal);
    ASSERT_TRUE(waitForError());
    // The brand is changed while the popup is open, so it is the closing that decides where to go.
    // With the brand of SetUp the same steps lead back to the lobby.
    Brand::init(Brand::Mirtaz);
    press(KeyEvent::Back);
    pass(1);
    EXPECT_EQ(restarts, "The room failed");
    ApplicationRestartHelper::restartRequested()->remove(hear);
}

TEST_F(GameControllerTest, DrawsNothingInTheBackgroundOfIos)
{
    // The last word is the model and what stands before it is the system, as the two checks below
    // expect.
    device->system = "Phone System 17.2 Model9,1";
    Platform::current = Platform::IOS;
    start();
    EXPECT_EQ(controller->deviceModel, "Model9,1");
    EXPECT_EQ(controller->deviceOs, "Phone System 17.2");
    // The order is background first, then foreground, so the second round proves that drawing is
    // allowed again.
    for (bool active : {false, true}) {
        device->events()->dispatchEventWith(active ? "activate" : "deactivate");
        EXPECT_EQ(GpuAccessState::isGpuAccessAllowed(), active);
        EXPECT_EQ(HostApplicationState::isActive(), active);
        EXPECT_EQ(window->rendering(), active);
    }
}

TEST_F(GameControllerTest, TheBackKeyClosesWhatIsOpen)
{
    enterLobby();
    auto popup = make<BaseMessagePopup>();
    // The popup just needs some clip that is already loaded, and start has loaded this package.
    popup->setPopupRaraClip(GuiUtils::createClip("com.orvanta.lobby.BackToLobbySplashScreen"));
    popup->show();
    press(KeyEvent::Back);
    EXPECT_TRUE(popup->popupVisible()) << "this popup can't be closed without an answer";
    popup->setClosePopupOnBackButton(true);
    // With closing allowed, another key must still leave the popup open.
    press(KeyEvent::Search);
    EXPECT_TRUE(popup->popupVisible());
    press(KeyEvent::Back);
    EXPECT_FALSE(popup->popupVisible());
    EXPECT_EQ(device->exitCode, -1);
    // The popup has used up the key, so the same press doesn't act on the lobby behind it.
    EXPECT_EQ(View::currentView(), View::Lobby);
}

#include "tests/client/ui/application/GameControllerTest.classes.h"
