/*
 * Prepares a slot room and collects the packages it has to load. init() sets up what belongs to
 * the room itself, and beforeLoadRoom() then stores the login response, from which the later
 * methods learn the features of the room. One group of methods lists packages that are needed at
 * once, the other those that can follow later. Both fill lists of remote assets and load nothing
 * themselves. The lazy packages of fire jackpots also carry callbacks that complete their views.
 */
#include "v00/ui/slot/SlotRoomManagerBase.h"

#include "OrvantaCommons.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/ListSearch.h"
#include "data/acetournament/AceTournamentLogin.h"
#include "data/betleaderboard/BetLeaderboardLogin.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/firejackpot/FireJackpotLobbyData.h"
#include "data/leaderboards/SlotLeaderboardData.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SymbolId.h"
#include "data/starjackpot/RaraJackpotData.h"
#include "gameBase/popups/DynamicAssetPopup.h"
#include "gpu/AvailabilityLevel.h"
#include "pm/DynamicAssetsPm.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/lazy/FeatureUrl.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"
#include "ui/fireJackpot/ApplicationFireJackpotPm.h"
#include "ui/fireJackpot/FireJackpot.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "ui/rooms/load/PakRemoteAsset.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomContests.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/WebSlotControlPanelType.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"
#include "v00/ui/slot/sound/SlotSoundPlayer.h"
#include "v00/ui/slot/tournaments/SlotRoomTournamentPm.h"

static void addPak(
    const Ref<RemoteAssets>& assets, const Text& url, Ref<AvailabilityLevel> level = AvailabilityLevel::GPU)
{
    // The server can leave out the package of a feature without art.
    if (url)
        assets->push(make<PakRemoteAsset>(url)->availability(level));
}

// Unlike addPak(), marks the package as optional, for art of events that the room can do without.
static void addEvent(const Ref<RemoteAssets>& assets, const Text& url)
{
    if (url)
        assets->push(make<PakRemoteAsset>(url)->asOptional());
}

// Meant for packages that should be at hand but aren't shown yet, so they are asked for at disk
// level only. The list itself may be null, as may its entries.
static void addToDisk(const Ref<RemoteAssets>& assets, const Ref<List<Text>>& urls)
{
    if (urls)
        for (auto url : urls)
            addPak(assets, url, AvailabilityLevel::Disk);
}

void SlotRoomManagerBase::init(Ref<Room> room, Ref<Context> context)
{
    RoomManagerBase::init(room, context);
    // The flows of this room must not run on after it has been destroyed. The signal is needed
    // just once.
    roomDestroying()->addOnce(this, &SlotRoomManagerBase::stopFlows);
    // From here on SlotRoomManager::isActive() returns true, although the login response isn't
    // stored until beforeLoadRoom().
    SlotRoomManager::instance = this;
    _contests = make<SlotRoomContests>(this);
    raraClipsNames = make<HashMap>();
    initSymbols();
    SlotSoundPlayer::instance()->init();
    // This function is shared by the whole application, so the room that was set up last answers
    // for the location of the reels.
    OrvantaCommons::computeCenterReelsLocation = {this, &SlotRoomManagerBase::computeCenterReelsLocation};
    // Called last, so that a hook finds the contests, the symbols and the sound player ready.
    notifyAspect<"SlotRoomManager.instanceCreated">(this);
}

void SlotRoomManagerBase::initSymbols()
{
    if (notifyAspect<"SlotRoomManagerBase.initSymbols">(this))
        return;
    // A hook that replaces this method has to register the machine's symbols itself, as the
    // defaults are then not put in.
    SymbolId::putDefaults();
}

