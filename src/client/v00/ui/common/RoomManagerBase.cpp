/*
 * Takes a room from its login response to its destruction. loadRoom() gathers the packages into
 * one task; when that completes, buildRoom() makes the container and lets the subclass fill it,
 * and announceRoom() tells the rest of the client and schedules the lazy packages. Errors in
 * loading and building meet in onRoomLoadingError(), whose popup leads out of the room. init()
 * must come first, because the paths and the room's id are read from the room it stores. destroy()
 * may arrive in any phase, even from a signal's listener, so code that runs after a dispatch or a
 * popup checks _isDestroyed.
 */
#include "v00/ui/common/RoomManagerBase.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameSignals.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/CommonSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "common/utils/MemoryHistoryTracker.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "common/utils/timeout/info/TimeoutInfo.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/app/ScriptPak.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/ProfilePicturesCache.h"
#include "runtime/Context.h"
#include "runtime/Turn.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ErrorPopup.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/RoomLoadingStatus.h"
#include "ui/rooms/RoomSignalsBase.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/common/RoomAssetLoadingHelper.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/common/RoomRaraPaks.h"

static constinit Log logger(RoomManagerBase::record);

// Comes on top of the wait in startLazyLoading(). With a test setting of 2 seconds, the lazy
// packages start to load about 2000 + 5000 = 7000 ms after the room was announced.
static constexpr int kLazyLoadingDelayMs = 5000;

static void addMemoryEvent(const Text& roomName, const char* event)
{
    MemoryHistoryTracker::getInstance()->addEvent("Room '" + roomName + "' - " + event);
}

static void logLoadedPaks()
{
    if (logger.isDebugEnabled())
        logger.debug("{0}", RaraPakLibrary::printLoadedPaks());
}

void RoomManagerBase::init(Ref<Room> room, Ref<Context> context)
{
    _roomDestroying = make<Signal<>>();
    _room = room;
    _context = context;
}

// Needs the room from init(), while the three names below are null without one.
int RoomManagerBase::roomId() { return toInt32(_room->id); }
Text RoomManagerBase::roomUniqueName() { return _room ? _room->uniqueName : nullptr; }
Text RoomManagerBase::roomServiceName() { return _room ? _room->serviceName : nullptr; }
Text RoomManagerBase::roomAssetName() { return _room ? _room->assetName : nullptr; }

Ref<Signal<int>> RoomManagerBase::roomLoadProgressUpdated()
{
    auto signals = signalsBase();
    return signals ? signals->roomLoadProgressUpdated() : nullptr;
}

// With the asset name "Foo" and the skin directory "bar", the result is "gpu/core/bar/foo/foo-",
// and getPakWithPath("main") turns it into "gpu/core/bar/foo/foo-main.starpak". The name is used
// in lower case for both the folder and the file.
Text RoomManagerBase::getBasePakPath()
{
    if (auto replaced = notifyAspect<"RoomManagerBase.getBasePakPath", Text>(this))
        return *replaced;
    Text name = roomAssetName().toLower();
    // The name comes from the server, and must not point outside of the room's folder.
    if (name.contains("/") || name.contains("\\") || name.contains(":") || name.contains(".."))
        throw Error("The asset name of a room can't be '" + name + "'");
    return "gpu/core/" + _room->roomType->skinDirectory() + "/" + name + "/" + name + "-";
}

Text RoomManagerBase::getPakWithPath(Text fileName)
{
    if (auto replaced = notifyAspect<"RoomManagerBase.getPakWithPath", Text>(this))
        return *replaced;
    return getBasePakPath() + fileName + ".starpak";
}

// ---- Loading ----

void RoomManagerBase::loadRoom(Ref<RoomLoginResponse> response)
{
    // Stores the response before the packages are collected, because addRoomFeatures() passes it
    // on.
    beforeLoadRoom(response);
    try {
        startLoading();
    } catch (const std::exception& exception) {
        // Reached by errors thrown while the task is created or started. Errors that the task
        // itself reports come through its error signal, and end in the same function.
        auto error = Error::from(exception);
        logger.error("Error caught while loading room '{0}' {1}       {2}", roomUniqueName(), error.message(),
            error.stackText());
        onRoomLoadingError(error.message());
    }
}

