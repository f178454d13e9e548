#pragma once

#include "common/gui/Destroyable.h"
#include "common/tasks/AbstractTask.h"
#include "platform/sound/Sound.h"

class IRaraPakSound;
class RaraPak;
class Tween;

// The volume that a tween moves.
class VolumeTweenHelper : public Object {
    CLASS()
public:
    explicit VolumeTweenHelper(double volume) : volume(volume) {}
    double volume;
    Ref<Tween> tween;
};

// One playing of a SoundDefinition. The next one replaces it as a whole.
class SoundPlayback : public Object {
    CLASS()
public:
    // Stops the channel, the fade and the timer, and tells that it has ended.
    void end();
    void killFade();

    Ref<SoundChannel> channel;
    int loops = 0;
    Ref<VolumeTweenHelper> fade;
    // Whether the fade ends it.
    bool isFadingOut = false;
    unsigned lengthTimeout = 0;
    // Dispatched however it ends.
    Ref<Signal<>> ended = make<Signal<>>();
};

class PlaySoundTask;

// A sound of the game: it finds itself in the packages by its linkage name, plays, loops, fades, and remembers where
// it was stopped. Times in the sound are in milliseconds, fades in seconds. A volume of 1 is full.
//
//     auto music = make<SoundDefinition>("ambient", "com.orvanta.lobby.Ambient", 0.5);
//     music->playInfinitely(0, 1);
//     music->stop(0.5);
class SoundDefinition : public Object, public virtual Destroyable {
    CLASS()
public:
    // Without a package, every one that is loaded is asked.
    explicit SoundDefinition(
        Text role = nullptr, Text linkageName = nullptr, double volume = 1, Ref<RaraPak> pak = nullptr);
    static Ref<SoundDefinition> forName(Text className);
    static Ref<SoundDefinition> fromSound(Ref<Sound> sound);
    static Ref<SoundDefinition> fromData(
        Ref<Sound> sound, Ref<SoundChannel> soundChannel, Ref<RaraPak> pak, Text linkageName);
    // Plays it once. The hook of this play ends with the script context, or else the linkage name.
    static Ref<SoundDefinition> play_(Text linkageName, Text scriptContext = nullptr);
    static Function<void()> playFunction(Text linkageName, Text scriptContext = nullptr);

    // Both give the channel, or null when nothing plays. A length stops it after that time.
    Ref<SoundChannel> play(double startTime = 0, int loops = 0, double fadeInSeconds = 0, double length = 0);
    Ref<SoundChannel> playInfinitely(double startTime = 0, double fadeInSeconds = 0);
    // Nothing while it plays, but one that fades out comes back.
    void playOrContinueInfinitelyFromLastStoppedPosition(double fadeInSeconds = 0);
    // The same from the beginning.
    void ensurePlayingInfinitely(double fadeInSeconds = 0);
    // Fades one that plays to its volume, and starts another.
    void tweenOrPlay(
        double fadeInSeconds, bool infinite, bool playFromLastStoppedPosition = false, double startTime = 0);
    void stop(double fadeOutSeconds = 0);
    bool isPlaying() const { return bool(_playback); }

    // Silent after it, it plays on.
    void mute(double durationSeconds) { tweenVolume(durationSeconds, 0); }
    void restoreVolume(double fadeInSeconds) { fadeIn(fadeInSeconds); }
    void fadeIn(double fadeInSeconds) { tweenVolume(fadeInSeconds, _volume); }
    void fadeOut(double fadeOutSeconds);
    void tweenVolume(double durationSeconds, double targetVolume, Function<void()> onCompleteCallback = nullptr);
    // Multiplies what is heard: for silencing a whole player for a while.
    void setFactor(double factor);

    // Looked up when it is first needed; null while no package has it.
    PROPERTY Ref<Sound> sound();
    PROPERTY void setSound(Ref<Sound> sound) { _sound = std::move(sound); }
    PROPERTY Ref<SoundChannel> soundChannel() const { return _playback ? _playback->channel : nullptr; }
    PROPERTY double position() const { return soundChannel() ? soundChannel()->position() : 0; }
    // Told when it has played to its end, and not when it is stopped.
    PROPERTY Ref<Signal<>> playingCompleted();
    PROPERTY const Text& linkageName() const { return _linkageName; }
    // For the next play, fade or factor.
    PROPERTY double volume() const { return _volume; }
    PROPERTY void setVolume(double volume) { _volume = volume; }

    void setData(Ref<Sound> sound, Ref<SoundChannel> soundChannel, Ref<RaraPak> pak, Text linkageName);
    Ref<PlaySoundTask> getTask(bool waitForPlaybackComplete = false);
    // The next play looks for it again.
    void disposeSound();
    void destroy() override { disposeSound(); }

    Text role;
    // Whether each step is written to the log.
    bool verbose = false;

private:
    friend class PlaySoundTask;

    Ref<IRaraPakSound> findInPackages() const;
    // Replaces what plays. Returns false if a listener that heard of the end has played the sound again.
    bool beginPlayback(const Ref<SoundPlayback>& playback);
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
    // Null when it does not play.
    Ref<SoundPlayback> _playback;
    Ref<Signal<>> _playingCompleted;
    // -1 when it was never stopped.
    double _lastStoppedPosition = -1;
    double _factor = 1;
    // Where the package's sound begins.
    double _nativeOffset = 0;
};

// Plays a sound, and completes at once or when it has ended.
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
