/*
 * Leads the player between the lobby, the room loader and a room. Entering runs from
 * onRoomLoginRequest() through openRoomLoader() to loginToRoom(), which creates the room's context
 * and then requests the login. The response leads to enterRoom(), onRoomReadyForView() and, once
 * the covering screen has closed, onLoaderRoomHidden(). Leaving is a task sequence that
 * createExitTasks() builds and finishExit() completes. Both directions share _roomLoginRequest,
 * which ties a response to the current login; destroyRoom() clears it, so that late answers are
 * dropped.
 */
#include "ui/application/TandivoGameControllerBase.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameClock.h"
#include "GameProperties.h"
#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/Beeper.h"
#include "common/utils/MemoryHistoryTracker.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/baccarat/BaccaratRoomLoginRequest.h"
#include "data/blackjack/BlackjackRoomLoginRequest.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginRequest.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/roulette/RouletteRoomLoginRequest.h"
#include "data/videopoker/VideoPokerRoomLoginRequest.h"
#include "gameBase/RoomContextBag.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/clock/Clock.h"
#include "platform/display/Window.h"
#include "platform/log/Log.h"
#include "platform/tween/Playing.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/PlayerLoggingPm.h"
#include "pm/RedshiftEventPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/application/logger/LobbyLoginLogRequest.h"
#include "services/application/logger/RoomLoginLogRequest.h"
#include "services/application/logger/ServerLogger.h"
#include "services/retry/RetryManagerImpl.h"
#include "services/shop/PaymentsService.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/BackToLobbySplashScreen.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/demo/DemoHookManagerNew.h"
#include "ui/application/demo/RoomJumper.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/tutorial/TutorialHelper.h"
#include "ui/inbox/InviteFriendsPopup.h"
#include "ui/inbox/PlayerInboxPopup.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/LobbyHelper.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/UnseenPrizesTask.h"
#include "ui/lobby/roomloader/RoomsLoaderHandler.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/topbar/BottomBarViewHelper.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/topbar/SettingsPopup.h"

static constinit Log logger(TandivoGameControllerBase::record);

using View = ApplicationGameView;

constexpr double kMusicFadeOutSeconds = 2;

static Text textOf(const std::exception& exception) { return Error::from(exception).stackText(); }

// Dividing by 1000.0 instead of 1000 keeps the fraction: 2500 ms become 2.5 seconds.
static double secondsSince(int start) { return (Clock::the().milliseconds() - start) / 1000.0; }

TandivoGameControllerBase::TandivoGameControllerBase() : _roomLoaderHandler(make<RoomsLoaderHandler>()) {}

// logApplicationVisible() measures the duration of the application login from this moment.
void TandivoGameControllerBase::init() { _loginStartTime = Clock::the().milliseconds(); }

// Only drops the references and doesn't destroy a room. beforeApplicationRestart() uses the room
// loader handler without a null check, so it has to run before this.
void TandivoGameControllerBase::destroyByContext()
{
    _roomLoaderHandler = nullptr;
    _roomContextBag = nullptr;
}

void TandivoGameControllerBase::openInviteFriendsPopup() { make<InviteFriendsPopup>()->show(); }

// ---- The start ----

void TandivoGameControllerBase::initRetryManager() { RetryManager::instance = make<RetryManagerImpl>(); }

void TandivoGameControllerBase::initBeeper() { GameSignals::instance->beep->add(&Beeper::beep); }

void TandivoGameControllerBase::initSignals()
{
    auto signals = GameSignals::instance;
    // Forwards signals that are looked up by name to the typed signals of the game. The names are
    // keys, so they must match the dispatching side exactly, including the "enabled" in the second
    // one.
    RaraClipSharedSignal::getSignal("disable_game_controls")->add(signals->disableGameControls->dispatcher());
    RaraClipSharedSignal::getSignal("enabled_game_controls")->add(signals->enableGameControls->dispatcher());
}

