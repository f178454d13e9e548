#pragma once

#include "platform/sound/Sound.h"
#include "starpak/definition/LinkageItem.h"

class SoundDefinition;

// How a sound is played.
class SoundPlayConfiguration : public Object {
    CLASS()
public:
    explicit SoundPlayConfiguration(double volume = 1, double startTime = 0, int loops = 0, double fadInDuration = 0)
        : volume(volume), startTime(startTime), loops(loops), fadInDuration(fadInDuration)
    {
    }
    static Ref<SoundPlayConfiguration> createDefault() { return make<SoundPlayConfiguration>(); }

    double volume;
    // Position in milliseconds.
    double startTime;
    int loops;
    // Duration in seconds.
    double fadInDuration;
};

// A sound that a package exports.
class IRaraPakSound : public virtual LinkageItem {
    INTERFACE()
    // Null before it was loaded. A sound with several playbacks chooses the next one at every call.
    virtual Ref<Sound> getSound() = 0;
    // Where it is meant to begin, in milliseconds.
    virtual double getStartTime() = 0;
    virtual void disposeSound() = 0;
    virtual void loadFromBytes(bool clearSourceByteArrayOnSuccess) = 0;
    // Null when it is not loaded.
    virtual Ref<SoundDefinition> play(Ref<SoundPlayConfiguration> configuration = nullptr) = 0;
    // Not playing yet.
    virtual Ref<SoundDefinition> createSoundDefinition() = 0;
};
