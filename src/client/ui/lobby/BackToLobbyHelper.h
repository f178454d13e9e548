#pragma once

#include "common/tasks/ITask.h"

// How a room is left: what follows, and whether it follows in the lobby.
class BackToLobbyMode : public Enum {
    CLASS()
public:
    static Constant<BackToLobbyMode> Normal, WithTask_StayInLobby, WithTask_LeaveLobby;

    bool isStayInLobby() const { return name() != "WithTask_LeaveLobby"; }
};

// The way out of a room. There is one exit at a time: what is asked for while one is under way is passed over.
class BackToLobbyHelper : public Object {
    CLASS()
public:
    // To the lobby, where its usual popups follow, or the task. An edition without a lobby stays in its room.
    static void goBackWithDefaultTask();
    static void goBackWithTask_StayInLobby(Ref<ITask> taskOnShowLobby);
    // Out of a room that can't be played. An edition without a lobby starts again: its room comes with its login.
    static void leaveFailedRoom();
    // Runs the task outside of any room, without building the lobby.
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