void TandivoGameControllerBase::initApplicationView()
{
    // Separates a failure of the screen itself from one in the hook that runs after it. Only the
    // first leads to the popup that restarts the game.
    bool isShown = false;
    try {
        showFirstScreen();
        isShown = true;
        if (notifyAspect<"TandivoGameController.initApplicationView">(this))
            return;
    } catch (const std::exception& exception) {
        Text text = "Error in initApplicationView " + textOf(exception);
        DebugMessagePopup::showBigPopup(text);
        logger.error("{0}", text);
        // The player couldn't do anything with an incomplete screen.
        if (!isShown)
            ErrorPopup::whenFree({this, [message = Error::from(exception).message()] {
                                      // The message was copied into the outer callback, because
                                      // the exception may no longer exist when the popup is
                                      // finally shown.
                                      ErrorPopup::showOnAppLoginError(message, true, [] {
                                          ApplicationRestartHelper::requestRestartOnNativeThread("first_screen_failed");
                                      });
                                  }});
    }
    logger.info(
        "============ Init Lobby - Completed (Since Game Startup {0} ms) ============", Clock::the().milliseconds());
}

void TandivoGameControllerBase::showFirstScreen()
{
    connectToFacebookQuietly();
    PlayerFriendsPm::instance->init();
    GameSignals::instance->allEagerAssetsLoaded->dispatch();
    topBarView()->init();
    BottomBarViewHelper::init();
    // Set before the branch, because a room login that fails below can end in an exit, and
    // performExitToLobby() does nothing while this is false.
    _hasFirstScreen = true;
    if (TutorialHelper::instance->isLoadAppStraightToRoom()) {
        setBarsVisible(false);
        loginStraightToRoom();
    } else {
        // Only the lobby path closes the splash screen here. On the way straight to a room it
        // stays until onRoomReadyForView() plays its outro and onLoaderRoomHidden() disposes it.
        if (auto splash = ApplicationSplashScreen::instance)
            splash->dispose();
        View::setCurrentView(View::Lobby);
        lobbyView()->initAndShow();
        lobbyView()->handleFlowOnAppLogin();
        downloadLazyAssetsOnlyOnce();
        MemoryHistoryTracker::getInstance()->addEvent("Lobby Initialized");
        logApplicationVisible();
    }
    if (!ApplicationPm::isDevModeOrTestPlayer())
        return;
    RoomJumper::initRecentRooms();
    // The call returns the object that the demo hook needs, so it is made even though the display
    // is hidden again right away.
    auto statistics = Window::the().showStatistics("left", "top", Platform::current->isEmulator() ? 2 : 4);
    if (auto hooks = DemoHookManagerNew::instance)
        hooks->addStatsDisplayTouchForDemoHook(statistics);
    Window::the().hideStatistics();
}

void TandivoGameControllerBase::loginStraightToRoom()
{
    double roomId = Brand::Mirtaz->isActive() ? SharedMap::getValue("Mirtaz.slotRoomId").toNumber()
                                              : TutorialHelper::instance->getTutorialRoomId();
    // Must precede loginToRoom(), which creates the room and requests its login before it returns.
    SharedSlotRoomVars::instance()->loadInTutorialMode = TutorialHelper::instance->isLoadInTutorialMode();
    loginToRoom(toInt32(roomId));
    LobbyPm::forgetRoomOfURL();
    // After a failed login, destroyRoom() has already set the instance to null, and there is no
    // progress to follow.
    if (auto manager = SharedRoomManager::instance)
        manager->roomLoadProgressUpdated()->add(this, &TandivoGameControllerBase::onRoomLoadProgressOfStart);
}

void TandivoGameControllerBase::onRoomLoadProgressOfStart(int percentage)
{
    // Maps the room's progress to the part of the bar that is still empty. With 0.85 already
    // filled, 0 percent gives 0.85, 50 percent gives 0.5 * 0.15 + 0.85 = 0.925, and 100 percent
    // gives 1.
    constexpr double kBefore = PROGRESS_UNTIL_ROOM_LOGIN_IN_STRAIGHT_TO_ROOM_MODE;
    double progress = percentage / 100.0 * (1 - kBefore) + kBefore;
    GameSignals::instance->applicationStartupProgress->dispatch(toInt32(progress * 100));
}

