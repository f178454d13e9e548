#pragma once

#include "ui/lobby/SelvinaLobbyManager.h"

// The lobby of the devices. After the login it greets the player with popups, in three phases: each is put together
// when the one before has ended, and a popup that fails holds up no other.
class SelvinaLobbyManagerMobile : public SelvinaLobbyManager {
    CLASS()
public:
    void handleFlowOnAppLogin() override;
    void destroy() override;

protected:
    Ref<LobbyMainStage> createLobbyMainStage() override;
    void addLobbyToStage() override;

private:
    void continueLoginFlowAfterFacebook();
    void appendRewards(Ref<TaskSequence> tasks);
    void continueLoginFlowAfterPromotions();
    Ref<ITask> createClubNotificationTask();
};
