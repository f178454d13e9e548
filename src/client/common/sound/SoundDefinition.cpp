#include "common/sound/SoundDefinition.h"

#include "common/utils/DestroyUtils.h"
#include "common/utils/FunctionCaller.h"
#include "common/utils/SafeHooks.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/sound/IRaraPakSound.h"

static constinit Log logger(SoundDefinition::record);

// Until it is stopped.
static constexpr int kInfinitely = 9999999;

SoundDefinition::SoundDefinition(Text role, Text linkageName, double volume, Ref<RaraPak> pak)
    : role(role), _pak(pak), _linkageName(linkageName), _volume(volume)
{
}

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
    _soundChannel = soundChannel;
    _pak = pak;
    _linkageName = linkageName;
    if (soundChannel)
        _volume = soundChannel->volume();
    notifyAspectSafely<"SoundDefinition.setData">(this);
}

Ref<SoundDefinition> SoundDefinition::play_(Text linkageName, Text scriptContext)
{
    auto definition = make<SoundDefinition>("Role_" + linkageName, linkageName);
    if (notifyAspectOf<"SoundDefinition.play_">(scriptContext.isNull() ? linkageName : scriptContext, definition))
        return replacedResult<Ref<SoundDefinition>>();
    definition->play();
    return definition;
}

Function<void()> SoundDefinition::playFunction(Text linkageName, Text scriptContext)
{
    return FunctionCaller::create([](Text name, Text context) { play_(name, context); }, {linkageName, scriptContext});
}

// ---- Finding the sound ----

Ref<Sound> SoundDefinition::sound()
{
    if (_sound || notifyAspectSafely<"SoundDefinition.getSound">(this))
        return _sound;
    _nativeOffset = 0;
    try {
        if (auto found = findInPackages()) {
            _sound = found->getSound();
            _nativeOffset = _sound ? found->getStartTime() : 0;
        }
    } catch (const std::exception&) {
        // As if it were missing.
    }
    if (!_sound && logsSteps())
        logger.debug("No sound found for: " + _linkageName);
    return _sound;
}

Ref<IRaraPakSound> SoundDefinition::findInPackages() const
{
    if (!_pak)
        return RaraPakLibrary::getRaraPakSound(_linkageName);
    auto item = _pak->getLinkageItem(_linkageName);
    return item ? _pak->getSoundByLinkage(item->linkageName()) : nullptr;
}

// ---- Playing ----

// A listener's record gives what it has. What is of the wrong kind is reported, and not taken.
template <class T> static void take(const Value& record, const char* name, T& into)
{
    turn([&] {
        auto object = record.toObject();
        if (object && object->hasReflectedProperty(name))
            into = object->getReflectedProperty(name).to<T>();
    });
}

