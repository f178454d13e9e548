#pragma once

#include "runtime/Runtime.h"

// The player's game at this kind of table.
// Not built yet: the game.
class BlackjackRoomPm : public Object {
    CLASS()
public:
    // Null outside its room.
    static inline Ref<BlackjackRoomPm> instance;

    int levelNumberBeforeGame = 0;
};