// Reached from the lobby start and from onRoomReadyForView(). The flag lets only the first call
// through, so that entering a room from the lobby isn't reported as another application login.
void TandivoGameControllerBase::logApplicationVisible()
{
    if (std::exchange(_loggedApplicationVisible, true))
        return;
    int seconds = toInt32(secondsSince(_loginStartTime));
    PlayerLoggingPm::instance()->logEvent(
        Text("Application login completed, duration: ") + seconds + " seconds", "application");
    RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("app_login_completed")->logNumber(seconds));
    ServerLogger::instance->log(make<LobbyLoginLogRequest>(_loginCorrelationId, Text::of(_loginStartTime), seconds));
}

// ---- Packages that are needed later ----

// Downloads a package before it is needed. A failure is ignored, because the package is downloaded again when it is
// needed.
class DownloadAheadTask : public RaraPakAvailabilityTask {
    CLASS()
public:
    explicit DownloadAheadTask(Text pakName) : RaraPakAvailabilityTask(pakName, AvailabilityLevel::Disk) {}
    // Reports completion instead of an error, so that the sequence in downloadLazyAssets() sees no
    // failed step when a package can't be fetched.
    void dispatchError(Text) override { dispatchComplete(); }
};

// The shop and the settings are optional: they are left out if there is no asset or no URL for
// them. The URL of the player profile is added without a check.
Ref<List<Text>> TandivoGameControllerBase::getDefaultLazyLoadAssets()
{
    auto urls = PlayerInboxPopup::getPakUrls();
    if (auto shop = DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::ShopPopup); shop && shop->url)
        urls->push(shop->url);
    urls->push(LazyFeature::getPlayerProfilePopupPakUrl());
    if (Text settings = SettingsPopup::getPakUrl())
        urls->push(settings);
    return urls;
}

// Called when the lobby first appears and whenever a room is ready. Because the flag stays set, a
// later call doesn't start the downloads again, even if the first attempt failed.
void TandivoGameControllerBase::downloadLazyAssetsOnlyOnce()
{
    // If this fails, the player can still play.
    if (!std::exchange(_downloadingLazyAssets, true))
        turn([this] { downloadLazyAssets(); });
}

void TandivoGameControllerBase::downloadLazyAssets()
{
    auto urls = getDefaultLazyLoadAssets();
    // A script may add URLs to the list, so this has to happen before the tasks are created from
    // it.
    SharedMap::invoke("TandivoGameController.downloadAhead.addUrls", arrayOf(urls));

    _lazyAssetsTask = make<TaskSequence>();
    Text text = Text("The following ") + urls->size() + " RaraPaks will be lazy loaded to disk:\n";
    if (!Brand::Mirtaz->isActive())
        for (Text url : urls) {
            // Appended before the text is extended, so that numTasks() is the number of this
            // entry, beginning with 1.
            _lazyAssetsTask->appendTask(make<DownloadAheadTask>(url));
            text += Text("    ") + _lazyAssetsTask->numTasks() + ". " + url + "\n";
        }
    logger.info("{0}", text);
    // A hook that returns true takes over, and the sequence isn't executed here.
    if (!notifyAspect<"Tandivo.downloadLazyAssets">(urls))
        _lazyAssetsTask->execute();
}

// ---- Entering a room ----

void TandivoGameControllerBase::onRoomLoginRequest(Ref<Room> room)
{
    if (notifyAspect<"TandivoGameControllerBase.onRoomLoginRequest">(this, room))
        return;
    if (View::currentView() == View::RoomLoader)
        return;
    // If an exit is needed first, openRoomLoader() is wrapped in a task and handed to leaveLobby()
    // instead of being called now.
    if (BackToLobbyHelper::isExitNeeded())
        BackToLobbyHelper::leaveLobby(
            MethodTask::create({this, &TandivoGameControllerBase::openRoomLoader}, arrayOf(room)));
    else
        openRoomLoader(room);
}

