/*
 * Plays voices through OpenAL, usually on a thread of its own. add() puts a voice into _arrived
 * under the lock; mix() moves it to _voices, which add() never touches, and keeps its queue of
 * short buffers filled until feed() returns false. If no device can be opened, open() creates a
 * loopback device, and run() calls render() to let the time of the voices pass. By hand there is
 * no thread, and the caller's render() does the same work.
 */
#include "platform/sound/openal/Mixer.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <chrono>
#include <cmath>
#include <dlfcn.h>
#include <utility>

using namespace std::chrono_literals;

// This much sound is mixed ahead, in case the thread doesn't get to run for a while.
constexpr int kPieces = 4;
// A piece lasts 50 ms, so four of them cover 200 ms. At 44100 Hz, one piece is 2205 frames.
constexpr int kPiecesPerSecond = 20;
constexpr auto kBetweenMixes = 10ms;
constexpr auto kBetweenSearches = 2s;

// The start is converted to a frame: 1500 ms at 44100 Hz is frame 66150. A start behind the end is
// limited to the end, where nothing is left to read.
Voice::Voice(std::shared_ptr<const Mp3> sound, double startMilliseconds, int passes, double volume)
    : volume(volume), position(startMilliseconds), _sound(sound), _reader(sound),
      _start(int64_t(std::min(startMilliseconds * sound->rate / 1000, double(sound->frames)))), _at(_start),
      _passesLeft(std::max(passes, 1))
{
    if (_start > 0)
        _reader.seek(_start);
}

std::vector<int16_t> Voice::next(Piece& piece)
{
    while (_passesLeft > 0) {
        // Noted before reading, so that release() can return to the beginning of this piece.
        piece.first = _at;
        piece.passesLeft = _passesLeft;
        auto samples = _reader.read(_sound->rate / kPiecesPerSecond);
        // Counts frames, not samples: 4410 stereo samples are 2205 frames.
        _at += int64_t(samples.size()) / _sound->channels;
        if (!samples.empty())
            return samples;
        // A pass without any samples would repeat forever.
        _passesLeft = _at == _start ? 0 : _passesLeft - 1;
        if (_passesLeft > 0)
            _reader.seek(_at = _start);
    }
    return {};
}

Mixer::Mixer(std::function<void(Voice*)> ended, bool byHand) : _ended(std::move(ended)), _byHand(byHand)
{
    if (byHand)
        open();
    else
        _thread = std::thread([this] { run(); });
}

Mixer::~Mixer()
{
    // The thread closes its device itself when run() ends, so only a mixer by hand has to do it
    // here.
    end();
    if (_byHand)
        close();
}

void Mixer::end()
{
    // There is no thread to join by hand or after an earlier end(). Don't call this from `ended`,
    // which runs on the thread that is joined.
    if (!_thread.joinable())
        return;
    {
        std::lock_guard held(_lock);
        _ending = true;
    }
    _changed.notify_one();
    _thread.join();
}

void Mixer::add(std::shared_ptr<Voice> voice)
{
    {
        std::lock_guard held(_lock);
        _arrived.push_back(std::move(voice));
    }
    _changed.notify_one();
}

// ---- On the mixer's thread --------------------------------------------------------------------------------

void Mixer::open()
{
    _device = _byHand ? nullptr : alcOpenDevice(nullptr);
    _context = _device ? alcCreateContext(_device, nullptr) : nullptr;
    _isSilent = !_context;
    if (_isSilent) {
        // The device may be there, but in use by another program.
        if (_device)
            alcCloseDevice(_device);
        // A list of names and values that ends with 0. The loopback device plays nothing; its
        // samples are fetched in render().
        const ALCint format[] = {
            ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT, ALC_FREQUENCY, kRate, 0};
        _device = alcLoopbackOpenDeviceSOFT(nullptr);
        _context = alcCreateContext(_device, format);
    }
    // Set for this thread only, so that mixers on different threads don't replace each other's
    // context.
    alcSetThreadContext(_context);
}

