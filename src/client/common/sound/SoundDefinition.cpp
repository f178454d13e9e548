/*
 * Plays a sound that is found by its name or given as an object, with one current playback at a
 * time. play() puts a new SoundPlayback into _playback, which holds the channel, the fade and the
 * timer for the length. Completion handlers remember their playback and do nothing once _playback
 * is another one. A stop saves the position, so that the sound can continue from there later.
 * Script hooks run between the steps and can change values or take over a step, so the code checks
 * its state again after them.
 */
#include "common/sound/SoundDefinition.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/FunctionCaller.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/sound/IRaraPakSound.h"

static constinit Log logger(SoundDefinition::record);

// Enough repetitions to play until the sound is stopped.
static constexpr int kInfinitely = 9999999;

// ---- A playback ----

void SoundPlayback::killFade()
{
    // Take the fade and its tween out of their fields before the kill. This also breaks the cycle
    // of references between the two.
    auto helper = std::exchange(fade, nullptr);
    if (auto tween = helper ? std::exchange(helper->tween, nullptr) : nullptr)
        tween->kill();
}

void SoundPlayback::end()
{
    // End the fade and the timer first, so that neither acts on a channel that has been stopped.
    killFade();
    TimeoutHelper::clearTimeoutById(std::exchange(lengthTimeout, 0));
    if (auto playing = std::exchange(channel, nullptr))
        playing->stop();
    // This is reached whether the sound ran out, was stopped, was replaced or couldn't be opened.
    // PlaySoundTask waits for it.
    ended->dispatchInTurns();
}

// ---- The sound ----

SoundDefinition::SoundDefinition(Text role, Text linkageName, double volume, Ref<RaraPak> pak)
    : role(role), _pak(pak), _linkageName(linkageName), _volume(volume)
{
}

// Only the name is kept here. The sound itself is looked up when it is first needed.
Ref<SoundDefinition> SoundDefinition::forName(Text className) { return make<SoundDefinition>(nullptr, className); }

Ref<SoundDefinition> SoundDefinition::fromSound(Ref<Sound> sound) { return fromData(sound, nullptr, nullptr, nullptr); }

Ref<SoundDefinition> SoundDefinition::fromData(
    Ref<Sound> sound, Ref<SoundChannel> soundChannel, Ref<RaraPak> pak, Text linkageName)
{
    auto definition = make<SoundDefinition>();
    definition->setData(sound, soundChannel, pak, linkageName);
    return definition;
}

void SoundDefinition::setData(Ref<Sound> sound, Ref<SoundChannel> soundChannel, Ref<RaraPak> pak, Text linkageName)
{
    _sound = sound;
    _playback = nullptr;
    _pak = pak;
    _linkageName = linkageName;
    // Take over a channel that is playing already, with its volume, so that it can be stopped and
    // faded like one that play() has opened.
    if (soundChannel) {
        _playback = make<SoundPlayback>();
        _playback->channel = soundChannel;
        _volume = soundChannel->volume();
    }
    notifyAspect<"SoundDefinition.setData">(this);
}

Ref<SoundDefinition> SoundDefinition::play_(Text linkageName, Text scriptContext)
{
    auto definition = make<SoundDefinition>("Role_" + linkageName, linkageName);
    // The hook is named after the script context or, if that is null, after the linkage name. A
    // definition returned by a script takes the place of this one, which then isn't played.
    if (auto replaced = notifyAspect<Ref<SoundDefinition>>(
            hookFor<"SoundDefinition.play_">(scriptContext.isNull() ? linkageName : scriptContext), definition))
        return *replaced;
    definition->play();
    return definition;
}

Function<void()> SoundDefinition::playFunction(Text linkageName, Text scriptContext)
{
    // Each call of the function makes a definition of its own, so a second call doesn't cut off
    // the sound of the first.
    return FunctionCaller::create([](Text name, Text context) { play_(name, context); }, {linkageName, scriptContext});
}

// ---- Finding the sound ----

