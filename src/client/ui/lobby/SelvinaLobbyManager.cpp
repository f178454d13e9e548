/*
 * Carries the lobby through repeated rounds of building, showing, hiding and removing, and handles
 * its packages, music and idle animations. initAndShow() creates the container and the layout
 * manager and fills the main stage; destroyLobby() takes these down again. The main stage object
 * outlives the rounds: init() creates it and destroyByContext() gives it up. Page changes go
 * through gotoToLobby(), which keeps currentVisibleLobby up to date. The choice of music, the idle
 * animations and the popups after a room depend on that field.
 */
#include "ui/lobby/SelvinaLobbyManager.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "GameSignals.h"
#include "MatchSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/NoOpTask.h"
#include "common/tasks/TaskRace.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/app/ScriptPak.h"
#include "data/dynamiccontent/ApplicationPopupDynamicAsset.h"
#include "data/dynamiccontent/DynamicAssetKinds.h"
#include "data/dynamiccontent/DynamicAssetLoadTask.h"
#include "data/dynamiccontent/DynamicAssetType.h"
#include "data/parallaxlobby/ParallaxLobby.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/LobbyPm.h"
#include "services/externalads/ExternalAdsService.h"
#include "services/externalads/MobileExternalAdsService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/GameTimer.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/LobbyIdleAnimationManager.h"
#include "ui/application/LobbyRaraPaks.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/application/sounds/LobbySoundPlayer.h"
#include "ui/common/ClipView.h"
#include "ui/dynamiccontent/ApplicationPopupHelper.h"
#include "ui/dynamiccontent/LobbyDynamicAssetView.h"
#include "ui/fireJackpot/FireJackpotLobbyGeneralIndicatorView.h"
#include "ui/lobby/LobbyBackground.h"
#include "ui/lobby/LobbyHelper.h"
#include "ui/lobby/LobbyMainStage.h"
#include "ui/lobby/LobbyTransitionHelper2.h"
#include "ui/lobby/bonusarea/LobbyBonusArea.h"
#include "ui/lobby/layout/LobbyLayoutManager.h"
#include "ui/lobby/parallax/ParallaxLobbyView.h"
#include "ui/lobby/roomloader/RoomLoaderHoveringComponent.h"
#include "ui/lobby/tutorial/LobbyTutorialTask.h"
#include "ui/topbar/ITopBarView.h"
#include "ui/tournaments/TournamentEndedPopupsTask.h"

static constinit Log logger(SelvinaLobbyManager::record);

constexpr int kPackagesAtOnce = 4;

void SelvinaLobbyManager::init()
{
    // Both references are set before the main stage is created, so code that runs during its
    // creation can already reach the manager.
    instance = this;
    SelvinaLobbyManagerService::setInstance(Ref(this));
    lobbyMainStage = createLobbyMainStage();
}

void SelvinaLobbyManager::destroyByContext()
{
    GameSoundMixer::instance()->removeListener(Ref(this));
    // std::exchange clears the member before the object is destroyed. Code that runs during the
    // destruction therefore already finds null, and a repeated call skips this step.
    if (auto layout = std::exchange(_layoutManager, nullptr))
        layout->destroy();
    if (auto stage = std::exchange(lobbyMainStage, nullptr))
        stage->destroyByContext();
    _lobbyContainer = nullptr;
    currentVisibleLobby = lastVisibleLobby = nullptr;
    instance = nullptr;
}

Ref<Container> SelvinaLobbyManager::lobbyContainer() const { return _lobbyContainer; }

// ---- Packages ----

static Ref<ParallaxLobbyFloor> firstFloorShown(const Ref<ParallaxLobby>& lobby)
{
    // Prefers the floor that was viewed last and falls back to the first slots floor if no floor
    // view is recorded. The result can be null, so the caller has to check it.
    if (!lobby)
        return nullptr;
    auto last = ParallaxLobbyView::lastFloorView;
    return last ? last->floor() : lobby->getFirstFloor(LobbyType::Slots);
}

// Packages that the lobby can do without.
static std::vector<Text> packagesOfSigns()
{
    Text challenge;
    // An error in the script is caught by the turn and doesn't stop the collection of the other
    // packages. The text then stays unset, and getCoreLobbyAssets() leaves it out.
    turn([&] { challenge = SharedMap::invoke("ChallengeLobbyView.getPakUrl").to<Text>(); });
    return {challenge, FireJackpotLobbyGeneralIndicatorView::getLobbyGeneralIndicatorPakUrl()};
}

