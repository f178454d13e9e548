#pragma once

#include "runtime/Runtime.h"

// The player's game at this kind of table.
// Not built yet: the game.
class RouletteRoomPm : public Object {
    CLASS()
public:
    // Null outside its room.
    static inline Ref<RouletteRoomPm> instance;

    int levelNumberBeforeGame = 0, levelNumberAfterGame = 0;
};
