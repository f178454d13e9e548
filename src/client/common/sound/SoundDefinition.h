#pragma once

#include "common/gui/Destroyable.h"
#include "platform/sound/Sound.h"

// A sound of the game: finds itself in the packages, plays, loops and fades.
class SoundDefinition : public Object, public virtual Destroyable {
    CLASS()
public:
    static Ref<SoundDefinition> fromSound(Ref<Sound> sound);

    // Times in milliseconds, the fade in seconds. Null when there is no sound.
    Ref<SoundChannel> play(double startTime = 0, int loops = 0, double fadeInDuration = 0, double length = 0);
    void stop(double fadeOutDuration = 0);
    bool isPlaying() const;
    PROPERTY double volume() const;
    PROPERTY void setVolume(double volume);
    void destroy() override;
};
