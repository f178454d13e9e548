/*
 * Turns MP3 data into sounds and plays each of them as a voice in the one mixer that the output
 * and its sounds share. A channel controls its voice by setting fields of the voice, and reads the
 * position from it. The table in playing() holds a channel from play() until ended() is called for
 * its voice. The loop then removes the channel, and dispatches `completed` unless the channel was
 * stopped before.
 */
#include "platform/sound/openal/OpenAlOutput.h"

#include "platform/loop/Loop.h"
#include "platform/sound/openal/Mixer.h"

// NaN, infinite and negative volumes become silence: -0.5 gives 0, while 1.5 stays 1.5. volume()
// still returns what the caller has set.
static double audible(double volume) { return std::isfinite(volume) ? std::max(volume, 0.) : 0; }

class OpenAlChannel final : public SoundChannel {
public:
    explicit OpenAlChannel(std::shared_ptr<Voice> voice, double volume) : _voice(std::move(voice)), _volume(volume) {}

    double position() const override { return _voice->position; }
    double volume() const override { return _volume; }
    void setVolume(double volume) override
    {
        _volume = volume;
        _voice->volume = audible(volume);
    }
    void stop() override { _voice->stopped = true; }
    void end()
    {
        // The exchange makes sure that `completed` is dispatched at most once, and not after
        // stop().
        if (!_voice->stopped.exchange(true))
            completed->dispatch();
    }

    void visitReferences(ReferenceVisitor& visitor) override { SoundChannel::visitReferences(visitor); }

private:
    std::shared_ptr<Voice> _voice;
    double _volume;
};

// Keeps the channels alive while they play.
static std::unordered_map<Voice*, Ref<OpenAlChannel>>& playing()
{
    static auto& channels = *new std::unordered_map<Voice*, Ref<OpenAlChannel>>;
    return channels;
}

class OpenAlSound final : public Sound {
public:
    // The length is computed from the member _file, because the parameter has already been moved.
    // It is stored, so length() still works after close().
    OpenAlSound(std::shared_ptr<Mixer> mixer, std::shared_ptr<const Mp3> file)
        : _mixer(std::move(mixer)), _file(std::move(file)), _length(_file->milliseconds(_file->frames))
    {
    }

    double length() const override { return _length; }
    Ref<SoundChannel> play(double startMilliseconds, int passes, double volume) override
    {
        if (!_file || !_file->isReadable())
            return nullptr;
        double start = std::isfinite(startMilliseconds) ? std::max(startMilliseconds, 0.) : 0;
        auto voice = std::make_shared<Voice>(_file, start, passes, audible(volume));
        auto channel = make<OpenAlChannel>(voice, volume);
        // Take the key before the voice is moved into the mixer.
        playing()[voice.get()] = channel;
        _mixer->add(std::move(voice));
        return channel;
    }
    // Channels that are already playing continue.
    void close() override { _file = nullptr; }

    void visitReferences(ReferenceVisitor& visitor) override { Sound::visitReferences(visitor); }

private:
    std::shared_ptr<Mixer> _mixer;
    std::shared_ptr<const Mp3> _file;
    double _length;
};

static void ended(Voice* voice)
{
    // The pointer only serves as a key here. The channel is taken out of the table before end()
    // runs, so a listener may start other sounds, and the extracted node keeps the channel alive
    // meanwhile.
    Loop::the().laterFromThread([voice] {
        if (auto channel = playing().extract(voice))
            channel.mapped()->end();
    });
}

OpenAlOutput::OpenAlOutput(bool byHand) : _mixer(std::make_shared<Mixer>(ended, byHand))
{
    if (byHand)
        return;
    // OpenAL would report every search for a device on the terminal.
    setenv("ALSOFT_LOGLEVEL", "0", false);
    // Stop the thread before the libraries that it uses are shut down.
    static auto& last = *new std::weak_ptr<Mixer>;
    static const int atEnd = std::atexit([] {
        if (auto mixer = last.lock())
            mixer->end();
    });
    (void)atEnd;
    last = _mixer;
}

Ref<Sound> OpenAlOutput::load(Ref<Bytes> mp3) { return make<OpenAlSound>(_mixer, std::make_shared<Mp3>(mp3->data)); }

void OpenAlOutput::setVolume(double volume)
{
    _volume = volume;
    _mixer->volume = float(audible(volume));
}

void OpenAlOutput::stopAll()
{
    // stop() only sets a flag, so the table doesn't change during this loop.
    for (auto& [voice, channel] : playing())
        channel->stop();
}

std::vector<int16_t> OpenAlOutput::render(double milliseconds) { return _mixer->render(milliseconds); }
void OpenAlOutput::changeDevice() { _mixer->changeDevice(); }
