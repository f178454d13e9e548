#pragma once

#include "runtime/Runtime.h"

// The pages of the lobby.
class LobbyType : public Enum {
    CLASS()
public:
    static Constant<LobbyType> Slots, Tournaments, VIP, Personal, Casino, Arcade, Mirtaz, Parallax;
};
