#pragma once

#include "runtime/Runtime.h"

// The pages of the lobby. The server and the art know them by these names.
class LobbyType : public Enum {
    CLASS()
public:
    static Constant<LobbyType> Slots, Tournaments, VIP, Personal, Casino, Arcade, Mirtaz, Parallax;

    // From 1.
    PROPERTY int id() const { return ordinal() + 1; }

    // For the analytics. Only scripts set it: the page that is shown is known to the lobby manager.
    static inline Ref<LobbyType> current;
};