// Returns the middle of the reels in virtual stage coordinates. Before there is a game state, it
// falls back to the middle of the stage: on a stage of 1024 by 769 that is 512 and 384.5, since
// dividing by 2.0 keeps the half.
Point SlotRoomManagerBase::computeCenterReelsLocation()
{
    // A popup may need this while the room is still loading.
    if (!_gameState)
        return {StageHelper::virtualStageWidth() / 2.0, StageHelper::virtualStageHeight() / 2.0};
    // The middle is first worked out in the reel view's own coordinates and then converted. With 5
    // reels of width 100 and 3 lines of height 80, it is at 250 and 120 inside the view.
    auto grid = slotReelsManager()->definition();
    return StageHelper::localToVirtual(slotReelsManager()->reelsFrameView()->slotReelView()->component(),
        {grid->reelCount * grid->symbolWidth / 2, grid->lineCount * grid->symbolHeight / 2});
}

void SlotRoomManagerBase::beforeLoadRoom(Ref<RoomLoginResponse> response)
{
    // A hook that takes over has to store the response itself, because the methods that collect
    // packages read it without a check.
    if (notifyAspect<"SlotRoomManagerBase.beforeLoadRoom">(this, response))
        return;
    RoomManagerBase::beforeLoadRoom(response);
    // The cast gives null for the response of another kind of room. Stopping here with the room's
    // name is clearer than failing later at the first access.
    _roomLoginResponse = as<SlotRoomLoginResponse>(response);
    if (!_roomLoginResponse)
        throw Error("The response to the login of " + roomUniqueName() + " isn't that of a slot room");
    slotPm->setRoom(slotRoom());
    // The id of the tournament comes from the shared variables, not from the response.
    if (_contests->isDuringTournament())
        slotRoomTournamentPm->setActiveTournament(SharedSlotRoomVars::instance()->tournamentId);
}

void SlotRoomManagerBase::onRoomAssetsLoadingProgress(Ref<ITask> task)
{
    if (notifyAspect<"SlotRoomManagerBase.onRoomAssetsLoadingProgress">(this, task))
        return;
    // Progress runs from 0 to 1 and is sent as a whole percentage, so 0.5 becomes 50. The signal
    // may be null, and then nothing is reported.
    if (auto progress = roomLoadProgressUpdated())
        progress->dispatch(toInt32(100 * task->getProgress()));
}

// ---- Packages that the room needs at once ----

void SlotRoomManagerBase::addCommonAssets(Ref<RemoteAssets> assets)
{
    if (notifyAspect<"SlotRoomManagerBase.addCommonAssets">(this, assets))
        return;
    // A hook can answer with null for a machine that brings its own controls. No package is added
    // then.
    if (auto controlPanel = getControlPanelPakRemoteAsset())
        assets->push(controlPanel);
    addPak(assets,
        Platform::current->isMobile() ? "gpu/core/slot-skins/slot-common-mobile.starpak"
                                      : "gpu/core/slot-skins/slot-common-web.starpak");
}

Ref<PakRemoteAsset> SlotRoomManagerBase::getControlPanelPakRemoteAsset()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getControlPanelPakRemoteAsset", Ref<PakRemoteAsset>>(this))
        return *replaced;
    // On mobile, the brand and the orientation are put into the placeholders of the path.
    if (Platform::current->isMobile())
        return make<PakRemoteAsset>(BrandHelper::replaceVelocityStringsInUrl(
            "gpu/${brand_or_core}/slot-skins/slot-control-panel-${landscape_or_portrait}.starpak"));
    // Elsewhere the type of the panel is part of the file name: a type named "wide" would load
    // slot-web-control-panel-wide.starpak.
    return make<PakRemoteAsset>(
        "gpu/core/slot-skins/slot-web-control-panel-" + webSlotControlPanelType()->name() + ".starpak");
}