Ref<Sound> SoundDefinition::sound()
{
    // A sound that was found is kept, so the search runs once. If a script takes over, the result
    // is whatever _sound holds then, possibly null.
    if (_sound || notifyAspect<"SoundDefinition.getSound">(this))
        return _sound;
    // Reset the offset, so that a failed search doesn't leave the one of an earlier sound.
    _nativeOffset = 0;
    try {
        if (auto found = findInPackages()) {
            _sound = found->getSound();
            _nativeOffset = _sound ? found->getStartTime() : 0;
        }
    } catch (const std::exception&) {
        // Treat the sound as missing.
    }
    if (!_sound && logsSteps())
        logger.debug("No sound found for: {0}", _linkageName);
    return _sound;
}

Ref<IRaraPakSound> SoundDefinition::findInPackages() const
{
    if (!_pak)
        return RaraPakLibrary::getRaraPakSound(_linkageName);
    // If a package was given, only this one is searched. There is no fallback to the library.
    auto item = _pak->getLinkageItem(_linkageName);
    return item ? _pak->getSoundByLinkage(item->linkageName()) : nullptr;
}

// ---- Playing ----

// Copies a value from a listener's record, if it's there. A value of the wrong type is reported and ignored.
template <class T> static void take(const Value& record, const char* name, T& into)
{
    turn([&] {
        // A missing property leaves `into` as it was, so a script only needs to return the values
        // that it changes.
        auto object = record.toObject();
        if (object && object->hasReflectedProperty(name))
            into = object->getReflectedProperty(name).to<T>();
    });
}

// Returns the position at which the sound starts. A time after its end counts from its beginning again.
static double positionIn(Sound& sound, double startTime)
{
    // With a length of 4000, a start time of 9000 gives 1000. A negative time, such as the -1 of
    // an unset stop position, gives 0. The check of the length avoids fmod by zero, which would
    // give NaN.
    return sound.length() > 0 ? std::fmod(std::max(startTime, 0.), sound.length()) : 0;
}

// How a playback begins.
struct PlaybackStart {
    // A length of 0 or less sets no limit. The volume is the one at the start, which is 0 if the
    // sound fades in.
    double startTime, fadeInSeconds, length, volume;
};

// Lets scripts change how the playback begins. Returns false if they prevent it.
static bool letScriptsChange(PlaybackStart& start, int loops, SoundDefinition* sound)
{
    // The record is built from the current values at each call, so the second hook sees what the
    // first one has changed.
    auto record = [&] {
        return named("soundDefinition", sound, "startTime", start.startTime, "loops", loops, "fadeInDuration",
            start.fadeInSeconds, "soundLength", start.length, "soundTransform", named("volume", start.volume)())();
    };
    // Only the first hook offers "halt". It is false unless the script sets it.
    auto recordWithHalt = [&] {
        auto details = record();
        details.as<Record>()->set("halt", false);
        return details;
    };
    if (auto replaced = notifyAspect<"SoundDefinition.play.perform", Value>(recordWithHalt)) {
        bool halt = false;
        take(*replaced, "halt", halt);
        // A halt wins over other changes in the same record, which are then not read.
        if (halt)
            return false;
        Value transform;
        take(*replaced, "startTime", start.startTime);
        // Only the next hook gets this number. The sound is repeated as often as the caller of play() wants.
        take(*replaced, "loops", loops);
        take(*replaced, "fadeInDuration", start.fadeInSeconds);
        take(*replaced, "soundLength", start.length);
        // The volume lies one level deeper than the other values, inside "soundTransform".
        take(*replaced, "soundTransform", transform);
        take(transform, "volume", start.volume);
    }
    // This hook prevents the playback by returning true, so the result is negated.
    return !notifyAspect<"SoundDefinition.play">(record);
}

