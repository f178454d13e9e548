#pragma once

#include "common/gui/Destroyable.h"
#include "common/tasks/AbstractTask.h"
#include "platform/sound/Sound.h"

class IRaraPakSound;
class RaraPak;
class Tween;

// The volume of a sound, in an object of its own so that a tween can change it.
class VolumeTweenHelper : public Object {
    CLASS()
public:
    explicit VolumeTweenHelper(double volume) : volume(volume) {}
    double volume;
    Ref<Tween> tween;
};

// One playback of a SoundDefinition. Each time the sound is played, a new object replaces the previous one.
class SoundPlayback : public Object {
    CLASS()
public:
    // Ends the playback with its fade and its timer, and dispatches `ended`.
    void end();
    void killFade();

    Ref<SoundChannel> channel;
    int loops = 0;
    Ref<VolumeTweenHelper> fade;
    // True if the playback ends when the fade is over.
    bool isFadingOut = false;
    unsigned lengthTimeout = 0;
    // Dispatched when the playback ends, whether the sound was played to its end or stopped.
    Ref<Signal<>> ended = make<Signal<>>();
};

class PlaySoundTask;

// A sound of the game. It is found in the packages by its full name there (its linkage name), and can be played,
// repeated and faded. It remembers where it was stopped. Positions and lengths are in milliseconds, fades in seconds.
// Full volume is 1.
//
//     auto music = make<SoundDefinition>("ambient", "com.orvanta.lobby.Ambient", 0.5);
//     music->playInfinitely(0, 1);
//     music->stop(0.5);
class SoundDefinition : public Object, public virtual Destroyable {
    CLASS()
public:
    // `role` is the name by which a SoundPlayer plays the sound, such as "Reel0". If `pak` is null, the sound is
    // searched in all loaded packages.
    explicit SoundDefinition(
        Text role = nullptr, Text linkageName = nullptr, double volume = 1, Ref<RaraPak> pak = nullptr);
    static Ref<SoundDefinition> forName(Text className);
    static Ref<SoundDefinition> fromSound(Ref<Sound> sound);
    static Ref<SoundDefinition> fromData(
        Ref<Sound> sound, Ref<SoundChannel> soundChannel, Ref<RaraPak> pak, Text linkageName);
    // Plays the sound once. Scripts can listen to the hook "SoundDefinition.play_" + scriptContext; without a context,
    // the linkage name is used.
    static Ref<SoundDefinition> play_(Text linkageName, Text scriptContext = nullptr);
    static Function<void()> playFunction(Text linkageName, Text scriptContext = nullptr);

    // Plays the sound from `startTime` on, as often as `loops` says. playInfinitely() repeats it without end. Returns
    // the channel that plays it, or null if nothing can be played. If `length` is set, the sound stops after that time.
    Ref<SoundChannel> play(double startTime = 0, int loops = 0, double fadeInSeconds = 0, double length = 0);
    Ref<SoundChannel> playInfinitely(double startTime = 0, double fadeInSeconds = 0);
    // Repeats the sound without end, from the position at which it was last stopped. Does nothing if the sound is
    // playing, except that a sound that is being faded out is faded in again.
    void playOrContinueInfinitelyFromLastStoppedPosition(double fadeInSeconds = 0);
    // Repeats the sound without end, from its beginning. Does nothing if the sound is playing, except that a sound that
    // is being faded out is faded in again.
    void ensurePlayingInfinitely(double fadeInSeconds = 0);
    // Fades the sound to its volume if it is playing, else starts it.
    void tweenOrPlay(
        double fadeInSeconds, bool infinite, bool playFromLastStoppedPosition = false, double startTime = 0);
    void stop(double fadeOutSeconds = 0);
    bool isPlaying() const { return bool(_playback); }

    // Fades the sound to silence. It keeps playing.
    void mute(double durationSeconds) { tweenVolume(durationSeconds, 0); }
    void restoreVolume(double fadeInSeconds) { fadeIn(fadeInSeconds); }
    void fadeIn(double fadeInSeconds) { tweenVolume(fadeInSeconds, _volume); }
    void fadeOut(double fadeOutSeconds);
    void tweenVolume(double durationSeconds, double targetVolume, Function<void()> onCompleteCallback = nullptr);
    // Sets a factor by which the volume is multiplied. SoundPlayer uses it to silence all its sounds for a while.
    void setFactor(double factor);

    // The recording to play. It is searched in the packages when it is first needed, and is null as long as no package
    // contains it.
    PROPERTY Ref<Sound> sound();
    PROPERTY void setSound(Ref<Sound> sound) { _sound = std::move(sound); }
    PROPERTY Ref<SoundChannel> soundChannel() const { return _playback ? _playback->channel : nullptr; }
    PROPERTY double position() const { return soundChannel() ? soundChannel()->position() : 0; }
    // Dispatched when the sound has played to its end, but not when it is stopped.
    PROPERTY Ref<Signal<>> playingCompleted();
    PROPERTY const Text& linkageName() const { return _linkageName; }
    // The volume of this sound; 1 is full volume. A change takes effect with the next playback, fade or change of the
    // factor.
    PROPERTY double volume() const { return _volume; }
    PROPERTY void setVolume(double volume) { _volume = volume; }

    void setData(Ref<Sound> sound, Ref<SoundChannel> soundChannel, Ref<RaraPak> pak, Text linkageName);
    Ref<PlaySoundTask> getTask(bool waitForPlaybackComplete = false);
    // Stops the sound and releases it. The next playback searches for it again.
    void disposeSound();
    void destroy() override { disposeSound(); }

    Text role;
    // If true, every step is written to the log.
    bool verbose = false;

private:
    friend class PlaySoundTask;

    Ref<IRaraPakSound> findInPackages() const;
    // Makes this the current playback, and ends the previous one. Returns false if a listener has reacted to that end
    // by playing the sound again.
    bool beginPlayback(const Ref<SoundPlayback>& playback);
    // Starts to play the recording. Returns null if that isn't possible.
    Ref<SoundChannel> openChannel(const Ref<Sound>& sound, double startTime, int loops, double volume);
    void endPlayback();
    void listenTo(const Ref<SoundPlayback>& playback, bool loopMode);
    void onSoundChannelComplete(const Ref<SoundPlayback>& playback);
    void onSoundChannelCompleteLoopMode(const Ref<SoundPlayback>& playback);
    void stopCompleted();
    void ensurePlaying(double startTime, double fadeInSeconds);
    void killVolumeTween();
    void onVolumeTweened(const Ref<SoundPlayback>& playback, const Function<void()>& callback);
    bool logsSteps() const;

    Ref<RaraPak> _pak;
    Text _linkageName;
    double _volume;
    Ref<Sound> _sound;
    // The current playback; null while the sound isn't playing.
    Ref<SoundPlayback> _playback;
    Ref<Signal<>> _playingCompleted;
    // The position at which the sound was last stopped, in milliseconds; -1 if there is none.
    double _lastStoppedPosition = -1;
    double _factor = 1;
    // Where the sound begins in the recording that the package contains, in milliseconds.
    double _nativeOffset = 0;
};

// Plays a sound. Completes at once, or when the sound has ended if `waitForPlaybackComplete` is true.
class PlaySoundTask : public AbstractTask {
    CLASS()
public:
    explicit PlaySoundTask(Ref<SoundDefinition> soundDefinition, bool waitForPlaybackComplete = false)
        : waitForPlaybackComplete(waitForPlaybackComplete), _soundDefinition(std::move(soundDefinition))
    {
    }
    void uninstall() {}

    bool waitForPlaybackComplete;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<SoundDefinition> _soundDefinition;
};
