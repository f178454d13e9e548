#pragma once

#include "platform/sound/Sound.h"

class Mixer;

// Plays sounds on the device's loudspeakers. If there are none, sounds can't be heard, but still take their time.
class OpenAlOutput final : public SoundOutput {
    CLASS()
public:
    OpenAlOutput() : OpenAlOutput(false) {}
    // Returns an output for tests, which needs no device and only plays when render() is called.
    static Ref<OpenAlOutput> byHand() { return new OpenAlOutput(true); }

    Ref<Sound> load(Ref<Bytes> mp3) override;
    PROPERTY double volume() const override { return _volume; }
    PROPERTY void setVolume(double volume) override;
    void stopAll() override;

    // Plays all sounds for this time, and returns 44100 samples per second for each of two channels. Only works for an
    // output that byHand() has created.
    UNLISTED std::vector<int16_t> render(double milliseconds);
    UNLISTED void changeDevice();

private:
    UNLISTED explicit OpenAlOutput(bool byHand);

    UNSEEN std::shared_ptr<Mixer> _mixer;
    double _volume = 1;
};