void TandivoGameControllerBase::openRoomLoader(Ref<Room> room)
{
    // Set first, because onRoomLoginRequest() ignores further requests as soon as this is the
    // current view.
    View::setCurrentView(View::RoomLoader);
    StageHelper::setDeviceOrientation(room->getDeviceOrientationByClientType());
    if (!Brand::Mirtaz->isActive())
        lobbyView()->stopBackgroundMusic(kMusicFadeOutSeconds);
    // The login doesn't begin here. The handler receives loginToRoom() as a callback and decides
    // when to call it.
    _roomLoaderHandler->initAndAdd(this, room, {this, &TandivoGameControllerBase::loginToRoom});
    notifyAspect<"TandivoGameControllerBase.onRoomLoginRequest.after">(this, room);
}

void TandivoGameControllerBase::loginToRoom(double roomId)
{
    try {
        // logRoomVisible() measures from here, so the duration includes creating the room's
        // context as well as the server's answer.
        _roomLoginStartTime = Clock::the().milliseconds();
        topBarView()->changeToRoomState();
        auto room = lobbyPm->getRoomById(roomId);
        GameSignals::instance->loadPhase->dispatch("Login to room " + room->uniqueName);
        // The room must exist before the login is requested, because enterRoom() passes the
        // response to the shared room manager. For Mirtaz, that even happens before
        // requestRoomLogin() returns.
        createRoom(room);
        requestRoomLogin(room);
    } catch (const std::exception& exception) {
        Text text = Text("Loading room ") + roomId + " failed.\n" + textOf(exception);
        logger.error("{0}", text);
        DebugMessagePopup::showBigPopup(text);
        // Otherwise the objects of the incomplete room would still receive events while the popup is open.
        destroyRoom();
        onRoomLoginFailed(text);
    }
}

void TandivoGameControllerBase::createRoom(Ref<Room> room)
{
    // Stored before build(), so that destroyRoom() can also clean up a context whose construction
    // threw an exception.
    _roomContextBag = createRoomContextBag(room);
    _roomContextBag->build();
    // The result is null if the object is missing or isn't a room manager. The exception then
    // reaches loginToRoom(), which destroys the room and shows the error.
    auto manager = as<IRoomManager>(_roomContextBag->context()->get("roomManager"));
    if (!manager)
        throw Error("The context of " + room->uniqueName + " has no roomManager");
    // Published before init(), so that destroyRoomManager() finds the manager even if init()
    // throws.
    SharedRoomManager::instance = manager;
    manager->init(room, _roomContextBag->context());
    notifyAspect<"RoomContextCreated">(manager);
}

Ref<RoomContextBag> TandivoGameControllerBase::createRoomContextBag(Ref<Room> room)
{
    return make<RoomContextBag>(ctx, room);
}

void TandivoGameControllerBase::requestRoomLogin(Ref<Room> room)
{
    auto type = room->roomType;
    int id = room->id;
    double now = GameClock::instance->nowTime();
    if (type == RoomType::SlotMachine && Brand::Mirtaz->isActive()) {
        logger.info("Mirtaz - SlotRoomLoginResponse is part of ApplicationLoginResponse");
        // No request is passed, so it is null. The response is therefore only accepted while
        // _roomLoginRequest is null too, that is, while no other login is pending.
        onRoomLoginMessageResponse(ApplicationPm::instance->applicationLoginResponse()->slotRoomLoginResponse);
    } else if (type == RoomType::SlotMachine) {
        // destroyRoom() resets these values, so whoever chooses a tournament or a VIP room must
        // set them after the previous room has been destroyed.
        auto vars = SharedSlotRoomVars::instance();
        callRoomLogin("roomFacade",
            make<SlotRoomLoginRequest>(id, vars->tournamentId, vars->aceTournamentDefinitionId, vars->vipRoom, now));
    } else if (type == RoomType::Roulette) {
        callRoomLogin("rouletteFacade", make<RouletteRoomLoginRequest>(id, now));
    } else if (type == RoomType::Blackjack) {
        callRoomLogin("blackjackFacade", make<BlackjackRoomLoginRequest>(id, now));
    } else if (type == RoomType::VideoPoker) {
        callRoomLogin("videoPokerFacade", make<VideoPokerRoomLoginRequest>(id, now));
    } else if (type == RoomType::Baccarat) {
        callRoomLogin("baccaratFacade", make<BaccaratRoomLoginRequest>(id, now));
    } else {
        // The type can be null here, so its name is only read if it is set.
        throw Error("Unknown Room Type - " + (type ? type->name() : Text()));
    }
}