Ref<SoundChannel> SoundDefinition::play(double startTime, int loops, double fadeInSeconds, double length)
{
    if (logsSteps())
        logger.debug("role: {0}, play. startTime: {1}", role, startTime);
    // Reset the position before stop(), which saves a new one if a channel is playing. Callers
    // that continue from the old position have passed it by value, so they don't lose it.
    _lastStoppedPosition = -1;
    stop();
    auto sound = this->sound();
    if (!sound) {
        // A script may have prevented the stop above, so end what is left of the earlier playback.
        endPlayback();
        return nullptr;
    }
    auto playback = make<SoundPlayback>();
    playback->loops = loops;
    // If a listener has started the sound again meanwhile, that newer playback wins, and its
    // channel is returned.
    if (!beginPlayback(playback))
        return soundChannel();

    // The offset is added after the start time has been wrapped. With an offset of 50 and a length
    // of 1000, a start time of 1200 becomes 200 and then 250.
    PlaybackStart start{
        _nativeOffset + positionIn(*sound, startTime), fadeInSeconds, length, fadeInSeconds == 0 ? _volume : 0};
    // The scripts may also have stopped or restarted the sound, so check that this playback is
    // still the current one.
    if (!letScriptsChange(start, loops, this) || _playback != playback)
        return soundChannel();

    // If the sound should start in its middle, only the first pass does. So play it once, and repeat it from the
    // beginning afterwards.
    bool loopMode = start.startTime > 0 && loops >= 2;
    if (logsSteps())
        logger.debug("role: {0}, loopMode={1}", role, loopMode);
    playback->channel = openChannel(sound, start.startTime, loopMode ? 0 : loops, start.volume);
    // A script that returns a channel takes over from here: the completion handler, the timer and
    // the fade below are not set up.
    if (auto replaced = notifyAspect<"SoundDefinition.soundChannelCreated", Ref<SoundChannel>>(this))
        return *replaced;
    if (!playback->channel) {
        endPlayback();
        return nullptr;
    }
    listenTo(playback, loopMode);
    // SoundPlayback::end() clears this timer, so it can't stop a later playback.
    if (start.length > 0)
        playback->lengthTimeout = TimeoutHelper::invokeLater({this, [this] { stop(); }}, start.length);
    if (start.fadeInSeconds > 0)
        fadeIn(start.fadeInSeconds);
    return playback->channel;
}

Ref<SoundChannel> SoundDefinition::openChannel(const Ref<Sound>& sound, double startTime, int loops, double volume)
{
    auto channel = sound->play(startTime, loops, volume);
    // Without a name, the sound can't be looked up again.
    if (channel || _linkageName.isNull())
        return channel;
    // The sound's package has closed it, and may have been loaded again since. So look for the sound once more.
    _sound = nullptr;
    auto another = this->sound();
    // Try again only with a different object, because the same one has just failed.
    return another && another != sound ? another->play(startTime, loops, volume) : nullptr;
}

bool SoundDefinition::beginPlayback(const Ref<SoundPlayback>& playback)
{
    // An earlier playback can still be there if a script has prevented the stop, or if a listener has started the sound
    // again.
    if (auto previous = std::exchange(_playback, playback))
        previous->end();
    return _playback == playback;
}

void SoundDefinition::endPlayback()
{
    // Clear the field before end(). If a listener then starts the sound again, its new playback
    // isn't removed.
    if (auto playback = std::exchange(_playback, nullptr))
        playback->end();
}

Ref<SoundChannel> SoundDefinition::playInfinitely(double startTime, double fadeInSeconds)
{
    return play(startTime, kInfinitely, fadeInSeconds);
}

void SoundDefinition::playOrContinueInfinitelyFromLastStoppedPosition(double fadeInSeconds)
{
    // After a sound has run to its end, the saved position is 0, so it starts from the beginning.
    ensurePlaying(_lastStoppedPosition, fadeInSeconds);
}

void SoundDefinition::ensurePlayingInfinitely(double fadeInSeconds) { ensurePlaying(0, fadeInSeconds); }