void SlotRoomManagerBase::addRoomFeatures(Ref<RemoteAssets> assets)
{
    if (notifyAspect<"SlotRoomManagerBase.addRoomFeatures">(this, assets))
        return;
    auto login = _roomLoginResponse;
    RoomManagerBase::addRoomFeatures(assets);
    // Contest packages are listed separately because they depend on why the player has entered,
    // not just on the room's features.
    addContestAssets(assets);
    if (login->raraJackpotData)
        addEvent(assets, login->raraJackpotData->roomPakUrl);
    if (login->slotLeaderboardData)
        addEvent(assets, login->slotLeaderboardData->roomPakUrl);
    for (auto& lingo : presentIn(login->lingoJackpots))
        if (lingo->jackpotData)
            addEvent(assets, lingo->jackpotData->roomPakUrl);
    signals()->addRoomFeatures()->dispatch(assets);
    // Jackpots marked for lazy loading are left out here. addFireJackpotLazyAssets() takes exactly
    // those, so a room package isn't listed in both places.
    for (auto& jackpot : presentIn(login->fireJackpots))
        if (!jackpot->roomPakLazyLoading)
            addEvent(assets, jackpot->roomPakUrl);
    for (auto& leaderboard : presentIn(login->betLeaderboards))
        addEvent(assets, leaderboard->roomPakUrl);
    // Must come before the loop, which reads the list that this call fills. addRoomLoginPopups()
    // later shows the popups from the same list.
    findRoomLoginPopups();
    for (auto& popup : presentIn(_roomLoginPopups))
        addPak(assets, popup->dynamicAsset()->url);
    notifyAspect<"SlotRoomManagerBase.addRoomFeatures.after">(this, assets);
}

void SlotRoomManagerBase::addContestAssets(Ref<RemoteAssets> assets)
{
    if (_contests->isDuringMatch())
        appendAssets(assets, LazyFeature::OrvixMatchesDuringMatch->featureUrls());
    if (_contests->isDuringTournament())
        appendAssets(assets, LazyFeature::TournamentGameView->featureUrls());
    if (_contests->isDuringAceTournament()) {
        // The login data must be present during an ace tournament, as it is read without a check.
        auto ace = _roomLoginResponse->aceTournamentLoginData;
        addPak(assets, ace->definition->roomPakUrl);
        // A player who only watches sees the popup at once.
        addPak(assets, ace->definition->joinPopupPakUrl,
            ace->tournamentData->watchMode ? AvailabilityLevel::GPU : AvailabilityLevel::RAM);
    }
}

void SlotRoomManagerBase::appendAssets(
    Ref<RemoteAssets> assets, Ref<List<Ref<FeatureUrl>>> featureUrls, Ref<AvailabilityLevel> level)
{
    if (notifyAspect<"SlotRoomManagerBase.appendAssets">(this, assets, featureUrls, level))
        return;
    // A missing level counts as GPU, which is what the calls in addContestAssets() rely on.
    for (auto featureUrl : featureUrls)
        addPak(assets, featureUrl->url, level ? level : AvailabilityLevel::GPU.ref());
}

void SlotRoomManagerBase::findRoomLoginPopups()
{
    if (notifyAspect<"SlotRoomManagerBase.findRoomLoginPopups">(this))
        return;
    // Starts with a new list, so a second call doesn't add the popups twice.
    _roomLoginPopups = make<List<Ref<DynamicAssetPopup>>>();
    for (auto task : ApplicationPopupHelper::getPopupDisplaySequence(ApplicationPopupEvent::LoginToRoom)->getTasks()) {
        auto popup = as<DynamicAssetPopup>(task);
        // Tasks of other kinds are skipped. A room id of 0 or less stands for any room: in room
        // 12, popups with the ids 0 and 12 are kept, and one with 7 is dropped.
        if (popup && (popup->dynamicAsset()->roomId <= 0 || popup->dynamicAsset()->roomId == roomId()))
            _roomLoginPopups->push(popup);
    }
}

void SlotRoomManagerBase::addDynamicContentAssets(Ref<RemoteAssets> assets)
{
    if (notifyAspect<"SlotRoomManagerBase.addDynamicContentAssets">(this, assets))
        return;
    // All content of this type is taken, without a comparison of room ids as for the login popups.
    for (auto content : DynamicAssetsPm::instance->getDynamicAssets(DynamicAssetType::SlotDynamicContent))
        addPak(assets, content->url);
}