// An override has to call this version, since addRoomFeatures() and buildRoom() read
// _loginResponse.
void RoomManagerBase::beforeLoadRoom(Ref<RoomLoginResponse> response) { _loginResponse = response; }

void RoomManagerBase::startLoading()
{
    // destroy() decides by this status. As long as it is LoadingAssets, nothing has been built,
    // and it is enough to cancel the loading.
    _loadingStatus = RoomLoadingStatus::LoadingAssets;
    _loadingStartTime = CoreUtils::getTimer2();
    _loadingCompleteTime = -1;
    addMemoryEvent(roomUniqueName(), "Loading");
    logger.info("");
    logger.info("Load room starting. Room Name: {0}\nSharedSlotRoomVars={1}", roomUniqueName(),
        SharedSlotRoomVars::instance()->toString());

    // Creating the task normally registers the package names in RoomRaraPaks as well, so the list
    // logged below has to come after this line.
    _loadingTask = createRoomLoadingTask();
    // The listeners are connected before execute(), because a task that finishes at once would
    // otherwise complete unheard.
    _loadingTask->getCompleteSignal()->addOnce(this, &RoomManagerBase::onRoomLoadingCompleted);
    _loadingTask->getErrorSignal()->addOnce(this, &RoomManagerBase::onRoomLoadingError);
    _loadingTask->getProgressSignal()->add(this, &RoomManagerBase::onRoomAssetsLoadingProgress);

    Text line = Text("Starting room load, with the following ") + RoomRaraPaks::pakNames()->size() + " starpak(s):";
    for (auto name : RoomRaraPaks::pakNames())
        line += "\n    " + name;
    logger.info("{0}", line);
    // A hook that returns true takes over the start of the task. If the hook has led to destroy(),
    // cancelAssetLoading() has already set _loadingTask to null.
    if (!notifyAspect<"RoomManagerBase.loadRoom">(this) && _loadingTask)
        _loadingTask->execute();
}

Ref<TaskSequence> RoomManagerBase::createRoomLoadingTask()
{
    auto tasks = make<TaskSequence>();
    tasks->appendTask(createMainLoadTask());
    return tasks;
}

// Every step below appends to the list that getRoomPakUrls() returns, so that function should
// return a new list for each call. Otherwise the packages added here would pile up in it.
Ref<ITask> RoomManagerBase::createMainLoadTask()
{
    auto assets = getRoomPakUrls();
    addCommonAssets(assets);
    addLazyAssetsIfLazyDisabled(assets);
    addRoomFeatures(assets);
    addDynamicContentAssets(assets);
    addScripts(assets);
    addRoomDynamicAssets(assets);
    // Asked after all steps, so that the hook sees the complete list. If it supplies its own task,
    // the names are not registered below.
    if (auto replaced = notifyAspect<"RoomManagerBase.createMainLoadTask", Ref<ITask>>(assets))
        return *replaced;

    // Registered before the loading starts, so that cancelAssetLoading() can unregister the
    // packages even if the player leaves halfway.
    RoomRaraPaks::addAll(assets);
    GameSignals::instance->loadPhase->dispatch(Text("Loading room assets (") + assets->size() + ")");
    return RoomAssetLoadingHelper::createLoadingTask(roomUniqueName(), assets)->weight(RoomMainAssets_Weight);
}

// Counterpart of the check in downloadLazyAssets(): depending on lazyLoadingAllowed(), the lazy
// packages join the main task here or are left for the later download.
void RoomManagerBase::addLazyAssetsIfLazyDisabled(Ref<RemoteAssets> assets)
{
    if (lazyLoadingAllowed())
        return;
    auto lazyAssets = getLazyLoadingPakUrls();
    for (auto& asset : presentIn(lazyAssets)) {
        // The room can be played without these packages, even when they are loaded up front.
        asset->isOptional = true;
        assets->push(asset);
    }
}