Ref<SoundChannel> SoundDefinition::play(double startTime, int loops, double fadeInDuration, double length)
{
    if (logsSteps())
        logger.debug("role: " + role + ", play. startTime: " + startTime);
    _lastStoppedPosition = -1;
    auto before = _soundChannel;
    stop();
    // A listener may have kept the stop from it.
    leaveChannel();
    auto sound = this->sound();
    if (!sound) {
        setIdle();
        return nullptr;
    }
    killVolumeTween(true);
    // Whoever waited for its end may have played it again just now.
    if (_soundChannel && _soundChannel != before) {
        leaveChannel();
        killVolumeTween();
        _soundChannel->stop();
        TimeoutHelper::clearTimeoutById(std::exchange(_lengthTimeout, 0));
    }
    _playing = true;
    _loops = loops;
    double start = std::max(startTime, 0.);
    start = _nativeOffset + (sound->length() > 0 ? std::fmod(start, sound->length()) : 0);
    double volume = fadeInDuration == 0 ? _volume : 0;

    int toldLoops = loops;
    auto details = [&](bool withHalt) {
        auto record = make<Record>();
        record->set("soundDefinition", Ref(this));
        record->set("startTime", start);
        record->set("loops", toldLoops);
        record->set("fadeInDuration", fadeInDuration);
        record->set("soundLength", length);
        record->set(
            "soundTransform", Ref<Record>(make<Record>(std::initializer_list<Record::Entry>{{"volume", volume}})));
        if (withHalt)
            record->set("halt", false);
        return record;
    };
    if (notifyAspectSafely<"SoundDefinition.play.perform">([&] { return details(true); })) {
        auto replacement = replacedResult();
        bool halt = false;
        take(replacement, "halt", halt);
        if (halt)
            return _soundChannel;
        Value transform;
        take(replacement, "startTime", start);
        take(replacement, "loops", toldLoops);
        take(replacement, "fadeInDuration", fadeInDuration);
        take(replacement, "soundLength", length);
        take(replacement, "soundTransform", transform);
        take(transform, "volume", volume);
    }
    if (notifyAspectSafely<"SoundDefinition.play">([&] { return details(false); }))
        return _soundChannel;

    // From within the sound, only the first pass begins there.
    bool loopMode = start > 0 && loops >= 2;
    if (logsSteps())
        logger.debug("role: " + role + ", loopMode=" + loopMode);
    _soundChannel = sound->play(start, loopMode ? 0 : loops, volume);
    if (!_soundChannel && !_linkageName.isNull()) {
        // Its package has closed it, and may have been loaded again.
        _sound = nullptr;
        if (auto another = this->sound(); another && another != sound)
            _soundChannel = another->play(start, loopMode ? 0 : loops, volume);
    }
    if (auto replaced = safelyReplaced<"SoundDefinition.soundChannelCreated", Ref<SoundChannel>>(this))
        return *replaced;
    if (!_soundChannel) {
        setIdle();
        return nullptr;
    }
    listenTo(_soundChannel, loopMode);
    if (length > 0)
        _lengthTimeout = TimeoutHelper::invokeLater({this, [this] { stop(); }}, length);
    if (fadeInDuration > 0)
        fadeIn(fadeInDuration);
    return _soundChannel;
}

Ref<SoundChannel> SoundDefinition::playInfinitely(double startTime, double fadeInDuration)
{
    return play(startTime, kInfinitely, fadeInDuration);
}

void SoundDefinition::playOrContinueInfinitelyFromLastStoppedPosition(double fadeInDuration)
{
    ensurePlaying(_lastStoppedPosition, fadeInDuration);
}

void SoundDefinition::ensurePlayingInfinitely(double fadeInDuration) { ensurePlaying(0, fadeInDuration); }

void SoundDefinition::ensurePlaying(double startTime, double fadeInDuration)
{
    if (!_playing)
        playInfinitely(startTime, fadeInDuration);
    else if (_volumeTweenHelper && _isFadingOut)
        fadeIn(fadeInDuration);
}

void SoundDefinition::tweenOrPlay(
    double fadeInDuration, bool infinite, bool playFromLastStoppedPosition, double startTime)
{
    auto record = [&] {
        return named("soundDefinition", this, "fadeInDuration", fadeInDuration, "infinite", infinite,
            "playFromLastStoppedPosition", playFromLastStoppedPosition, "startTime", startTime)();
    };
    if (notifyAspectSafely<"SoundDefinition.tweenOrPlay.args">(record)) {
        auto replacement = replacedResult();
        take(replacement, "fadeInDuration", fadeInDuration);
        take(replacement, "infinite", infinite);
        take(replacement, "playFromLastStoppedPosition", playFromLastStoppedPosition);
        take(replacement, "startTime", startTime);
    }
    if (notifyAspectSafely<"SoundDefinition.tweenOrPlay.before">(record))
        return;
    if (_playing) {
        if (logsSteps())
            logger.debug("role: " + role + ", tweenOrPlay, Tween.");
        fadeIn(fadeInDuration);
    } else {
        double start = playFromLastStoppedPosition ? _lastStoppedPosition : startTime;
        if (logsSteps())
            logger.debug("role: " + role + ", tweenOrPlay, Play. from "
                + (playFromLastStoppedPosition ? "Last Stopped Position " : "Start Time") + start);
        play(start, infinite ? kInfinitely : 0, fadeInDuration);
    }
    notifyAspectSafely<"SoundDefinition.tweenOrPlay.after">(this);
}

// ---- The end of a channel ----

void SoundDefinition::listenTo(const Ref<SoundChannel>& channel, bool loopMode)
{
    if (loopMode)
        channel->completed->add({this, &SoundDefinition::onSoundChannelCompleteLoopMode});
    else
        channel->completed->add({this, &SoundDefinition::onSoundChannelComplete});
}

