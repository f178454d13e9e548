#pragma once

#include "common/sound/SoundPlayer.h"
#include "v00/data/slot/SlotSoundRole.h"

// Plays the sounds of the slot room by their SlotSoundRole. The machine adds them when its room is built.
class SlotSoundPlayer : public SoundPlayer {
    CLASS()
public:
    // The object that plays the sounds of the current slot room. It is never null, but has no sounds while no slot room
    // is open.
    PROPERTY static Ref<SlotSoundPlayer> instance();
    void destroy() override;

private:
    static inline Ref<SlotSoundPlayer> _instance;
};
