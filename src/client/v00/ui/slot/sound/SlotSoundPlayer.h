#pragma once

#include "common/sound/SoundPlayer.h"
#include "v00/data/slot/SlotSoundRole.h"

// The sounds of the slot room, by SlotSoundRole. The machine puts them in when its room is built.
class SlotSoundPlayer : public SoundPlayer {
    CLASS()
public:
    // Never null: outside a slot room it has no sounds.
    PROPERTY static Ref<SlotSoundPlayer> instance();
    void destroy() override;

private:
    static inline Ref<SlotSoundPlayer> _instance;
};
