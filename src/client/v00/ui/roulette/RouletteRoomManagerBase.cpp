#include "v00/ui/roulette/RouletteRoomManagerBase.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/lobby/DemoHook.h"
#include "data/roulette/RouletteResponses.h"
#include "platform/log/Log.h"
#include "starpak/ui/RaraClip.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "v00/ui/application/RoomLayoutManager.h"
#include "v00/ui/roulette/RouletteMainStage.h"
#include "v00/ui/roulette/pm/RouletteRoomPm.h"

static constinit Log logger(RouletteRoomManagerBase::record);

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
    _signals->playerKickedOut()->add(this, &RouletteRoomManagerBase::onPlayerKickedOut);
    roomDestroying()->addOnce(this, &RouletteRoomManagerBase::giveUpSeat);
    _signals->gameDataArrived()->add(this, &RouletteRoomManagerBase::countGame);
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
