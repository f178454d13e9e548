#pragma once

#include "runtime/Runtime.h"

// The packages that the lobby uses. They are unloaded together when the player enters a room.
class LobbyRaraPaks : public Object {
    CLASS()
public:
    // Returns the names of these packages, in the order in which they were added.
    PROPERTY static Ref<List<Text>> pakNames();

    static void add(Text pakName);
    static void remove(Text pakName);
    static void disposeMedia();

private:
    static inline Ref<List<Text>> _pakNames;
};
