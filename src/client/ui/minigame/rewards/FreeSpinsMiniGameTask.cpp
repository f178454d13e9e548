/*
 * Shows the number of free spins with the logo of their room, then takes the player to that room.
 * initImpl() fills the clip and starts loading the logo, startGameImpl() runs the steps, and
 * destroy() gives up the logo task that showRoomLogo() created.
 */
#include "ui/minigame/rewards/FreeSpinsMiniGameTask.h"

#include "GameSignals.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/tasks/TaskSequence.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomSymbolMediaLoaderTask.h"
#include "data/minigame/RewardMiniGameData.h"
#include "pm/LobbyPm.h"
#include "starpak/ui/RaraClip.h"
#include "ui/minigame/CustomizedView.h"
#include "ui/rooms/RaraPaksGC.h"
#include "ui/rooms/SharedRoomManager.h"

void FreeSpinsMiniGameTask::setMiniGameData(Ref<MiniGameData> data) { _data = as<FreeSpinsMiniGameData>(data); }
Ref<MiniGameData> FreeSpinsMiniGameTask::gameData() { return _data; }

void FreeSpinsMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("$com.orvanta.minigame.FreeSpinsPopup");
    // Without a clip there is nothing to fill, and no logo is loaded.
    if (!_mainView)
        return;
    CustomizedView::create()
        ->label("freeSpinsQuantityLabel", Text::of(_data->quantity()))
        ->processRaraClip("imageHolder", {this, &FreeSpinsMiniGameTask::showRoomLogo})
        ->apply(_mainView);
}

void FreeSpinsMiniGameTask::showRoomLogo(Ref<RaraClip> holder)
{
    auto room = LobbyPm::instance->getRoomById(_data->roomId());
    // If the lobby doesn't know the room, the popup appears without a logo.
    if (!room)
        return;
    auto type = RoomSymbolType::fromName(holder->getClientProperty("roomSymbolType", "Square").toText());
    _logoTask = room->getRoomSymbolMediaLoaderTask(holder, type);
    // Registers the package under this task before loading starts. destroy() has to remove it with
    // the same name and owner.
    RaraPaksGC::add(_logoTask->pakName(), this);
    _logoTask->execute();
}

void FreeSpinsMiniGameTask::startGameImpl()
{
    silenceGameSoundsIfAsked(GameSoundMixerSource::FreeSpinsMiniGame);
    auto steps = createSteps();
    steps->appendClipPlay(_mainView, "#Play");
    steps->appendTask(clickOn("playButton"));
    steps->appendClipPlay(_mainView, "#Outroduction");
    // The inbox popup is closed before the jump, so that it doesn't stay open over the room.
    steps->appendMethod(GameSignals::instance->closeInboxPopup->dispatcher());
    steps->appendMethod({this, &FreeSpinsMiniGameTask::jumpToRoom});
    steps->execute();
}

void FreeSpinsMiniGameTask::jumpToRoom()
{
    // Captures a copy of the room id instead of the task, so the call doesn't depend on the task,
    // which completes on the next line.
    turn([roomId = _data->roomId()] { SharedRoomManager::loginToRoom(roomId); });
    dispatchComplete();
}

void FreeSpinsMiniGameTask::destroy()
{
    // Taking the task out of the field makes a second destroy() harmless. The field is also null
    // if no logo was ever requested.
    if (auto logo = std::exchange(_logoTask, nullptr)) {
        RaraPaksGC::remove(logo->pakName(), this);
        logo->cancel();
        logo->destroy();
    }
}
