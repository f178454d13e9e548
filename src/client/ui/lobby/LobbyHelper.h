#pragma once

#include "ui/lobby/LobbyType.h"

// Values that a room leaves for the next lobby. A restart keeps them.
class SharedLobbyVars : public Object {
    CLASS()
public:
    PROPERTY static Ref<SharedLobbyVars> instance();

    // Whether the next lobby opens on the page of the tournaments.
    bool showTournamentsLobby = false;

private:
    static inline Ref<SharedLobbyVars> _instance;
};

// Decides what the lobby shows first.
class LobbyHelper : public Object {
    CLASS()
public:
    // Returns the page on which the lobby opens after a room.
    static Ref<LobbyType> getTargetLobbyType();
    static bool shouldShowLobbyTutorial();
};
