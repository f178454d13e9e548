#pragma once

#include "common/sound/SoundPlayer.h"

// The sounds of matches, by their roles.
// Not built yet: its sounds; it is silent.
class MatchSoundPlayer : public SoundPlayer {
    CLASS()
public:
    PROPERTY static Ref<MatchSoundPlayer> instance()
    {
        if (!_instance) {
            _instance = make<MatchSoundPlayer>();
            _instance->init();
        }
        return _instance;
    }

private:
    static inline Ref<MatchSoundPlayer> _instance;
};