void SoundDefinition::leaveChannel()
{
    if (!_soundChannel)
        return;
    _soundChannel->completed->remove({this, &SoundDefinition::onSoundChannelCompleteLoopMode});
    _soundChannel->completed->remove({this, &SoundDefinition::onSoundChannelComplete});
}

void SoundDefinition::onSoundChannelCompleteLoopMode()
{
    if (logsSteps())
        logger.debug("Role: " + role + ", onSoundChannelCompleteLoopMode     playing=" + _playing + "   loops=" + _loops
            + "  isVolumeTweenRunning=" + bool(_volumeTweenHelper));
    if (!_sound || notifyAspectSafely<"SoundDefinition.onSoundChannelCompleteLoopMode.before">(this))
        return;
    if (_playing && _loops != 0) {
        repeatSound();
        if (notifyAspectSafely<"SoundDefinition.repeatingSound">(this))
            return;
        if (_soundChannel)
            listenTo(_soundChannel, false);
        else
            setIdle();
    } else {
        killVolumeTween();
        stopCompleted();
    }
    notifyAspectSafely<"SoundDefinition.onSoundChannelCompleteLoopMode.after">(this);
}

void SoundDefinition::repeatSound()
{
    leaveChannel();
    double volume = _soundChannel ? _soundChannel->volume() : _volume;
    _soundChannel = _sound->play(_nativeOffset, _loops - 1, volume);
    if (logsSteps())
        logger.debug("Role: " + role + ", onSoundChannelCompleteLoopMode => playing again - _soundChannel="
            + Value(_soundChannel) + "  volume=" + volume);
}

void SoundDefinition::onSoundChannelComplete()
{
    if (logsSteps())
        logger.debug("Role: " + role + ", onSoundChannelComplete");
    if (notifyAspectSafely<"SoundDefinition.onSoundChannelComplete.before">(this))
        return;
    leaveChannel();
    if (!_sound)
        return;
    auto ended = _soundChannel;
    if (_playingCompleted)
        _playingCompleted->dispatchInTurns();
    // A listener may have played it again.
    if (!_soundChannel || _soundChannel == ended) {
        killVolumeTween();
        _lastStoppedPosition = 0;
        setIdle();
    }
    notifyAspectSafely<"SoundDefinition.onSoundChannelComplete.after">(this);
}

Ref<Signal<>> SoundDefinition::playingCompleted()
{
    if (!_playingCompleted)
        _playingCompleted = make<Signal<>>();
    return _playingCompleted;
}

void SoundDefinition::setIdle()
{
    _playing = false;
    _loops = 0;
    _soundChannel = nullptr;
    TimeoutHelper::clearTimeoutById(std::exchange(_lengthTimeout, 0));
    if (_ended)
        _ended->dispatchInTurns();
}

// ---- Stopping ----

void SoundDefinition::stop(double fadeOutDuration)
{
    if (!_soundChannel)
        return;
    if (logsSteps())
        logger.debug("role: " + role + ", stop. fadeOutDuration: " + fadeOutDuration);
    if (notifyAspectSafely<"SoundDefinition.stop">(this))
        return;
    killVolumeTween();
    if (fadeOutDuration == 0)
        stopCompleted();
    else
        fadeOut(fadeOutDuration);
    notifyAspectSafely<"SoundDefinition.after">(this);
}

void SoundDefinition::stopCompleted()
{
    if (logsSteps())
        logger.debug("role: " + role + ", stopCompleted");
    if (notifyAspectSafely<"SoundDefinition.stopCompleted.before">(this))
        return;
    if (_soundChannel) {
        _lastStoppedPosition = _soundChannel->position();
        if (logsSteps())
            logger.debug("role: " + role + ", stopCompleted, saving last position at " + _lastStoppedPosition);
        leaveChannel();
        _soundChannel->stop();
    }
    setIdle();
    notifyAspectSafely<"SoundDefinition.stopCompleted.after">(this);
}

void SoundDefinition::fadeOut(double fadeOutDuration)
{
    if (notifyAspectSafely<"SoundDefinition.doFadeOut.before">(this))
        return;
    tweenVolume(fadeOutDuration, 0.01, {this, &SoundDefinition::stopCompleted});
    _isFadingOut = true;
    notifyAspectSafely<"SoundDefinition.doFadeOut.after">(this);
}

