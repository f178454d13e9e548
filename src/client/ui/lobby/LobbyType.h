#pragma once

#include "runtime/Runtime.h"

// The pages of the lobby. The server and the art use these names.
class LobbyType : public Enum {
    CLASS()
public:
    static Constant<LobbyType> Slots, Tournaments, VIP, Personal, Casino, Arcade, Mirtaz, Parallax;

    // The number of the page, starting at 1.
    PROPERTY int id() const { return ordinal() + 1; }

    // The visible page, for analytics. Only scripts set this value; the program itself asks SelvinaLobbyManager.
    static inline Ref<LobbyType> current;
};
