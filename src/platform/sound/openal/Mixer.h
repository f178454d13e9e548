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

// One playing of a sound. The program's thread orders, the mixer's obeys a moment later.
class Voice {
public:
    Voice(std::shared_ptr<const Mp3> sound, double startMilliseconds, int passes, double volume);

    std::atomic<double> volume;
    std::atomic<bool> stopped = false;
    // Position in milliseconds.
    std::atomic<double> position;

private:
    friend class Mixer;
    // A piece that waits to be heard, and from which the sound can go on.
    struct Piece {
        unsigned buffer;
        int64_t first;
        int passesLeft;
    };
    // The next piece; null when the last pass is over.
    std::vector<int16_t> next(Piece& piece);

    std::shared_ptr<const Mp3> _sound;
    Mp3Reader _reader;
    int64_t _start, _at;
    int _passesLeft;
    unsigned _source = 0;
    std::deque<Piece> _queue;
    float _gain = -1;
};

// Brings voices to the loudspeakers. Without a device nothing is heard, but each voice takes its time.
class Mixer {
public:
    // `ended` is called on the thread that mixes. `byHand` needs no device and has no thread: render() plays.
    Mixer(std::function<void(Voice*)> ended, bool byHand);
    ~Mixer();
    // Nothing plays any more. Comes before the end of the process at the latest.
    void end();

    void add(std::shared_ptr<Voice> voice);
    std::atomic<float> volume = 1;

    // What is heard in so many milliseconds, for two ears.
    std::vector<int16_t> render(double milliseconds);
    // Goes on with another device, as when the present one was unplugged.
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
