/*
 * Shows a room's symbol in a container, at once if its package is already in the GPU, otherwise
 * after a load. During the load `_parent` changes from the caller's container to a placeholder
 * inside it, and success or failure then works on that placeholder. Both outcomes take `_parent`
 * away, destroy the load task through `cancel` and only then send their signal.
 */
#include "data/lobby/RoomSymbolMediaLoaderTask.h"

#include "common/gui/GuiUtils.h"
#include "data/lobby/Room.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/display/Container.h"
#include "platform/display/DisplayObject.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/ui/RaraClip.h"

RoomSymbolMediaLoaderTask::RoomSymbolMediaLoaderTask(
    Ref<Room> room, Ref<RoomSymbolType> roomSymbolType, Ref<Container> parent)
    : _room(std::move(room)), _roomSymbolType(std::move(roomSymbolType)), _parent(std::move(parent))
{
}

Text RoomSymbolMediaLoaderTask::pakName() const { return _room->getRoomSymbolPakName(_roomSymbolType); }

void RoomSymbolMediaLoaderTask::executeImpl(Ref<ExecutionContext>)
{
    if (auto pak = RaraPakLibrary::getLibrary(pakName()); pak && pak->isInGpu())
        return showSymbol();

    auto placeholder = make<Container>();
    if (RaraPakLibrary::getLibraryMediaState("gpu/core/lobby/lobby-symbols.starpak") == RaraPakMediaState::InRAM)
        if (auto waiting = GuiUtils::createClipIfExists("com.orvanta.lobby.LobbyListLoadingEntry"))
            placeholder->addChild(waiting);
    if (_parent)
        GuiUtils::removeAllAndSet(_parent, placeholder);
    // From here on the task changes only its own placeholder, so a late result can't overwrite
    // what the caller has since put into its container.
    _parent = placeholder;

    _loadTask = make<RaraPakAvailabilityTask>(pakName(), AvailabilityLevel::GPU)->retryAutomatically();
    // The handlers are connected before `execute`, so that a load that ends immediately isn't
    // missed.
    _loadTask->getCompleteSignal()->addOnce(this, &RoomSymbolMediaLoaderTask::showSymbol);
    _loadTask->getErrorSignal()->addOnce(this, &RoomSymbolMediaLoaderTask::onLoadError);
    _loadTask->execute();
}

void RoomSymbolMediaLoaderTask::showSymbol()
{
    if (auto parent = std::exchange(_parent, nullptr))
        if (auto symbol = _room->createRoomSymbolBySymbolType(_roomSymbolType))
            GuiUtils::removeAllAndSet(parent, symbol);
    cancel();
    dispatchComplete();
}

void RoomSymbolMediaLoaderTask::onLoadError(Text failure)
{
    GuiUtils::removeAll(std::exchange(_parent, nullptr));
    cancel();
    dispatchError(failure);
}

void RoomSymbolMediaLoaderTask::cancel()
{
    if (auto task = std::exchange(_loadTask, nullptr))
        task->destroy();
}