void SoundDefinition::ensurePlaying(double startTime, double fadeInSeconds)
{
    // A sound that is already playing is left alone, except when it is fading out. Then it is
    // faded in again instead of being restarted.
    if (!_playback)
        playInfinitely(startTime, fadeInSeconds);
    else if (_playback->fade && _playback->isFadingOut)
        fadeIn(fadeInSeconds);
}

void SoundDefinition::tweenOrPlay(
    double fadeInSeconds, bool infinite, bool playFromLastStoppedPosition, double startTime)
{
    // The record reads the arguments anew at each call, so the "before" hook gets the values that
    // the "args" hook has changed.
    auto record = [&] {
        return named("soundDefinition", this, "fadeInDuration", fadeInSeconds, "infinite", infinite,
            "playFromLastStoppedPosition", playFromLastStoppedPosition, "startTime", startTime)();
    };
    if (auto replaced = notifyAspect<"SoundDefinition.tweenOrPlay.args", Value>(record)) {
        take(*replaced, "fadeInDuration", fadeInSeconds);
        take(*replaced, "infinite", infinite);
        take(*replaced, "playFromLastStoppedPosition", playFromLastStoppedPosition);
        take(*replaced, "startTime", startTime);
    }
    if (notifyAspect<"SoundDefinition.tweenOrPlay.before">(record))
        return;
    // If there is a playback, only its volume changes. The start time and `infinite` matter only
    // for a new one.
    if (_playback) {
        if (logsSteps())
            logger.debug("role: {0}, tweenOrPlay, Tween.", role);
        fadeIn(fadeInSeconds);
    } else {
        double start = playFromLastStoppedPosition ? _lastStoppedPosition : startTime;
        if (logsSteps())
            logger.debug("role: {0}, tweenOrPlay, Play. from {1}{2}", role,
                playFromLastStoppedPosition ? "Last Stopped Position " : "Start Time", start);
        play(start, infinite ? kInfinitely : 0, fadeInSeconds);
    }
    notifyAspect<"SoundDefinition.tweenOrPlay.after">(this);
}

// ---- The end of a channel ----

void SoundDefinition::listenTo(const Ref<SoundPlayback>& playback, bool loopMode)
{
    auto handler =
        loopMode ? &SoundDefinition::onSoundChannelCompleteLoopMode : &SoundDefinition::onSoundChannelComplete;
    // The handler holds its playback, and ignores the end of a channel whose playback has been
    // stopped or replaced.
    playback->channel->completed->addOnce(this, [this, handler, playback] {
        if (_playback == playback)
            (this->*handler)(playback);
    });
}

void SoundDefinition::onSoundChannelCompleteLoopMode(const Ref<SoundPlayback>& playback)
{
    if (logsSteps())
        logger.debug("Role: {0}, onSoundChannelCompleteLoopMode     loops={1}  isVolumeTweenRunning={2}", role,
            playback->loops, bool(playback->fade));
    if (notifyAspect<"SoundDefinition.onSoundChannelCompleteLoopMode.before">(this))
        return;
    // Carry the volume over, because a fade or setFactor() may have changed it since the start.
    double volume = playback->channel->volume();
    // The pass from the middle was the first one. With loops = 3, the new channel gets 2 and
    // starts at the sound's own beginning. A running fade goes on with this channel, because it
    // reads playback->channel at each step.
    playback->channel = _sound ? _sound->play(_nativeOffset, playback->loops - 1, volume) : nullptr;
    if (logsSteps())
        logger.debug("Role: {0}, onSoundChannelCompleteLoopMode => playing again - _soundChannel={1}  volume={2}", role,
            playback->channel, volume);
    if (notifyAspect<"SoundDefinition.repeatingSound">(this))
        return;
    // One channel plays the remaining passes, so its end is the end of the whole playback.
    if (playback->channel)
        listenTo(playback, false);
    else
        endPlayback();
    notifyAspect<"SoundDefinition.onSoundChannelCompleteLoopMode.after">(this);
}