// ---- Packages that can be loaded later ----

bool SlotRoomManagerBase::lazyLoadingAllowed()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.lazyLoadingAllowed", bool>(this))
        return *replaced;
    // A player who returns into running free spins could need the packages at once, so they aren't
    // put off. Without a state there are no free spins to return to. initEarlyFireJackpotViews()
    // asks again after loading, so a hook should give the same answer both times.
    auto state = _roomLoginResponse->roomState;
    return !state || !state->isFreeSpinsActiveAndHasMoreSpins();
}

Ref<RemoteAssets> SlotRoomManagerBase::getRoomPostLoadPakUrls()
{
    // There is no default list. Only a hook can supply packages here, and null means that there
    // are none.
    return notifyAspect<"SlotRoomManagerBase.getRoomPostLoadPakUrls", Ref<RemoteAssets>>(this).value_or(nullptr);
}

Ref<RemoteAssets> SlotRoomManagerBase::getLazyLoadingPakUrls()
{
    if (auto replaced = notifyAspect<"SlotRoomManagerBase.getLazyLoadingPakUrls", Ref<RemoteAssets>>(this))
        return *replaced;
    // The list from the hook is extended in place below, so a hook should return a new one for
    // each call, or entries pile up.
    auto assets = getRoomPostLoadPakUrls();
    if (!assets)
        assets = make<RemoteAssets>();
    for (auto& lingo : presentIn(_roomLoginResponse->lingoJackpots))
        addToDisk(assets, lingo->miniGamePakUrls);
    for (auto& jackpot : presentIn(_roomLoginResponse->fireJackpots))
        addFireJackpotLazyAssets(assets, jackpot);
    // Other objects in the room can add packages through the signal, and challenges through the
    // shared function. The last hook then sees the complete list.
    signals()->getLazyLoadingPakUrls()->dispatch(assets);
    SharedMap::invoke("Challenge.addRoomLoginChallengeAssets", arrayOf(assets, _roomLoginResponse));
    notifyAspect<"SlotRoomManagerBase.getLazyLoadingPakUrls.after">(this, assets);
    return assets;
}

void SlotRoomManagerBase::addFireJackpotLazyAssets(Ref<RemoteAssets> assets, Ref<FireJackpot> jackpot)
{
    if (jackpot->roomPakLazyLoading && jackpot->roomPakUrl) {
        // The callback is bound to the jackpot, so when the package has arrived, the right view
        // can be completed.
        assets->push(make<PakRemoteAsset>(
            jackpot->roomPakUrl, Function<void()>(this, &SlotRoomManagerBase::initOnFireJackpotPakLoaded, jackpot)));
        // last() is the package that was pushed just above. Nothing may be added between the two
        // statements, or the failure would be reported for the wrong package. Only the id is bound
        // here, as it is enough to find the view.
        assets->last()->assetFailed->addOnce(this, &SlotRoomManagerBase::onFireJackpotPakFailed, jackpot->id);
    }
    // Win popups are needed only after a win, so it is enough to have them on disk. This applies
    // to every jackpot, whether its room package is lazy or not.
    addPak(assets, jackpot->winPopupPakUrl, AvailabilityLevel::Disk);
    for (auto& reward : presentIn(jackpot->rewards)) {
        addPak(assets, reward->winPopupPakUrl, AvailabilityLevel::Disk);
        addToDisk(assets, reward->getLazyLoadingPaks());
    }
    // The lobby's model is separate from the room's, so it may not know this jackpot, or may have
    // no asset for it.
    auto lobbyData = ApplicationFireJackpotPm::instance->getJackpotById(jackpot->id);
    if (lobbyData && lobbyData->dynamicAsset)
        addToDisk(assets, lobbyData->dynamicAsset->pakNamesForPreload());
}
