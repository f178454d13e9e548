#include "v00/ui/roulette/RouletteRoomManagerBase.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "data/lobby/DemoHook.h"
#include "data/roulette/RouletteRequests.h"
#include "data/roulette/RouletteResponses.h"
#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "starpak/ui/RaraClip.h"
#include "ui/common/InputDialog.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/common/RoomDynamicAssetView.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/RouletteSpinAnimationLinkages.h"
#include "v00/ui/roulette/controls/RouletteBoard.h"
#include "v00/ui/roulette/controls/RoulettePanels.h"
#include "v00/ui/roulette/controls/RoulettePlayersView.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"
#include "v00/ui/roulette/rooms/atlantic/RouletteResultHandler.h"
#include "v00/ui/roulette/sound/RouletteSounds.h"
#include "v00/ui/table/ChipClipFactory.h"

static constinit Log logger(RouletteRoomManagerBase::record);

static constexpr int kChipPoolSize = 200;
static constexpr int kMostSpinAnimations = 100;

RouletteRoomManagerBase::RouletteRoomManagerBase() { RouletteRoomManager::instance = this; }

Ref<RoomSignalsBase> RouletteRoomManagerBase::signalsBase() { return _signals; }
Ref<RaraClip> RouletteRoomManagerBase::getMainStageClip() { return _mainStage->mainMC(); }
Ref<List<Ref<DemoHook>>> RouletteRoomManagerBase::getDemoHooks() { return make<List<Ref<DemoHook>>>(); }

Text RouletteRoomManagerBase::getRoomLogoutStatsString()
{
    return "Played games: " + NumberFormatUtils::formatNumber(_playedGames);
}

void RouletteRoomManagerBase::beforeLoadRoom(Ref<RoomLoginResponse> response)
{
    RoomManagerBase::beforeLoadRoom(response);
    _roomLoginResponse = as<RouletteRoomLoginResponse>(response);
}

void RouletteRoomManagerBase::initializeRoomManagerPostLoad()
{
    _signals->playerKickedOut()->add({this, &RouletteRoomManagerBase::onPlayerKickedOut});
    roomDestroying()->addOnce({this, &RouletteRoomManagerBase::giveUpSeat});
    _signals->gameDataArrived()->add({this, &RouletteRoomManagerBase::countGame});
    if (notifyAspect<"RouletteRoomManagerBase.initializeRoom.before">())
        return;
    initializeRoom();
    if (notifyAspect<"RouletteRoomManagerBase.initializeRoom.after">())
        return;
    _layoutManager->init(getMainStageClip(), _signals);
    addToRoomContainer();
}

void RouletteRoomManagerBase::countGame(Ref<RouletteProcessedObject> answer)
{
    auto game = answer->gameData();
    if (game->gameStatus == RouletteGameStatus::Completed && game->getAppUser())
        _playedGames++;
}

void RouletteRoomManagerBase::onPlayerKickedOut()
{
    logger.info("Player kicked out of table, showing popup");
    auto popup = make<RoulettePlayerKickedOutPopup>();
    popup->kickOut_BackToLobby->addOnce(&BackToLobbyHelper::goBackWithDefaultTask);
    popup->show();
}

void RouletteRoomManagerBase::giveUpSeat()
{
    if (std::exchange(_roomLoginResponse, nullptr))
        roomPm->leaveCurrentGame();
}

void RouletteRoomManagerBase::onRoomDestroyed()
{
    if (RouletteRoomManager::instance == this)
        RouletteRoomManager::instance = nullptr;
    // A room that was still loading has told nobody that it goes.
    giveUpSeat();
}

// ---- RouletteMainStage ----

