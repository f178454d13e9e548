#pragma once

#include "platform/Service.h"
#include "runtime/Bytes.h"

// One playback of a sound.
class SoundChannel : public Object {
    CLASS()
public:
    // How much of the sound has been played, in milliseconds.
    PROPERTY virtual double position() const = 0;
    PROPERTY virtual double volume() const = 0;
    PROPERTY virtual void setVolume(double volume) = 0;
    virtual void stop() = 0;

    // Dispatched when the sound has ended, but not after stop().
    Ref<Signal<>> completed = make<Signal<>>();
};

// A sound that can be played, even several times at once.
class Sound : public Object {
    CLASS()
public:
    // The length of the sound in milliseconds.
    PROPERTY virtual double length() const = 0;
    // Plays the sound `passes` times, each time from the start position. 0 counts as 1. Returns null if the sound can't
    // be read.
    virtual Ref<SoundChannel> play(double startMilliseconds = 0, int passes = 0, double volume = 1) = 0;
    virtual void close() = 0;
};

// Plays sounds on the device.
class SoundOutput : public Service<SoundOutput> {
    CLASS()
public:
    // Loads a sound from the content of an MP3 file, which is copied.
    virtual Ref<Sound> load(Ref<Bytes> mp3) = 0;
    // Master volume, applied to all channels. 1 is full volume.
    PROPERTY virtual double volume() const = 0;
    PROPERTY virtual void setVolume(double volume) = 0;
    // Stops all channels.
    virtual void stopAll() = 0;
};
