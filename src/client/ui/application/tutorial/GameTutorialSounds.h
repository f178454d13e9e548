#pragma once

#include "common/sound/SoundDefinition.h"

// The sounds of the tutorial, which come in the package of its welcome popup.
class GameTutorialSounds : public Object {
    CLASS()
public:
    // Returns the sounds. This is a new object each time, so that no sound outlives its package.
    PROPERTY static Ref<GameTutorialSounds> instance() { return make<GameTutorialSounds>(); }

    const Ref<SoundDefinition> WelcomePopupOpen =
        make<SoundDefinition>("WelcomePopupOpen", "com.orvanta.tutorial.sounds.WelcomePopupOpen");
    const Ref<SoundDefinition> WelcomePopupPlayClick =
        make<SoundDefinition>("WelcomePopupPlayClick", "com.orvanta.tutorial.sounds.WelcomePopupPlayClick");
};