void TandivoGameControllerBase::callRoomLogin(Text facade, Ref<RoomLoginRequest> request)
{
    // Stored before the call, so that the answer can be matched with it. A later login replaces it
    // and destroyRoom() clears it, which makes the answer to this request outdated.
    _roomLoginRequest = request;
    make<OrvixRPC>(facade, "loginToRoom", request,
        OrvixRPC::Callback(this, &TandivoGameControllerBase::onRoomLoginMessageResponse))
        ->onError({this, &TandivoGameControllerBase::onLoginToRoomError})
        ->call();
}

bool TandivoGameControllerBase::onLoginToRoomError(Ref<OrvixRPCError> error)
{
    // Only an error of the current login ends the loading of the room. For an abandoned request
    // the popup is shown without the callback that leaves the room, because the player may be
    // somewhere else by now.
    if (error->requestObject == _roomLoginRequest)
        onRoomLoginFailed(error->errorMessage);
    else
        ErrorPopup::showOnRoomLoginError(error->errorMessage);
    return true;
}

void TandivoGameControllerBase::onRoomLoginFailed(Text message)
{
    // Cleared at once, so that a response to this request that still arrives while the popup is
    // waiting or open doesn't enter the room.
    _roomLoginRequest = nullptr;
    ErrorPopup::whenFree({this, [this, message] {
                              ErrorPopup::showOnRoomLoginError(
                                  message, {this, &TandivoGameControllerBase::onRoomErrorClosed});
                          }});
}

void TandivoGameControllerBase::onRoomErrorClosed()
{
    // The player may already be back in the lobby.
    if (!View::isLobbyShown())
        BackToLobbyHelper::leaveFailedRoom();
}

void TandivoGameControllerBase::onRoomLoginMessageResponse(
    Ref<RoomLoginResponse> response, Ref<RoomLoginRequest> request)
{
    // Compares the requests and not the room ids, so that a second login to the same room doesn't
    // accept the answer to the first. Null equals null, which lets the response from the
    // application login through.
    if (request != _roomLoginRequest) {
        logger.info("The player left the room before the server responded to its login");
        return;
    }
    // Cleared before the room is entered, so that the same response would be ignored if it were
    // delivered twice.
    _roomLoginRequest = nullptr;
    try {
        enterRoom(response, request);
    } catch (const std::exception& exception) {
        Text text = "The room can't be entered: " + textOf(exception);
        logger.error("{0}", text);
        onRoomLoginFailed(text);
    }
}

void TandivoGameControllerBase::enterRoom(Ref<RoomLoginResponse> response, Ref<RoomLoginRequest> request)
{
    logger.info("onRoomLoginMessageResponse - start");
    // A response that came with the application login has no request, so the current game time is
    // used as its start.
    response->startTime = request ? request->startTime : GameClock::instance->nowTime();
    auto signals = GameSignals::instance;
    signals->loadingRoom->dispatch(response);
    signals->roomLoginResponse->dispatch(response);
    // Added before loadRoom(), so that the signal isn't missed if the room is ready during that
    // call. If the player leaves earlier, destroyRoom() removes the handler.
    signals->roomReadyForView->addOnce(this, &TandivoGameControllerBase::onRoomReadyForView);
    dispatchMessage(response);
    SharedRoomManager::instance->loadRoom(response);
    logger.info("onRoomLoginMessageResponse - completed");
}

