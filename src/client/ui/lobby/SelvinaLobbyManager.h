#pragma once

#include "common/tasks/NoOpTask.h"
#include "ui/lobby/LobbyType.h"

// Builds the lobby, shows it and takes it away. There is none yet: it shows nothing, and its tasks are done at once.
class SelvinaLobbyManager : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<SelvinaLobbyManager> instance;

    // It outlasts the lobby while a room is shown.
    static inline Ref<LobbyType> lastVisibleLobby;
    Ref<LobbyType> currentVisibleLobby;
    bool showedLobbyTutorialMode = false;

    virtual void gotoToLobby(Ref<LobbyType> /*targetLobbyType*/, bool /*animate*/) {}
    // Below the game controller.
    virtual void initAndShow() {}
    // Once after the login: the first page, and all that greets the player.
    virtual void handleFlowOnAppLogin() {}
    // Goes to the page that LobbyHelper says.
    virtual void reshowLobby() {}
    virtual void stopBackgroundMusic(double /*fadeOutSeconds*/) {}

    // Brings the packages of the lobby and the room loader to the GPU.
    virtual Ref<ITask> createCoreLobbyAssetMediaLoadTask() { return make<NoOpTask>(); }
    virtual Ref<ITask> createRoomLoaderRaraPakAvailablityTask() { return make<NoOpTask>(); }
    // What greets the player who is back from a room.
    virtual Ref<ITask> getBackToLobbyNormalFlowTask() { return make<NoOpTask>(); }

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }
};

class SelvinaLobbyManagerMobile : public SelvinaLobbyManager {
    CLASS()
};
