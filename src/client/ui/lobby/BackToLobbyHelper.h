#pragma once

#include "common/tasks/ITask.h"

// How a room is left: what follows, and whether it follows in the lobby.
class BackToLobbyMode : public Enum {
    CLASS()
public:
    static Constant<BackToLobbyMode> Normal, WithTask_StayInLobby, WithTask_LeaveLobby;

    bool isStayInLobby() const { return name() != "WithTask_LeaveLobby"; }
};

// The way out of a room. There is one exit at a time, which the game controller performs. During an exit to the lobby a
// room can still be requested, which is then entered instead; other requests are ignored.
class BackToLobbyHelper : public Object {
    CLASS()
public:
    // Whether the player is in a room, on the way into one or on the way out.
    static bool isExitNeeded();

    // To the lobby, where its usual popups follow, or the task. An edition without a lobby stays in its room.
    static void goBackWithDefaultTask();
    static void goBackWithTask_StayInLobby(Ref<ITask> taskOnShowLobby);
    // Out of a room that can't be played. An edition without a lobby starts again: its room comes with its login.
    static void leaveFailedRoom();
    // Runs the task outside of any room, without building the lobby. If the task leads to no room, the lobby follows.
    static void leaveLobby(Ref<ITask> taskOnLeaveLobby);
    // From the lobby, or from another room.
    static void enterRoom(double roomId);

    // Of the last exit; null before the first one.
    PROPERTY static Ref<BackToLobbyMode> mode() { return _mode; }
    PROPERTY static Ref<ITask> task() { return _task; }
    static void reset();

protected:
    static void goBack(Ref<BackToLobbyMode> mode, Ref<ITask> task);

private:
    static inline Ref<BackToLobbyMode> _mode;
    static inline Ref<ITask> _task;
};
