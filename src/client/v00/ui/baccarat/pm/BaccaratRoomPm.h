#pragma once

#include "runtime/Runtime.h"

// The player's game at this kind of table.
// Not built yet: the game.
class BaccaratRoomPm : public Object {
    CLASS()
public:
    // Null outside its room.
    static inline Ref<BaccaratRoomPm> instance;

    int levelNumberBeforeGame = 0, levelNumberAfterGame = 0;
};