void RoomManagerBase::addRoomFeatures(Ref<RemoteAssets> assets)
{
    // Calls the function by its name in the shared map and hands it the list itself, so that it
    // can append packages to it.
    SharedMap::invoke("Challenge.addRoomLoginChallengeAssets", arrayOf(assets, _loginResponse));
}

void RoomManagerBase::addScripts(Ref<RemoteAssets> assets)
{
    auto scripts = ApplicationPm::instance->applicationLoginResponse()->scriptPaks;
    for (auto script : ScriptPak::filterByLevel(scripts, ScriptPakLevel::Room))
        for (auto url : script->getUrls())
            assets->push(make<PakRemoteAsset>(url));
}

void RoomManagerBase::addRoomDynamicAssets(Ref<RemoteAssets> assets)
{
    for (auto url : RoomDynamicAssetView::getPakUrls(roomId()))
        assets->push(make<PakRemoteAsset>(url));
}

void RoomManagerBase::onRoomAssetsLoadingProgress(Ref<ITask>) {}

// Records the failure at once, but shows the popup only when no other one is in the way. The
// player may have left by then, so _isDestroyed is checked when the popup's turn comes, and again
// when it is closed.
void RoomManagerBase::onRoomLoadingError(Text failureText)
{
    Text message = "#ROOM_LOGIN_FAILED#_room=" + roomUniqueName() + ", error=" + failureText;
    ClientActivityPm::staticLogClientError(message);
    logger.error("{0}", message);
    ErrorPopup::whenFree({this, [this, message] {
                              if (!_isDestroyed)
                                  ErrorPopup::showOnRoomLoginError(
                                      message, {this, &RoomManagerBase::onErrorPopupClosed});
                          }});
}

void RoomManagerBase::onErrorPopupClosed()
{
    if (!_isDestroyed)
        BackToLobbyHelper::leaveFailedRoom();
}

// ---- Building ----

void RoomManagerBase::onRoomLoadingCompleted()
{
    // Covers the subclass's building code as well as the listeners of the signals in
    // announceRoom(). An error in either means that the room can't be opened.
    try {
        buildRoom();
        announceRoom();
    } catch (const std::exception& error) {
        onBuildError(error);
    }
}

void RoomManagerBase::buildRoom()
{
    GameSignals::instance->loadPhase->dispatch("Creating room view and bye...");
    // From here on destroy() takes the full path, even if the building fails halfway.
    // destroyRoom() must therefore cope with a room that is only partly built.
    _loadingStatus = RoomLoadingStatus::AssetsLoaded_BuildingRoom;
    Text rule = std::string(39, '=');
    logger.info("\n{0}\n ###  Room Loading Task Completed  ### \n{0}\n", rule);
    // The progress listener was added for repeated calls, so it has to be removed explicitly. With
    // the field null, nothing can cancel the finished task later.
    std::exchange(_loadingTask, nullptr)->clearSignals();

    _roomContainer = GuiUtils::empty();
    _roomContainer->setName("roomContainer");
    // Registered before the subclass builds the room, so that the event isn't missed if the
    // container reaches the stage during the building.
    StageHelper::onAddedToStage(_roomContainer, {this, &RoomManagerBase::onRoomAddedToStage});
    if (_loginResponse->validationErrors)
        for (auto text : _loginResponse->validationErrors)
            DebugMessagePopup::showSmallPopup(text);
    initializeRoomManagerPostLoad();
}

void RoomManagerBase::addToRoomContainer() { _roomContainer->addChildAt(getMainStageClip(), 0); }

