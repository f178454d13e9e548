#pragma once

#include "runtime/Runtime.h"

// The main screens of the application. Only the game controller switches between them.
class ApplicationGameView : public Enum {
    CLASS()
public:
    static Constant<ApplicationGameView> BackToLobby, Lobby, RoomLoader, Room;

    // The screen that is shown now, or null during the start. GameSignals::gameViewChanged reports each change.
    PROPERTY static Ref<ApplicationGameView> currentView() { return _currentView; }
    PROPERTY static void setCurrentView(Ref<ApplicationGameView> view);
    static bool isLobbyShown() { return _currentView == Lobby; }

private:
    static inline Ref<ApplicationGameView> _currentView;
};