void TandivoGameControllerBase::onRoomReadyForView()
{
    // Each of the three hooks in this method can end it. After that, the remaining steps are up to
    // the hook, including the outro that uncovers the room.
    if (notifyAspect<"TandivoGameController.onRoomReadyForView">())
        return;
    logApplicationVisible();
    logRoomVisible();
    if (!Brand::Mirtaz->isActive())
        downloadLazyAssetsOnlyOnce();
    if (notifyAspect<"TandivoGameController.onRoomReadyForView.phase2">())
        return;
    // openRoomLoader() doesn't stop the music for Mirtaz, so it fades out here.
    if (Brand::Mirtaz->isActive())
        lobbyView()->stopBackgroundMusic(kMusicFadeOutSeconds);
    if (notifyAspect<"TandivoGameController.onRoomReadyForView.phase3">())
        return;
    // Either the splash screen or the room loader covers the room, depending on where the player came from.
    Function<void()> showRoom{this, &TandivoGameControllerBase::onLoaderRoomHidden};
    if (auto splash = ApplicationSplashScreen::instance)
        splash->playOutro(showRoom);
    else
        _roomLoaderHandler->playOutro(showRoom);
}

void TandivoGameControllerBase::logRoomVisible()
{
    // The player log gets the duration even without a room manager, while the other two logs also
    // need the room's id and name.
    double seconds = secondsSince(_roomLoginStartTime);
    PlayerLoggingPm::instance()->logEvent(Text("Room login completed, time taken: ") + seconds + " seconds", "room");
    auto manager = SharedRoomManager::instance;
    if (!manager)
        return;
    Text name = manager->room()->uniqueName;
    int id = manager->roomId();
    RedshiftEventPm::instance->logEvent(
        make<RedshiftEvent>("room_login_completed")->logNumber(id)->logNumber(seconds)->logString(name));
    // This request takes milliseconds, so the seconds are converted back: 2.5 becomes 2500.
    ServerLogger::instance->log(make<RoomLoginLogRequest>(id, name, seconds * 1000, _roomLoginStartTime, ""));
}

void TandivoGameControllerBase::onLoaderRoomHidden()
{
    // The player has left the room while the loader was closing.
    if (!SharedRoomManager::isActive())
        return;
    // showFirstScreen() hides the bars if the game begins in a room, so they have to be shown
    // again here.
    setBarsVisible(true);
    if (auto splash = ApplicationSplashScreen::instance)
        splash->dispose();
    _roomLoaderHandler->dispose();
    View::setCurrentView(View::Room);
    topBarView()->changeToRoomState();
    // Whatever the controller contained before, such as the lobby, makes way for the room.
    removeChildren();
    addChild(SharedRoomManager::instance->getRoomContainer());
    // The memory of the lobby and the room loader can be released now.
    Lives::collectSoon();
    // In other editions, the lobby processes these purchases.
    if (Brand::Mirtaz->isActive() && !TutorialHelper::instance->isLoadInTutorialMode())
        PaymentsService::resume();
}

// ---- Returning to the lobby ----

void TandivoGameControllerBase::performExitToLobby()
{
    // Popups that close during the exit also request an exit to the lobby.
    if (!_hasFirstScreen || BackToLobbySplashScreen::current)
        return;
    auto tasks = createExitTasks();
    // Remembered before it runs, so that beforeApplicationRestart() can cancel an exit that is
    // under way.
    _transition = tasks;
    // Connected before execute(), because the first steps may fail during that call.
    tasks->getErrorSignal()->addOnce(this, &TandivoGameControllerBase::onExitError);
    if (!notifyAspect<"TandivoGameController.performExitToLobby">(tasks))
        tasks->execute();
}

// Nothing runs until the sequence is executed, but the order matters. logExitRoom() reads the room
// manager, so it must precede destroyCurrentView(), which removes it. The splash screen comes
// before the destruction too, so that it covers the stage meanwhile.
Ref<TaskSequence> TandivoGameControllerBase::createExitTasks()
{
    using Self = TandivoGameControllerBase;
    auto tasks = make<TaskSequence>();
    tasks->appendMethod({this, &Self::logExitRoom});
    tasks->appendMethod({this, [this] { topBarView()->changeToLobbyState(LobbyHelper::getTargetLobbyType()); }});
    tasks->appendMethod({_roomLoaderHandler, &RoomsLoaderHandler::dispose});
    tasks->appendMethod({this, &Self::showBackToLobbySplash});
    tasks->appendMethod({this, &Self::destroyCurrentView});
    tasks->appendMethod({this, &Self::flushCacheLruData});
    // The lobby's packages include the room loader's, so the destination can still change while they load.
    tasks->appendTask(BackToLobbyHelper::mode()->isStayInLobby()
            ? lobbyView()->createCoreLobbyAssetMediaLoadTask()
            : lobbyView()->createRoomLoaderRaraPakAvailablityTask());
    tasks->appendMethod({this, &Self::removeBackToLobbySplash});
    // Added as a function, so that the mode and the next task are read when this step is reached
    // and not when the sequence is built.
    tasks->appendAsyncTask({this, &Self::finishExit});
    return tasks;
}