void RoomManagerBase::announceRoom()
{
    signalsBase()->roomFullyInitialized()->dispatch();
    GameSignals::instance->roomReadyForView->dispatch();
    OnceSignalHelper::dispatchOnce(GameSignals::instance->gameBecameVisible);
    // A listener may have left the room.
    if (_isDestroyed)
        return;

    int now = CoreUtils::getTimer2();
    logger.info(
        "============ Init Room {0} - Completed (Since Game Startup {1} ms) ============", roomUniqueName(), now);
    // The logged duration counts from startLoading(): with a start at 9500 and now at 12000, it is
    // 2500 ms.
    logger.info("{0}", JsonLogger::formatEvent("Entered room " + roomUniqueName(), now - _loadingStartTime));
    // The garbage itself is collected later, when the lobby and the loader are gone.
    logger.debug("Performing GC before entering room");
    addMemoryEvent(roomUniqueName(), "Initialized");
    // Set after the signals above, so their listeners still see the status
    // AssetsLoaded_BuildingRoom and a loadingCompleteTime() of -1.
    _loadingStatus = RoomLoadingStatus::RoomFullyInitialized;
    _loadingCompleteTime = now;
    if (!Brand::Mirtaz->isActive())
        startLazyLoading();
}

void RoomManagerBase::onRoomAddedToStage()
{
    logger.debug("Room {0} (id {1}) - Added to Stage", roomUniqueName(), roomId());
    // The first layout and the entry of the player happen here. If they fail, the room can't be played.
    try {
        GameSignals::instance->roomAddedToStage->dispatch();
        // The listeners of the first signal may already have destroyed the room, in which case its
        // own signal must not follow.
        if (!_isDestroyed)
            signalsBase()->slotRoomAddedToStage()->dispatch();
    } catch (const std::exception& error) {
        onBuildError(error);
    }
}

// Reports the full stack, but passes only the message on to the player's popup. The room isn't
// destroyed here; closing the popup calls BackToLobbyHelper::leaveFailedRoom().
void RoomManagerBase::onBuildError(const std::exception& exception)
{
    auto error = Error::from(exception);
    Text text = "###Room Initialization Error###\n" + error.stackText();
    logger.error("{0}", text);
    DebugMessagePopup::showBigPopup(text);
    reportUncaught(exception);
    onRoomLoadingError(error.message());
}

// ---- Packages that can be loaded later ----

Ref<RemoteAssets> RoomManagerBase::getLazyLoadingPakUrls() { return make<RemoteAssets>(); }

void RoomManagerBase::startLazyLoading()
{
    double testSeconds = HostVarsManager::getLazyLoadTestSeconds();
    try {
        // A setting of 1.5 seconds gives 1500 ms, and a negative one counts as 0.
        invokeLaterInRoom({this, &RoomManagerBase::downloadLazyAssets}, std::max(0, toInt32(testSeconds * 1000)));
    } catch (const std::exception& error) {
        // The room can be played without these packages.
        reportUncaught(error);
    }
}

void RoomManagerBase::downloadLazyAssets()
{
    // Kept in the field even if one of the checks below stops the download, so that destroyImpl()
    // destroys these assets in any case.
    auto assets = _lazyAssets = getLazyLoadingPakUrls();
    // The hook of phase 1 is asked even if the list is empty, that of phase 2 only if there is
    // something to load and lazy loading is allowed.
    if (notifyAspect<"SlotRoomManagerBase.downloadLazyAssets.phase1">(assets))
        return;
    if (!assets || assets->isEmpty()) {
        logLoadedPaks();
        return;
    }
    // If lazy loading isn't allowed, addLazyAssetsIfLazyDisabled() has already put these packages
    // into the main task.
    if (!lazyLoadingAllowed() || notifyAspect<"SlotRoomManagerBase.downloadLazyAssets.phase2">(assets))
        return;

    // Adds them to the names from the main task, so that leaving the room unregisters both.
    RoomRaraPaks::addAll(assets);
    _lazyLoadingTask = make<TaskSequence>();
    _lazyLoadingTask->appendDelay(kLazyLoadingDelayMs);
    _lazyLoadingTask->appendTask(RoomAssetLoadingHelper::createLazyLoadingTask(roomUniqueName(), assets));
    _lazyLoadingTask->getCompleteSignal()->addOnce(this, &RoomManagerBase::onLazyAssetsLoaded);
    _lazyLoadingTask->execute();
}