void SoundDefinition::disposeSound()
{
    if (notifyAspectSafely<"SoundDefinition.disposeSound.before">(this))
        return;
    stop();
    leaveChannel();
    _sound = nullptr;
    _soundChannel = nullptr;
    _playingCompleted = DestroyUtils::destroy(_playingCompleted);
    notifyAspectSafely<"SoundDefinition.disposeSound.after">(this);
}

// ---- Volume ----

void SoundDefinition::tweenVolume(double duration, double targetVolume, Function<void()> onCompleteCallback)
{
    auto record = [&] {
        return named("soundDefinition", this, "targetVolume", targetVolume, "onCompleteCallback", onCompleteCallback)();
    };
    if (notifyAspectSafely<"SoundDefinition.tweenVolume.args">(record)) {
        auto replacement = replacedResult();
        take(replacement, "targetVolume", targetVolume);
        take(replacement, "onCompleteCallback", onCompleteCallback);
    }
    if (notifyAspectSafely<"SoundDefinition.tweenVolume.before">(record))
        return;
    if (logsSteps())
        logger.debug("role: " + role + ", tweenVolume. To Volume: " + targetVolume
            + "     _soundChannel=" + Value(_soundChannel));
    if (_soundChannel) {
        killVolumeTween();
        _volumeTweenHelper = make<VolumeTweenHelper>(_soundChannel->volume());
        _isFadingOut = false;
        auto* helper = _volumeTweenHelper.get();
        helper->tween = Tween::to(helper, duration, {{"volume", targetVolume}});
        helper->tween->updated->add({this, [this, helper] {
                                         if (_soundChannel)
                                             _soundChannel->setVolume(helper->volume * _factor);
                                     }});
        helper->tween->completed->add(
            {this, [this, helper, onCompleteCallback] { onVolumeTweened(helper, onCompleteCallback); }});
    }
    notifyAspectSafely<"SoundDefinition.tweenVolume.after">(record);
}

void SoundDefinition::onVolumeTweened(VolumeTweenHelper* helper, const Function<void()>& callback)
{
    // They hold each other.
    helper->tween = nullptr;
    if (callback)
        callback();
    // The callback may have begun another one.
    if (_volumeTweenHelper == helper)
        _volumeTweenHelper = nullptr;
    notifyAspectSafely<"SoundDefinition.onTweenComplete">(this);
}

void SoundDefinition::killVolumeTween(bool complete)
{
    if (!_volumeTweenHelper)
        return;
    if (logsSteps())
        logger.debug("role: " + role + ", killVolumeTween " + Value(_volumeTweenHelper));
    if (notifyAspectSafely<"SoundDefinition.killVolumeTween.before">(this))
        return;
    auto helper = std::exchange(_volumeTweenHelper, nullptr);
    if (auto tween = std::exchange(helper->tween, nullptr))
        complete ? tween->complete() : tween->kill();
    notifyAspectSafely<"SoundDefinition.killVolumeTween.after">(this);
}

void SoundDefinition::setFactor(double factor)
{
    if (notifyAspectSafely<"SoundDefinition.setFactor.before">(named("soundDefinition", this, "factor", factor)))
        return;
    _factor = factor;
    if (logsSteps() && (_volumeTweenHelper || _soundChannel))
        logger.debug(Text("Changing Factor of Currently ") + (_volumeTweenHelper ? "#Tweening#" : "Playing")
            + " Sound '" + role + "' to " + factor);
    // A tween applies it in its next step.
    if (!_volumeTweenHelper && _soundChannel)
        _soundChannel->setVolume(_volume * factor);
    notifyAspectSafely<"SoundDefinition.setFactor.after">(named("soundDefinition", this, "factor", factor));
}

bool SoundDefinition::logsSteps() const { return verbose && logger.isDebugEnabled(); }

// ---- As a task ----

Ref<PlaySoundTask> SoundDefinition::getTask(bool waitForPlaybackComplete)
{
    return make<PlaySoundTask>(this, waitForPlaybackComplete);
}

void PlaySoundTask::executeImpl(Ref<ExecutionContext>)
{
    auto& definition = *_soundDefinition;
    definition.play();
    if (!waitForPlaybackComplete || !definition._soundChannel) {
        dispatchComplete();
        return;
    }
    if (!definition._ended)
        definition._ended = make<Signal<>>();
    definition._ended->addOnce({this, &PlaySoundTask::dispatchComplete});
}