// Starts with the lobby's own feature packages and adds those that depend on the current content,
// scripts, tutorial and floor. The answer reflects the moment of the call. Nothing here filters
// out an address that two sources supply.
Ref<List<Text>> SelvinaLobbyManager::getCoreLobbyAssets()
{
    using Type = DynamicAssetType;
    auto urls = (Brand::Mirtaz->isActive() ? LazyFeature::Lobby_Mirtaz : LazyFeature::Lobby)->urlsAsStrings();
    // Sources may supply an unset address, for example when a sign has no package. This check
    // keeps such entries from becoming load tasks.
    auto add = [&](Text url) {
        if (url)
            urls->push(url);
    };
    auto addAll = [&](Ref<List<Text>> others) { std::ranges::for_each(others->items(), add); };
    auto assets = DynamicAssetsPm::instance;

    std::ranges::for_each(packagesOfSigns(), add);
    add(LobbyBackground::getDynamicBackgroundPakUrl());
    addAll(LobbyBonusArea::getPakUrlsOnLobbyLoad());
    // These two types can have several assets at a time, and all of them are needed. For the
    // button types further down, a single asset is taken.
    for (auto* type : {&Type::LobbyControlPanelButton, &Type::LobbyDynamicContent})
        for (auto asset : assets->getDynamicAssets(*type))
            add(asset->url);
    auto scripts = ApplicationPm::instance->applicationLoginResponse()->scriptPaks;
    for (auto script : ScriptPak::filterByLevel(scripts, ScriptPakLevel::Lobby))
        addAll(script->getUrls());
    addAll(LobbyDynamicAssetView::getPakUrls());
    for (auto* type : {&Type::LobbyVipButton, &Type::LobbyCasinoButton, &Type::LobbySaleButton})
        if (auto asset = assets->getDynamicAsset(*type))
            add(asset->url);
    // The same condition makes getBackToLobbyNormalFlowTask() return the tutorial, so its packages
    // are loaded just for players who will need them.
    if (LobbyHelper::shouldShowLobbyTutorial())
        addAll(LazyFeature::LobbyTutorial->urlsAsStrings());
    if (auto floor = firstFloorShown(lobbyPm->parallaxLobby()))
        addAll(floor->pakUrls());
    return urls;
}

Ref<ITask> SelvinaLobbyManager::createCoreLobbyAssetMediaLoadTask()
{
    auto race = make<TaskRace>("loadLobbyPaksTask", kPackagesAtOnce);
    // The signs are also part of the core list. Collecting them again makes it possible to
    // recognise them in the loop by their address.
    auto signs = packagesOfSigns();
    for (Text url : getCoreLobbyAssets()) {
        // Registers the package for disposeMedia(), with which destroy() unloads it.
        LobbyRaraPaks::add(url);
        // A sign gets a plain DynamicAssetLoadTask, while createFor() chooses the task for other
        // packages. An address that belongs to a sign and to another source too is treated as a
        // sign.
        race->appendTask(std::ranges::count(signs, url) > 0
                ? make<DynamicAssetLoadTask>(url, AvailabilityLevel::GPU)
                : DynamicAssetLoadTask::createFor(url, AvailabilityLevel::GPU));
    }
    // Not added to LobbyRaraPaks, because the room loader is still needed when the lobby is unloaded.
    race->appendTask(createRoomLoaderRaraPakAvailablityTask());
    // The number includes the room loader, because its task has been appended by now: 12 addresses
    // give "Lobby Load (13)".
    GameSignals::instance->loadPhase->dispatch(Text("Lobby Load (") + race->numTasks() + ")");
    return race;
}

Ref<ITask> SelvinaLobbyManager::createRoomLoaderRaraPakAvailablityTask()
{
    return make<RaraPakAvailabilityTask>(LazyFeature::RoomLoader->featureUrl()->url, AvailabilityLevel::GPU);
}

// ---- Showing and hiding the lobby ----