void SoundDefinition::onSoundChannelComplete(const Ref<SoundPlayback>& playback)
{
    if (logsSteps())
        logger.debug("Role: {0}, onSoundChannelComplete", role);
    if (notifyAspect<"SoundDefinition.onSoundChannelComplete.before">(this))
        return;
    // Only a channel that runs to its end gets here. stop() ends the playback without dispatching
    // playingCompleted.
    if (_playingCompleted)
        _playingCompleted->dispatchInTurns();
    // A listener may have started the sound again.
    if (_playback == playback) {
        killVolumeTween();
        // Nothing is left to continue, so the next start from the last position begins at 0.
        _lastStoppedPosition = 0;
        endPlayback();
    }
    notifyAspect<"SoundDefinition.onSoundChannelComplete.after">(this);
}

Ref<Signal<>> SoundDefinition::playingCompleted()
{
    // The signal is created when someone first asks for it, and again after disposeSound() has
    // destroyed it.
    if (!_playingCompleted)
        _playingCompleted = make<Signal<>>();
    return _playingCompleted;
}

// ---- Stopping ----

void SoundDefinition::stop(double fadeOutSeconds)
{
    // Without a channel, the position saved by an earlier stop is kept.
    if (!soundChannel())
        return;
    if (logsSteps())
        logger.debug("role: {0}, stop. fadeOutDuration: {1}", role, fadeOutSeconds);
    if (notifyAspect<"SoundDefinition.stop">(this))
        return;
    // End a running fade first, or a fade-in would keep raising the volume while the sound is
    // being stopped.
    killVolumeTween();
    if (fadeOutSeconds == 0)
        stopCompleted();
    else
        fadeOut(fadeOutSeconds);
    notifyAspect<"SoundDefinition.after">(this);
}

void SoundDefinition::stopCompleted()
{
    if (logsSteps())
        logger.debug("role: {0}, stopCompleted", role);
    if (notifyAspect<"SoundDefinition.stopCompleted.before">(this))
        return;
    // Read the position before endPlayback(), which lets go of the channel.
    if (auto channel = soundChannel()) {
        _lastStoppedPosition = channel->position();
        if (logsSteps())
            logger.debug("role: {0}, stopCompleted, saving last position at {1}", role, _lastStoppedPosition);
    }
    endPlayback();
    notifyAspect<"SoundDefinition.stopCompleted.after">(this);
}

void SoundDefinition::fadeOut(double fadeOutSeconds)
{
    if (notifyAspect<"SoundDefinition.doFadeOut.before">(this))
        return;
    // The sound keeps playing during the fade, and _playback stays set. stopCompleted() saves the
    // position and ends it once the volume has come down.
    tweenVolume(fadeOutSeconds, 0.01, {this, &SoundDefinition::stopCompleted});
    // Set this after tweenVolume(), which resets it to false for each new fade. ensurePlaying()
    // uses it to recognise a sound that is about to stop.
    if (_playback)
        _playback->isFadingOut = true;
    notifyAspect<"SoundDefinition.doFadeOut.after">(this);
}

void SoundDefinition::disposeSound()
{
    if (notifyAspect<"SoundDefinition.disposeSound.before">(this))
        return;
    stop();
    // stop() does nothing without a channel, and a script can prevent it, so make sure that the
    // playback ends.
    endPlayback();
    // The next play() searches for the sound by its name again.
    _sound = nullptr;
    _playingCompleted = DestroyUtils::destroy(_playingCompleted);
    notifyAspect<"SoundDefinition.disposeSound.after">(this);
}

// ---- Volume ----

