#pragma once

#include "runtime/Runtime.h"

// The packages of the lobby. They go together, when the player enters a room.
class LobbyRaraPaks : public Object {
    CLASS()
public:
    // In the order in which they came.
    PROPERTY static Ref<List<Text>> pakNames();

    static void add(Text pakName);
    static void remove(Text pakName);
    static void disposeMedia();

private:
    static inline Ref<List<Text>> _pakNames;
};
