#pragma once

#include "common/tasks/NoOpTask.h"

// Where the player is invited to connect.
class FacebookConnectPopupSource : public Enum {
    CLASS()
public:
    static Constant<FacebookConnectPopupSource> RoomPlayFlow, LobbyLoginFlow, LobbyButton, SettingsButton;
};

// Invites the player to connect to the social network, connects, and tells how that went.
// Not built yet: the flow; it is never due, and ends at once.
class ConnectToFacebookPopupsFlowTask : public NoOpTask {
    CLASS()
public:
    explicit ConnectToFacebookPopupsFlowTask(Ref<FacebookConnectPopupSource> /*source*/) {}

    // The default task when it is not due.
    static Ref<ITask> getTaskOnLobbyLoginFlow(Ref<ITask> defaultTask) { return defaultTask; }
    static Ref<ITask> getTaskOnRoomPlayFlow(Ref<ITask> defaultTask) { return defaultTask; }
};