void RouletteMainStage::processClip(Ref<RaraClip> clip)
{
    auto build = [&]<class Part>(Ref<Part>& part) {
        part = make<Part>();
        part->processClip(clip);
    };
    _mainMC = clip;
    ChipClipFactory::instance = make<ChipClipFactory>("com.orvanta.roulette.Chip", kChipPoolSize);
    setChipColours();
    RouletteRoomPm::instance->signals->betLevelChanged()->add({this, &RouletteMainStage::showNewTable});

    build(_board);
    build(_controlPanel);
    build(_totalBetPanel);
    build(_playersView);
    build(_playerBetArea);
    build(_informationBar);
    build(_repeatBetPromptPanel);
    build(_historyPanel);
    build(_devDataArea);
    build(_changeBetLevelButton);
    _board->chipPlacingLayer()->setPlayersView(_playersView);
    challengeViewManager = SharedMap::invoke("ChallengeViewManager.processClip", arrayOf(clip));
    _dynamicAssetViews = RoomDynamicAssetView::initViews(RouletteRoomManager::instance->roomId());
}

void RouletteMainStage::setChipColours()
{
    ChipClipFactory::instance->setDenominations(RouletteRoomPm::instance->betAmounts());
}

void RouletteMainStage::showNewTable()
{
    setChipColours();
    _playersView->initView(RouletteRoomPm::instance->currentGameData());
    _board->initView(RouletteRoomPm::instance->currentGameData());
}

void RouletteMainStage::destroy()
{
    auto release = [](auto&... parts) { ((parts = DestroyUtils::destroy(parts)), ...); };
    release(_board, _controlPanel, _totalBetPanel, _playersView, _playerBetArea, _informationBar, _repeatBetPromptPanel,
        _historyPanel, _devDataArea, _changeBetLevelButton, challengeViewManager);
    _dynamicAssetViews = DestroyUtils::destroyAll(_dynamicAssetViews);
    if (std::exchange(_mainMC, nullptr))
        release(ChipClipFactory::instance);
}

// ---- RouletteSpinAnimationLinkages ----

void RouletteSpinAnimationLinkages::init()
{
    instance = this;
    _signals->roomFullyInitialized()->addOnce({this, &RouletteSpinAnimationLinkages::findAnimations});
}

void RouletteSpinAnimationLinkages::findAnimations()
{
    for (int index = 0; index < kMostSpinAnimations; ++index)
        if (RaraPakLibrary::hasLinkage(Text(ANIMATION_LINKAGE) + index))
            _indices.push_back(index);
}

int RouletteSpinAnimationLinkages::getNextLinkageIndex()
{
    if (std::ranges::count(_indices, _fixedIndex) > 0)
        return _fixedIndex;
    return _indices.empty() ? int(_next++) : _indices[_next++ % _indices.size()];
}

void RouletteSpinAnimationLinkages::promptFixateHook()
{
    int last = _indices.empty() ? -1 : _indices.back();
    InputDialog::showDialog(Text("Specify fixed animation index (0-") + last + ", or blank to disable)",
        Text::of(_fixedIndex), {this, &RouletteSpinAnimationLinkages::fixate});
}

void RouletteSpinAnimationLinkages::fixate(Text index) { _fixedIndex = NumberUtils::parseInt(index.trim(), -1); }

// ---- RouletteSounds ----

void RouletteSounds::init()
{
    instance = this;
    _signals->roomFullyInitialized()->addOnce({this, &RouletteSounds::onRoomFullyInitialized});
}

void RouletteSounds::destroy()
{
    TableSounds::destroy();
    instance = nullptr;
}

void RouletteSounds::onRoomFullyInitialized()
{
    _signals->gameStatusChanged()->add({this, &RouletteSounds::onGameStatusChanged});
    _signals->noMoreBetsPlease()->add({this, &RouletteSounds::onNoMoreBets});
}

void RouletteSounds::onGameStatusChanged(Ref<RouletteGameStatus> status)
{
    if (status == RouletteGameStatus::Playing)
        playRoleCyclic("PlaceYourBetsPlease");
}

void RouletteSounds::onNoMoreBets(Ref<RouletteCompleteBetReason> reason)
{
    if (reason == RouletteCompleteBetReason::GameTimeout)
        playRoleCyclic("NoMoreBetsPlease");
}
