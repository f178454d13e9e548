#pragma once

#include "ui/lobby/LobbyType.h"

class LobbyHelper : public Object {
    CLASS()
public:
    // The page to go to next. There is only one yet.
    static Ref<LobbyType> getTargetLobbyType() { return LobbyType::Slots; }
};