void RoomManagerBase::onLazyAssetsLoaded()
{
    logger.debug("All Slot Room Lazy Assets Loaded.");
    logLoadedPaks();
}

// ---- Leaving ----

void RoomManagerBase::destroy()
{
    // The flag is set before anything else happens. Listeners called during the destruction thus
    // see isDestroyed(), and a nested or repeated call returns here.
    if (std::exchange(_isDestroyed, true))
        return;
    addMemoryEvent(roomUniqueName(), "Destroying");
    if (_loadingStatus == RoomLoadingStatus::LoadingAssets) {
        // Called without destroyStep(), because it catches its own errors.
        cancelAssetLoading();
        destroyStep(&TimeoutInfo::clearTimeouts);
        destroyStep([this] { onRoomDestroyed(); });
        return;
    }

    destroyImpl();
    // Runs after destroyImpl(), so the subclass finds the container already emptied and the
    // packages unregistered.
    destroyStep([this] { destroyRoom(); });
    destroyStep([this] { onRoomDestroyed(); });
    // Timeouts that the game has started while it was being destroyed.
    if (!TimeoutInfo::timeouts()->isEmpty())
        destroyStep(&TimeoutInfo::clearTimeouts);
    logger.info("SlotRoomManager was fully destroyed {0}", _errorsDuringDestroy ? " (with errors!)" : "");
    if (_errorsDuringDestroy)
        DebugMessagePopup::showSmallPopup("SlotRoomManager - errors occurred during SRM destroy process");
}

void RoomManagerBase::destroyImpl()
{
    // The signals come first, while the views and packages still exist, so that listeners can
    // still use them.
    destroyStep([this] {
        GameSignals::instance->destroyRoom->dispatch();
        signalsBase()->roomDestroying()->dispatch();
        CommonSignals::roomDestroying->dispatch();
    });
    // A step of its own, so that these listeners are told even if one of the signals above has
    // failed.
    destroyStep([this] {
        if (_roomDestroying)
            _roomDestroying->dispatch();
    });
    _roomDestroying = DestroyUtils::destroy(_roomDestroying);
    // The field is cleared before the objects are destroyed, here and in the steps below, so that
    // code called meanwhile can't reach them through it.
    destroyStep([this] { DestroyUtils::destroyAll(std::exchange(_lazyAssets, nullptr)); });
    destroyStep([this] { DestroyUtils::destroy(std::exchange(_lazyLoadingTask, nullptr)); });
    destroyStep([] { DestroyUtils::destroy(std::exchange(ProfilePicturesCache::gameRoomSharedInstance, nullptr)); });
    // The views go before the packages from which they were built.
    destroyStep([this] {
        if (auto container = std::exchange(_roomContainer, nullptr))
            GuiUtils::removeAllAndFromParent(container);
    });
    destroyStep(&RoomRaraPaks::unregisterAllPaks);
    destroyStep(&TimeoutInfo::clearTimeouts);
}

void RoomManagerBase::cancelAssetLoading()
{
    try {
        // Taking the task out of the field first also tells startLoading() not to execute it, if
        // the cancellation comes from its hook.
        if (auto tasks = std::exchange(_loadingTask, nullptr))
            tasks->cancel();
        RoomRaraPaks::unregisterAllPaks();
    } catch (const std::exception& error) {
        logger.error("Could not dispose media {0}", Error::from(error).stackText());
        DebugMessagePopup::showSmallPopup("SlotRoomManager - errors occurred during cancelLoading, check logs");
    }
}

void RoomManagerBase::destroyStep(const std::function<void()>& step)
{
    try {
        step();
    } catch (const std::exception& error) {
        logDestroyError(Error::from(error));
    }
}

void RoomManagerBase::logDestroyError(Error error)
{
    logger.error("Failed at some point of destroy {0}", error.stackText());
    // Decides whether destroy() reports errors at its end, so an override has to call this
    // version.
    _errorsDuringDestroy = true;
}
