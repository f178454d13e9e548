#pragma once

#include "common/tasks/ITask.h"

// How a room is left: what follows, and whether it follows in the lobby.
class BackToLobbyMode : public Enum {
    CLASS()
public:
    static Constant<BackToLobbyMode> Normal, WithTask_StayInLobby, WithTask_LeaveLobby;

    bool isStayInLobby() const { return name() != "WithTask_LeaveLobby"; }
};

// The way out of a room.
class BackToLobbyHelper : public Object {
    CLASS()
public:
    static void goBackWithDefaultTask();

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