Ref<ITask> TandivoGameControllerBase::finishExit()
{
    auto next = BackToLobbyHelper::task();
    auto tasks = make<TaskSequence>();
    // Without this, a failure of the next task would keep returnToLobbyUnlessEnteringRoom() from
    // running, and the player would be left between two screens.
    tasks->setSkipsFailures(true);
    if (BackToLobbyHelper::mode()->isStayInLobby()) {
        // Called directly instead of being appended, so the lobby is in place before the first of
        // the returned tasks, and an exception isn't skipped like a failed task.
        reShowLobby();
        tasks->appendAsyncTask({this, [] { return make<UnseenPrizesTask>(); }});
        tasks->appendTask(next ? next : lobbyView()->getBackToLobbyNormalFlowTask());
    } else {
        tasks->appendTask(next);
        tasks->appendMethod({this, &TandivoGameControllerBase::returnToLobbyUnlessEnteringRoom});
    }
    return tasks;
}

// If the next task has opened a room loader, the view has changed and nothing is left to do. If
// the view is still BackToLobby, the task led nowhere, and the player is sent back. A current
// splash screen means that another exit is already running, which must not be disturbed.
void TandivoGameControllerBase::returnToLobbyUnlessEnteringRoom()
{
    if (View::currentView() == View::BackToLobby && !BackToLobbySplashScreen::current)
        BackToLobbyHelper::leaveFailedRoom();
}

// reShowLobby() sets the view before it builds the lobby, so the view alone doesn't prove that the
// lobby is complete. With no children on the controller, the popup is shown and lets the player
// try again.
void TandivoGameControllerBase::onExitError(Text failureText)
{
    logger.error("Returning to the lobby failed: {0}", failureText);
    // If the lobby is complete, only its welcome popups are missing.
    if (View::isLobbyShown() && numChildren() > 0)
        return;
    ErrorPopup::whenFree({this, [this, failureText] {
                              ErrorPopup::showOnAppLoginError(
                                  failureText, false, {this, &TandivoGameControllerBase::retryExitToLobby});
                          }});
}

void TandivoGameControllerBase::retryExitToLobby()
{
    // This edition has neither a lobby nor the packages for the way there, so trying again would fail forever.
    if (Brand::Mirtaz->isActive())
        return BackToLobbyHelper::leaveFailedRoom();
    // The splash screen of the failed exit has to go first, because performExitToLobby() returns
    // immediately while one is current.
    removeBackToLobbySplash();
    performExitToLobby();
}

void TandivoGameControllerBase::logExitRoom()
{
    auto manager = SharedRoomManager::instance;
    if (!manager)
        return;
    auto data = make<GenericData>();
    data->put("roomId", manager->roomId());
    data->put("extraData", manager->getRoomLogoutStatsString());
    // Errors are ignored, so that a lost message to the server doesn't stop the exit.
    make<OrvixRPC>("userFacade", "exitRoom", data)->ignoreErrors()->call();
}

void TandivoGameControllerBase::showBackToLobbySplash()
{
    if (auto splash = ApplicationSplashScreen::instance)
        splash->dispose();
    // openRoomLoader() may have turned the screen for the room, so the native orientation is
    // restored.
    StageHelper::setDeviceOrientation(GameProperties::getNativeDeviceOrientation());
    View::setCurrentView(View::BackToLobby);
    auto splash = make<BackToLobbySplashScreen>();
    removeChildren();
    addChild(splash->mainRaraClip());
}

