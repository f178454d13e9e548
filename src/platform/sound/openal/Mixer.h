#pragma once

#include "platform/sound/openal/Mp3.h"

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

struct ALCdevice_struct;
struct ALCcontext_struct;

// One playback of a sound. The main thread sets `volume` and `stopped`, and the mixer's thread follows them a moment
// later.
class Voice {
public:
    Voice(std::shared_ptr<const Mp3> sound, double startMilliseconds, int passes, double volume);

    std::atomic<double> volume;
    std::atomic<bool> stopped = false;
    // How much of the sound has been played, in milliseconds.
    std::atomic<double> position;

private:
    friend class Mixer;
    // A piece of the sound that waits to be played. If the device changes, the sound continues from it.
    struct Piece {
        unsigned buffer;
        int64_t first;
        int passesLeft;
    };
    // Returns the samples of the next piece. They are empty after the last repetition.
    std::vector<int16_t> next(Piece& piece);

    std::shared_ptr<const Mp3> _sound;
    Mp3Reader _reader;
    int64_t _start, _at;
    int _passesLeft;
    unsigned _source = 0;
    std::deque<Piece> _queue;
    float _gain = -1;
};

// Plays sounds (voices) on the loudspeakers. As long as there is no sound device, nothing can be heard, but each voice
// still takes its time, and the mixer looks for a device every two seconds.
class Mixer {
public:
    // `ended` is called on the mixer's thread when a voice has ended. If `byHand` is true, there is no device and no
    // thread, and only render() plays the voices.
    Mixer(std::function<void(Voice*)> ended, bool byHand);
    ~Mixer();
    // Stops everything. Must be called before the process ends.
    void end();

    void add(std::shared_ptr<Voice> voice);
    std::atomic<float> volume = 1;

    // Plays all voices for this time, and returns the samples for two channels.
    std::vector<int16_t> render(double milliseconds);
    // Continues on another device, for example because the current one was unplugged.
    void changeDevice();

    static constexpr int kRate = 44100;

private:
    void open();
    void close();
    void run();
    void mix();
    bool feed(Voice& voice);
    void release(Voice& voice);
    bool isUnplugged() const;

    const std::function<void(Voice*)> _ended;
    const bool _byHand;
    ALCdevice_struct* _device = nullptr;
    ALCcontext_struct* _context = nullptr;
    bool _isSilent = false;
    std::vector<std::shared_ptr<Voice>> _voices;

    std::mutex _lock;
    std::condition_variable _changed;
    std::vector<std::shared_ptr<Voice>> _arrived;
    bool _ending = false;
    std::thread _thread;
};
