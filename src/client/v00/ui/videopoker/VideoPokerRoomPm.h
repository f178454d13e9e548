#pragma once

#include "runtime/Runtime.h"

// The player's game at this kind of table.
// Not built yet: the game.
class VideoPokerRoomPm : public Object {
    CLASS()
public:
    // Null outside its room.
    static inline Ref<VideoPokerRoomPm> instance;

    int levelNumberBeforeSpin = 0, levelNumberAfterSpin = 0;
};