void Mixer::close()
{
    // The voices must be released while their context still exists. They stay in _voices, so after
    // changeDevice() feed() gives them new sources and they continue.
    alcSetThreadContext(_context);
    for (auto& voice : _voices)
        release(*voice);
    alcSetThreadContext(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
}

void Mixer::changeDevice()
{
    close();
    open();
}

bool Mixer::isUnplugged() const
{
    // Stays 1 for the loopback device, which can't be unplugged.
    ALCint isConnected = 1;
    if (!_isSilent)
        alcGetIntegerv(_device, ALC_CONNECTED, 1, &isConnected);
    return !isConnected;
}

static void ignoreAlsaError(const char*, int, const char*, int, const char*, ...) {}

// Otherwise, ALSA would write several lines to the terminal each time that no device is found.
static void silenceAlsa()
{
    // Looked up at run time, so the program needn't be linked with ALSA. Without the function,
    // nothing is done.
    if (void* setHandler = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
        reinterpret_cast<int (*)(decltype(&ignoreAlsaError))>(setHandler)(&ignoreAlsaError);
}

void Mixer::run()
{
    auto hasWork = [this] { return _ending || !_arrived.empty(); };
    {
        // Opening a device takes time, so wait until there is something to play.
        std::unique_lock held(_lock);
        _changed.wait(held, hasWork);
        if (_ending)
            return;
    }
    open();
    silenceAlsa();
    auto heard = std::chrono::steady_clock::now(), opened = heard;
    for (;;) {
        {
            std::unique_lock held(_lock);
            if (_voices.empty()) {
                _changed.wait(held, hasWork);
                // Time without voices must not be rendered later, as it would shorten the next
                // sound.
                heard = std::chrono::steady_clock::now();
            } else {
                _changed.wait_for(held, kBetweenMixes, hasWork);
            }
            if (_ending)
                break;
        }
        // Without a device, look again from time to time, because the player may have connected one.
        if (isUnplugged() || (_isSilent && heard - opened > kBetweenSearches)) {
            changeDevice();
            opened = std::chrono::steady_clock::now();
        }
        mix();
        // Nothing drains the loopback device by itself, so the time since the last round is
        // rendered and the samples are dropped.
        if (_isSilent) {
            auto now = std::chrono::steady_clock::now();
            // After the process was suspended for long, don't catch up.
            std::chrono::duration<double, std::milli> passed = std::min<std::chrono::nanoseconds>(now - heard, 1s);
            heard = now;
            render(passed.count());
        }
    }
    close();
}

std::vector<int16_t> Mixer::render(double milliseconds)
{
    alcSetThreadContext(_context);
    // Two samples per frame: 25 ms are 1103 frames, or 2206 samples, rendered below in steps of
    // 882, 882 and 442.
    std::vector<int16_t> heard(size_t(std::lround(milliseconds * kRate / 1000)) * 2);
    // Render in steps that are short enough to refill each voice in time.
    constexpr size_t step = size_t(kRate) / 100 * 2;
    for (size_t at = 0; at < heard.size(); at += step) {
        mix();
        alcRenderSamplesSOFT(_device, heard.data() + at, ALCsizei(std::min(step, heard.size() - at) / 2));
    }
    // Reports voices that ended in the last step, and brings the positions up to date.
    mix();
    return heard;
}

void Mixer::mix()
{
    {
        std::lock_guard held(_lock);
        for (auto& voice : std::exchange(_arrived, {}))
            _voices.push_back(std::move(voice));
    }
    alListenerf(AL_GAIN, volume);
    // The lock is no longer held, so `ended` may call add(). The new voice goes to _arrived, and
    // _voices isn't changed during the loop.
    std::erase_if(_voices, [this](auto& voice) {
        if (feed(*voice))
            return false;
        release(*voice);
        // Also called for a voice that was stopped. The pointer is sure to be valid only during
        // the call, as the mixer then drops its share.
        _ended(voice.get());
        return true;
    });
}

// Queues more samples of the voice. Returns false when it has ended.
bool Mixer::feed(Voice& voice)
{
    if (voice.stopped)
        return false;
    if (!voice._source) {
        alGenSources(1, &voice._source);
        alSourcei(voice._source, AL_SOURCE_RELATIVE, AL_TRUE);
        // No real volume is negative, so the next step sets the gain of the new source.
        voice._gain = -1;
    }
    if (float gain = float(voice.volume); gain != voice._gain)
        alSourcef(voice._source, AL_GAIN, voice._gain = gain);

    ALint heard = 0;
    alGetSourcei(voice._source, AL_BUFFERS_PROCESSED, &heard);
    // Buffers are finished in the order in which they were queued, so the front of _queue is the
    // one just removed. Both queues must stay in step.
    for (; heard > 0; --heard) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(voice._source, 1, &buffer);
        alDeleteBuffers(1, &buffer);
        voice._queue.pop_front();
    }
    while (voice._queue.size() < kPieces) {
        Voice::Piece piece{};
        auto samples = voice.next(piece);
        if (samples.empty())
            break;
        alGenBuffers(1, &piece.buffer);
        alBufferData(piece.buffer, voice._sound->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
            ALsizei(samples.size() * sizeof(int16_t)), voice._sound->rate);
        alSourceQueueBuffers(voice._source, 1, &piece.buffer);
        voice._queue.push_back(piece);
    }
    // The queue is empty when all pieces were heard and none is left. An OpenAL error also ends
    // the voice.
    if (voice._queue.empty() || alGetError() != AL_NO_ERROR)
        return false;

    ALint state = 0, offset = 0;
    alGetSourcei(voice._source, AL_SOURCE_STATE, &state);
    // A source is new here, or has stopped because its queue ran dry before it was refilled.
    if (state != AL_PLAYING)
        alSourcePlay(voice._source);
    alGetSourcei(voice._source, AL_SAMPLE_OFFSET, &offset);
    // The offset counts from the first queued buffer: with first 4410 and offset 441, frame 4851
    // is playing, which is 110 ms at 44100 Hz. It can reach into a piece of the next pass, hence
    // the limit.
    voice.position = voice._sound->milliseconds(std::min(voice._queue.front().first + offset, voice._sound->frames));
    return true;
}

// Frees the voice's source. The voice can be fed again, and then continues with the samples that weren't heard yet.
void Mixer::release(Voice& voice)
{
    if (!voice._source)
        return;
    // The source goes first, since OpenAL doesn't delete buffers that are still queued on one.
    alDeleteSources(1, &voice._source);
    voice._source = 0;
    if (voice._queue.empty())
        return;
    // The reader is ahead by the whole queue, so it goes back to the oldest piece. The passes go
    // back too, as the queue may span two of them.
    voice._reader.seek(voice._at = voice._queue.front().first);
    voice._passesLeft = voice._queue.front().passesLeft;
    for (auto& piece : std::exchange(voice._queue, {}))
        alDeleteBuffers(1, &piece.buffer);
}
