#pragma once

#include "platform/sound/Sound.h"

class Mixer;

// Plays through the device's loudspeakers. Without any, sounds are not heard but take their time all the same.
class OpenAlOutput final : public SoundOutput {
    CLASS()
public:
    OpenAlOutput() : OpenAlOutput(false) {}
    // Needs no device, and plays only what render() asks for.
    static Ref<OpenAlOutput> byHand() { return new OpenAlOutput(true); }

    Ref<Sound> load(Ref<Bytes> mp3) override;
    PROPERTY double volume() const override { return _volume; }
    PROPERTY void setVolume(double volume) override;
    void stopAll() override;

    // By hand: what is heard in so many milliseconds, as 44100 samples a second for each of two ears.
    UNLISTED std::vector<int16_t> render(double milliseconds);
    UNLISTED void changeDevice();

private:
    UNLISTED explicit OpenAlOutput(bool byHand);

    UNSEEN std::shared_ptr<Mixer> _mixer;
    double _volume = 1;
};