// Can also be called when no splash screen exists, for example before a restart. Then it only
// empties the controller.
void TandivoGameControllerBase::removeBackToLobbySplash()
{
    if (auto splash = BackToLobbySplashScreen::current)
        splash->destroy();
    removeChildren();
}

void TandivoGameControllerBase::destroyCurrentView()
{
    setBarsVisible(true);
    // Popups that close now may request an exit themselves. performExitToLobby() ignores that as
    // long as the splash screen is current, so the splash screen has to be shown before this step.
    GameSignals::instance->hidePopupsRequest->dispatchInTurns();
    destroyRoom();
}

// Also works if the room was only partly created or is already gone, because the manager and the
// context are checked for null.
void TandivoGameControllerBase::destroyRoom()
{
    _roomLoginRequest = nullptr;
    GameSignals::instance->roomReadyForView->remove(this, &TandivoGameControllerBase::onRoomReadyForView);
    // Has to run while the shared instance is still set, because it reads the manager from there,
    // and before the context is destroyed, which the manager received in init().
    destroyRoomManager();
    logger.debug("Clearing Vars");
    SharedRoomManager::instance = nullptr;
    SharedSlotRoomVars::instance()->reset();
    logger.debug("Destroying Room Context");
    // The member is already null when destroy() runs, so a nested call of destroyRoom() can't
    // destroy the same context twice.
    if (auto bag = std::exchange(_roomContextBag, nullptr))
        bag->destroy();
    if (logger.isDebugEnabled())
        logger.debug("Room fully destroyed\n{0}", RaraPakLibrary::printLoadedPaks());
}

void TandivoGameControllerBase::destroyRoomManager()
{
    auto manager = SharedRoomManager::instance;
    if (!manager)
        return;
    logger.info("Destroying the SlotRoomManager");
    // An error in the manager must not keep destroyRoom() from clearing the shared instance, the
    // slot variables and the context.
    try {
        manager->destroy();
    } catch (const std::exception& exception) {
        logger.error("Exception caught and ignored during room destroy:\n{0}", textOf(exception));
        // Developers should see the error, too.
        if (OrvixEnvironment::current->isLabMode())
            reportUncaught(exception);
    }
}

void TandivoGameControllerBase::reShowLobby()
{
    View::setCurrentView(View::Lobby);
    // Set before initAndShow(), so that the flag is already visible to everything that runs while
    // the lobby is being shown.
    lobbyPm->backToLobbyFlow = true;
    lobbyView()->initAndShow();
    lobbyView()->reshowLobby();
    userPm->onBackToLobby();
    logger.info("Performing GC");
    Lives::collectSoon();
    MemoryHistoryTracker::getInstance()->addEvent("Back in Lobby");
    GameSignals::printStatus();
}

void TandivoGameControllerBase::setBarsVisible(bool visible)
{
    // Either view can be null, so each bar is checked on its own.
    for (auto bar : {topBarView()->view(), BottomBarViewHelper::view()})
        if (bar)
            bar->setVisible(visible);
}

void TandivoGameControllerBase::beforeApplicationRestart()
{
    // Popups that close now must not lead to the lobby of the game that ends.
    _hasFirstScreen = false;
    // The member is emptied before the sequence is cancelled, so code that runs during the
    // cancellation doesn't find the old sequence there.
    auto tasks = std::exchange(_transition, nullptr);
    // Each step is a turn, so that the next run begins on an empty stage even if one of them fails.
    turn([&] {
        if (tasks)
            tasks->cancel();
    });
    turn([this] { _roomLoaderHandler->dispose(); });
    // Follows the cancellation, so that no later step of an exit runs on a room that has just been
    // destroyed.
    turn([this] { destroyRoom(); });
    turn([this] { removeBackToLobbySplash(); });
    Window::the().hideStatistics();
    // Must come first, because callbacks of tweens may need the stage.
    Playing::completeAll();
    StageHelper::destroy();
    // If the restart happened in the room loader and the view stayed set, onRoomLoginRequest()
    // would ignore the requests of the next run.
    View::setCurrentView(nullptr);
}

#include "ui/application/TandivoGameControllerBase.classes.h"
