/*
 * Drives one room loader at a time, from the request for a room to the closing animation.
 * initAndAdd starts the stage, whose complete signal leads to loadRoom. When the loadingRoom
 * signal fires, the handler follows that room's progress and passes it to the stage. playOutro
 * leaves the stage in place, so dispose is still needed afterwards.
 */
#include "ui/lobby/roomloader/RoomsLoaderHandler.h"

#include "GameSignals.h"
#include "data/lobby/Room.h"
#include "platform/log/Log.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/roomloader/RoomsLoaderMainStage.h"
#include "ui/rooms/SharedRoomManager.h"

static constinit Log logger(RoomsLoaderHandler::record);

void RoomsLoaderHandler::initAndAdd(Ref<Container> parent, Ref<Room> room, Function<void(double)> loadRoom)
{
    dispose();
    _room = room;
    _loadRoom = loadRoom;
    GameSignals::instance->loadingRoom->addOnce(this, &RoomsLoaderHandler::onLoadingRoom);
    _mainStage = make<RoomsLoaderMainStage>(parent, room);
    _mainStage->getCompleteSignal()->addOnce(this, &RoomsLoaderHandler::onIntroCompleted);
    try {
        _mainStage->start();
    } catch (const std::exception& error) {
        logger.error(
            "Entering the room without a loader, because it can't be shown: {0}", Error::from(error).stackText());
        // The callback is already gone if the opening ended, or dispose ran, before the error
        // arrived. The room must not be entered a second time then.
        if (!_loadRoom)
            return;
        std::exchange(_mainStage, nullptr)->dispose();
        // The failed opening may not have reached its own step that destroys the lobby.
        turn([] { SelvinaLobbyManager::instance->destroy(); });
        onIntroCompleted();
    }
}

void RoomsLoaderHandler::onIntroCompleted()
{
    // Empties the field before the call, so each request enters its room at most once and the
    // callback may start or dispose a loader.
    if (auto loadRoom = std::exchange(_loadRoom, nullptr))
        loadRoom(_room->id);
}

void RoomsLoaderHandler::onLoadingRoom()
{
    _progress = SharedRoomManager::instance->roomLoadProgressUpdated();
    _progress->add(this, &RoomsLoaderHandler::onLoadProgressUpdated);
}

void RoomsLoaderHandler::onLoadProgressUpdated(int percent)
{
    if (_mainStage)
        _mainStage->advanceProgress(percent);
}

void RoomsLoaderHandler::playOutro(Function<void()> completed)
{
    if (_mainStage)
        _mainStage->playOutro(completed);
    else
        completed();
}

void RoomsLoaderHandler::dispose()
{
    GameSignals::instance->loadingRoom->remove(this, &RoomsLoaderHandler::onLoadingRoom);
    if (auto progress = std::exchange(_progress, nullptr))
        progress->remove(this, &RoomsLoaderHandler::onLoadProgressUpdated);
    _loadRoom = nullptr;
    if (auto mainStage = std::exchange(_mainStage, nullptr))
        mainStage->dispose();
}