void SelvinaLobbyManager::initAndShow()
{
    // A hook that returns true replaces the whole method, so nothing below happens, not even the
    // signals.
    if (notifyAspect<"SelvinaLobbyManager.initAndShow">(this))
        return;
    // The old lobby still exists if the player turned back before the room loader had removed it. The new lobby uses
    // its packages.
    if (_lobbyContainer)
        destroyLobby();
    ++lobbyPm->lobbyDisplayCount;
    logger.info("Init Lobby Begin");
    _lobbyContainer = GuiUtils::empty();
    _lobbyContainer->setName("@LobbyContainer");
    // destroyLobby() removes the timer and the mixer listener again. An addition here that is tied
    // to one round needs its counterpart there.
    GameTimer::instance()->lobby()->add(this, &SelvinaLobbyManager::onLobbyTick);
    GameSoundMixer::instance()->addListener(Ref(this));
    MatchSignals::instance->popupShown->add(this, &SelvinaLobbyManager::onMatchPopupShown);
    MatchSignals::instance->popupHidden->add(this, &SelvinaLobbyManager::onMatchPopupHidden);

    // Must come first, because the parts of the main stage register with it.
    _layoutManager = make<LobbyLayoutManager>(lobbyMainStage, topBarView);
    initMainStage();
    addLobbyToStage();
    _layoutManager->doLayoutFirst();

    // Dispatched at the very end, so that listeners find a filled main stage that has been laid
    // out. The first two signals are repeated with every new lobby, while gameBecameVisible goes
    // through dispatchOnce().
    auto signals = GameSignals::instance;
    signals->lobbyFullyInitialized->dispatchInTurns();
    signals->lobbyBecameVisible->dispatchInTurns();
    OnceSignalHelper::dispatchOnce(signals->gameBecameVisible);
}

void SelvinaLobbyManager::initMainStage()
{
    // If this hook takes over, the "after" hook isn't notified either.
    if (notifyAspect<"SelvinaLobbyManager.initMainStage.before">(this))
        return;
    auto clip = GuiUtils::createClip("com.orvanta.lobby.MainStage");
    clip->setName("lobbyMainStage");
    lobbyMainStage->processClip(clip);
    notifyAspect<"SelvinaLobbyManager.initMainStage.after">(this);
}

void SelvinaLobbyManager::handleFlowOnAppLogin()
{
    topBarView->changeToLobbyState(LobbyType::Slots);
    gotoToLobby(LobbyType::Slots, false);
    playLobbyAmbientSound();
}

void SelvinaLobbyManager::reshowLobby()
{
    // Forgets the page from before the room. If the player returned to the same page,
    // gotoToLobby() would otherwise see no change and return, and the new main stage would not get
    // its page.
    currentVisibleLobby = nullptr;
    auto target = LobbyHelper::getTargetLobbyType();
    topBarView->changeToLobbyState(target);
    playLobbyAmbientSound();
    RoomLoaderHoveringComponent::clearHoveringRoomSymbol();
    gotoToLobby(target, false);
    // Reset last, so that the calls above still find the old value.
    SharedLobbyVars::instance()->showTournamentsLobby = false;
}

Ref<ITask> SelvinaLobbyManager::getBackToLobbyNormalFlowTask()
{
    // The tutorial takes the place of all popups and of the interstitial. Under Mirtaz the task
    // does nothing, but callers still get a task that they can run.
    if (LobbyHelper::shouldShowLobbyTutorial())
        return Brand::Mirtaz->isActive() ? Ref<ITask>(make<NoOpTask>()) : make<LobbyTutorialTask>();

    // The order of the events is their priority, because the helper uses the first one that is
    // available. On the VIP page that is ShowVipLobby, then BackToLobby; on other pages there is
    // just BackToLobby. The page must therefore be set before this method is called.
    auto events = make<List<Ref<ApplicationPopupEvent>>>();
    if (currentVisibleLobby == LobbyType::VIP)
        events->push(ApplicationPopupEvent::ShowVipLobby);
    events->push(ApplicationPopupEvent::BackToLobby);

    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<TournamentEndedPopupsTask>());
    tasks->appendTask(ApplicationPopupHelper::getPopupDisplaySequenceForFirstAvailableEvent(events));
    tasks->appendTask(ExternalAdsService::instance->getShowInterstitialTask(InterstitialEvent::BackToLobby));
    tasks->setSkipsFailures(true);
    return tasks;
}

void SelvinaLobbyManager::gotoToLobby(Ref<LobbyType> targetLobbyType, bool animate)
{
    if (targetLobbyType == currentVisibleLobby)
        return;
    // If there is no lobby, the page is only remembered.
    if (lobbyMainStage->mainContainer())
        make<LobbyTransitionHelper2>(lobbyMainStage)->gotoLobby(currentVisibleLobby, targetLobbyType, animate);
    // Set after the transition has started, because the transition needs the old page as its
    // starting point.
    currentVisibleLobby = lastVisibleLobby = targetLobbyType;
}

// Only takes the lobby out of sight. The container, the packages and the timer listener remain
// until destroy() is called.
void SelvinaLobbyManager::hide()
{
    if (!_lobbyContainer)
        return;
    _lobbyContainer->setVisible(false);
    // The last steps of the change would make the top bar look like in the lobby again.
    lobbyMainStage->cancelTransition();
    // destroyLobby() dispatches this signal too. Listeners therefore get it twice if a lobby is
    // first hidden and then destroyed, and must cope with that.
    GameSignals::instance->lobbyBecameHidden->dispatchInTurns();
}

