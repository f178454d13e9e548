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
    // The position at which the sound begins, in milliseconds.
    double startTime;
    int loops;
    // How long the sound fades in, in seconds.
    double fadInDuration;
};

// A sound that a package exports.
class IRaraPakSound : public virtual LinkageItem {
    INTERFACE()
    // Returns the recording to play, or null if the sound isn't loaded. A sound with several recordings chooses the
    // next one at every call.
    virtual Ref<Sound> getSound() = 0;
    // Returns where the sound should begin, in milliseconds.
    virtual double getStartTime() = 0;
    virtual void disposeSound() = 0;
    virtual void loadFromBytes(bool clearSourceByteArrayOnSuccess) = 0;
    // Plays the sound. Returns null if it isn't loaded.
    virtual Ref<SoundDefinition> play(Ref<SoundPlayConfiguration> configuration = nullptr) = 0;
    // Creates the sound without playing it.
    virtual Ref<SoundDefinition> createSoundDefinition() = 0;
};
