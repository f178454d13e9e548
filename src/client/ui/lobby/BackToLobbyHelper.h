#pragma once

#include "common/tasks/ITask.h"

// Says what happens after the player has left a room, and whether it happens in the lobby.
class BackToLobbyMode : public Enum {
    CLASS()
public:
    static Constant<BackToLobbyMode> Normal, WithTask_StayInLobby, WithTask_LeaveLobby;

    bool isStayInLobby() const { return name() != "WithTask_LeaveLobby"; }
};

// Takes the player out of a room. Only one exit runs at a time; the game controller performs it. During an exit to the
// lobby, a room can still be requested and is then entered instead. Other requests are ignored.
class BackToLobbyHelper : public Object {
    CLASS()
public:
    // Returns whether the player is in a room, entering one or leaving one.
    static bool isExitNeeded();

    // Return to the lobby. The first function then shows the lobby's usual popups, the second runs the given task
    // instead. An edition without a lobby stays in its room.
    static void goBackWithDefaultTask();
    static void goBackWithTask_StayInLobby(Ref<ITask> taskOnShowLobby);
    // Leaves a room that can't be played. An edition without a lobby restarts, because its room comes with the login.
    static void leaveFailedRoom();
    // Leaves the current room and runs the task without building the lobby. If the task doesn't lead to a room, the
    // lobby is shown afterwards.
    static void leaveLobby(Ref<ITask> taskOnLeaveLobby);
    // Enters a room, from the lobby or from another room.
    static void enterRoom(double roomId);

    // The mode and the task of the last exit; null before the first one.
    PROPERTY static Ref<BackToLobbyMode> mode() { return _mode; }
    PROPERTY static Ref<ITask> task() { return _task; }
    static void reset();

protected:
    static void goBack(Ref<BackToLobbyMode> mode, Ref<ITask> task);

private:
    static inline Ref<BackToLobbyMode> _mode;
    static inline Ref<ITask> _task;
};
