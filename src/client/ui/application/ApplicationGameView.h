#pragma once

#include "runtime/Runtime.h"

// What fills the screen. Only the game controller changes it.
class ApplicationGameView : public Enum {
    CLASS()
public:
    static Constant<ApplicationGameView> BackToLobby, Lobby, RoomLoader, Room;

    // Null at the start. Another one than before is announced by GameSignals.
    PROPERTY static Ref<ApplicationGameView> currentView() { return _currentView; }
    PROPERTY static void setCurrentView(Ref<ApplicationGameView> view);

private:
    static inline Ref<ApplicationGameView> _currentView;
};