void SoundDefinition::tweenVolume(double durationSeconds, double targetVolume, Function<void()> onCompleteCallback)
{
    auto record = [&] {
        return named("soundDefinition", this, "targetVolume", targetVolume, "onCompleteCallback", onCompleteCallback)();
    };
    if (auto replaced = notifyAspect<"SoundDefinition.tweenVolume.args", Value>(record)) {
        take(*replaced, "targetVolume", targetVolume);
        take(*replaced, "onCompleteCallback", onCompleteCallback);
    }
    if (notifyAspect<"SoundDefinition.tweenVolume.before">(record))
        return;
    if (logsSteps())
        logger.debug(
            "role: {0}, tweenVolume. To Volume: {1}     _soundChannel={2}", role, targetVolume, soundChannel());
    // The callbacks below hold this playback, so they never change the channel of a later one.
    if (auto playback = _playback; playback && playback->channel) {
        killVolumeTween();
        // A script may have kept the earlier fade running.
        playback->killFade();
        // The tween changes the number in the helper, not the channel. Each update then copies it
        // to the channel.
        auto fade = playback->fade = make<VolumeTweenHelper>(playback->channel->volume());
        playback->isFadingOut = false;
        fade->tween = Tween::to(fade, durationSeconds, {{"volume", targetVolume}});
        // The factor is applied at each step: a fade that has reached 0.5 with a factor of 0.4
        // sets the channel to 0.2.
        fade->tween->updated->add(this, [this, playback] {
            if (playback->channel && playback->fade)
                playback->channel->setVolume(playback->fade->volume * _factor);
        });
        fade->tween->completed->add(
            this, [this, playback, onCompleteCallback] { onVolumeTweened(playback, onCompleteCallback); });
    }
    notifyAspect<"SoundDefinition.tweenVolume.after">(record);
}

void SoundDefinition::onVolumeTweened(const Ref<SoundPlayback>& playback, const Function<void()>& callback)
{
    // Release the fade before the callback, which may start another one. The fade and its tween hold references to each
    // other.
    std::exchange(playback->fade, nullptr)->tween = nullptr;
    if (callback)
        callback();
    notifyAspect<"SoundDefinition.onTweenComplete">(this);
}

void SoundDefinition::killVolumeTween()
{
    // Keep the playback in a local variable, because the hook below may replace _playback.
    auto playback = _playback;
    if (!playback || !playback->fade)
        return;
    if (logsSteps())
        logger.debug("role: {0}, killVolumeTween {1}", role, playback->fade);
    if (notifyAspect<"SoundDefinition.killVolumeTween.before">(this))
        return;
    // The channel stays at the volume that the fade has reached.
    playback->killFade();
    notifyAspect<"SoundDefinition.killVolumeTween.after">(this);
}

void SoundDefinition::setFactor(double factor)
{
    if (notifyAspect<"SoundDefinition.setFactor.before">(named("soundDefinition", this, "factor", factor)))
        return;
    // The factor is kept even if nothing is playing. For a channel without a fade, it is
    // multiplied by the base volume: 0.8 with a factor of 0.5 gives 0.4.
    _factor = factor;
    bool isTweening = _playback && _playback->fade;
    if (logsSteps() && soundChannel())
        logger.debug("{0}{1} Sound '{2}' to {3}", Text("Changing Factor of Currently "),
            (isTweening ? "#Tweening#" : "Playing"), role, factor);
    // A running tween uses the new factor in its next step.
    if (!isTweening && soundChannel())
        soundChannel()->setVolume(_volume * factor);
    notifyAspect<"SoundDefinition.setFactor.after">(named("soundDefinition", this, "factor", factor));
}

// Both the sound's own switch and the debug level must be on.
bool SoundDefinition::logsSteps() const { return verbose && logger.isDebugEnabled(); }

// ---- Playing as a task ----

Ref<PlaySoundTask> SoundDefinition::getTask(bool waitForPlaybackComplete)
{
    return make<PlaySoundTask>(this, waitForPlaybackComplete);
}

void PlaySoundTask::executeImpl(Ref<ExecutionContext>)
{
    auto& definition = *_soundDefinition;
    definition.play();
    // Without a channel there is no end to wait for, so complete at once, or the task would never
    // finish.
    if (!waitForPlaybackComplete || !definition.soundChannel()) {
        dispatchComplete();
        return;
    }
    // Wait for `ended` instead of playingCompleted(), because it also comes if the sound is
    // stopped or replaced before its end.
    definition._playback->ended->addOnce(this, &PlaySoundTask::dispatchComplete);
}
