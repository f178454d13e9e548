#pragma once

#include "ui/lobby/SelvinaLobbyManager.h"

// The lobby on devices. After the login, it greets the player with popups in three phases. Each phase is put together
// when the previous one has ended, and a popup that fails doesn't stop the others.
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
