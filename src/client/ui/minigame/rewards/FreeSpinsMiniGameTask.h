#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FreeSpinsMiniGameData;
class RoomSymbolMediaLoaderTask;

// Announces free spins in a room, and takes the player to that room.
class FreeSpinsMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override { jumpToRoom(); }
    void destroy() override;

private:
    void showRoomLogo(Ref<RaraClip> holder);
    void jumpToRoom();

    Ref<FreeSpinsMiniGameData> _data;
    Ref<RoomSymbolMediaLoaderTask> _logoTask;
};