void SelvinaLobbyManager::destroy()
{
    logger.debug("Destorying Lobby");
    // The container leaves the stage before its media is disposed of, so that nothing on display
    // still refers to unloaded packages.
    GuiUtils::removeFromParent(_lobbyContainer);
    LobbyRaraPaks::disposeMedia();
    destroyLobby();
}

void SelvinaLobbyManager::destroyLobby()
{
    if (auto layout = std::exchange(_layoutManager, nullptr))
        layout->destroy();
    GameSignals::instance->lobbyBecameHidden->dispatchInTurns();
    LobbyIdleAnimationManager::instance->stopIdleAnimations();
    GameTimer::instance()->lobby()->remove(this, &SelvinaLobbyManager::onLobbyTick);
    GameSoundMixer::instance()->removeListener(Ref(this));
    _soundLoad = DestroyUtils::destroy(_soundLoad);
    // lobbyContainer() already returns null while the content is being removed, so code that runs
    // meanwhile sees that there is no lobby.
    if (auto container = std::exchange(_lobbyContainer, nullptr))
        GuiUtils::removeAllAndFromParent(container);
    // Clears the content but keeps the object, which initMainStage() fills again in the next
    // round.
    lobbyMainStage->destroy();
}

void SelvinaLobbyManager::onLobbyTick()
{
    if (--_ticksUntilIdleAnimation > 0)
        return;
    // With a random number from 0 up to, but not including, 1 the pause is 4 or 5 ticks: 0.3 gives
    // 4 and 0.7 gives 5. The very first animation comes on the second tick, because the counter
    // starts at 2.
    _ticksUntilIdleAnimation = 4 + toInt32(Clock::the().random() * 2);
    auto animations = LobbyIdleAnimationManager::instance;
    if (auto page = lobbyMainStage->getLobbyPanel(currentVisibleLobby))
        animations->playRandomPageIdleAnimation(page->getCurrentVisibleIdleAnimations());
    animations->playRandomAnimation();
}

// ---- Music ----

Ref<SoundDefinition> SelvinaLobbyManager::getAmbientSound()
{
    // Every page other than VIP uses the normal background, and so does the state without a page.
    bool isVip = currentVisibleLobby == LobbyType::VIP;
    return LobbySoundPlayer::instance()->getSound(
        isVip ? LobbySoundRole::AmbientBackgroundVIP : LobbySoundRole::AmbientBackground);
}

void SelvinaLobbyManager::playLobbyAmbientSound()
{
    // The list contains at most one package.
    for (Text url : LazyFeature::LobbyLazySounds->urlsAsStrings())
        _soundLoad = ClipView::load(url, {this, &SelvinaLobbyManager::onLobbySoundsLoaded});
}

void SelvinaLobbyManager::onLobbySoundsLoaded()
{
    // The dictionary is updated even if nothing is played now, so that a later sound change
    // request finds the new sounds.
    LobbySoundPlayer::instance()->updateFromSoundDictionary("com.orvanta.lobby.SoundDictionary2");
    // The player may have entered a room or switched the sound off while the package was loading.
    if (!ApplicationGameView::isLobbyShown() || GameSoundMixer::instance()->currentState() != GameSoundsState::Play)
        return;
    getAmbientSound()->ensurePlayingInfinitely(5);
}

void SelvinaLobbyManager::stopBackgroundMusic(double fadeOutSeconds)
{
    // Stops the sound that belongs to the current page. After a change between VIP and another
    // page, this would address the other sound, so call it before the change.
    if (!notifyAspect<"SelvinaLobbyManager.stopBackgroundMusic">(this, fadeOutSeconds))
        getAmbientSound()->stop(fadeOutSeconds);
}

void SelvinaLobbyManager::onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request)
{
    auto sound = getAmbientSound();
    // Outside the lobby the sound stops whatever mode is requested. In the lobby, a mode other
    // than Play stops it with a value of 0.5.
    if (!ApplicationGameView::isLobbyShown())
        sound->stop();
    else if (request->mode == GameSoundsState::Play)
        sound->playInfinitely(0, 1);
    else
        sound->stop(0.5);
}

// The factor is changed instead of stopping the sound. It stays at 0 until onMatchPopupHidden()
// sets it back to 1, so the two signals have to come in pairs.
void SelvinaLobbyManager::onMatchPopupShown() { LobbySoundPlayer::instance()->setFactor(0); }
void SelvinaLobbyManager::onMatchPopupHidden() { LobbySoundPlayer::instance()->setFactor(1); }
