#pragma once

#include "platform/Service.h"
#include "runtime/Bytes.h"

// One playing of a sound.
class SoundChannel : public Object {
    CLASS()
public:
    // Position in milliseconds.
    PROPERTY virtual double position() const = 0;
    PROPERTY virtual double volume() const = 0;
    PROPERTY virtual void setVolume(double volume) = 0;
    virtual void stop() = 0;

    // After the last pass; never after stop().
    Ref<Signal<>> completed = make<Signal<>>();
};

// A sound that can play, several times at once too.
class Sound : public Object {
    CLASS()
public:
    // Length in milliseconds.
    PROPERTY virtual double length() const = 0;
    // So many passes, each from the start position on; 0 counts as one. Null for a sound that can't be read.
    virtual Ref<SoundChannel> play(double startMilliseconds = 0, int passes = 0, double volume = 1) = 0;
    virtual void close() = 0;
};

class SoundOutput : public Service<SoundOutput> {
    CLASS()
public:
    // From the bytes of an MP3 file, which it copies.
    virtual Ref<Sound> load(Ref<Bytes> mp3) = 0;
    // Over all channels.
    PROPERTY virtual double volume() const = 0;
    PROPERTY virtual void setVolume(double volume) = 0;
    // Every channel.
    virtual void stopAll() = 0;
};
