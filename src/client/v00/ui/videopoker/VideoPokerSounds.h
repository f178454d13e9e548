#pragma once

#include "common/sound/SoundDefinition.h"

class VideoPokerSounds : public Object {
    CLASS()
public:
    // The current room's instance, or null outside a video poker room.
    static inline Ref<VideoPokerSounds> instance;

    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    Ref<SoundDefinition> BetUp, BetDown, CardFlip, Hold, Unhold, AutoHold, DealButtonClick, LowWin, MediumWin, BigWin;
};
