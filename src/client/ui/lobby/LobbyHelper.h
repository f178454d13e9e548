#pragma once

#include "ui/lobby/LobbyType.h"

// What a room leaves for the next lobby. It outlasts a restart.
class SharedLobbyVars : public Object {
    CLASS()
public:
    PROPERTY static Ref<SharedLobbyVars> instance();

    // The next lobby opens on the page of the tournaments.
    bool showTournamentsLobby = false;

private:
    static inline Ref<SharedLobbyVars> _instance;
};

class LobbyHelper : public Object {
    CLASS()
public:
    // The page on which the lobby opens after a room.
    static Ref<LobbyType> getTargetLobbyType();
    static bool shouldShowLobbyTutorial();
};
