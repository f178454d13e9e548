/*
 * Keeps one state, play or pause, and tells the listeners when it changes. Both kinds of request
 * go through change(), which ignores a request for the current state. Requests aren't counted:
 * after two pauses, a single idle request lets the sounds play again.
 */
#include "common/sound/GameSoundMixer.h"

#include "HostGame.h"
#include "common/ApplicationRestartSignal.h"
#include "common/utils/AspectHooks.h"

Ref<GameSoundMixer> GameSoundMixer::instance()
{
    // The reference is never deleted, so the mixer stays valid while other static objects are
    // destroyed at exit.
    static auto& mixer = *new Ref(make<GameSoundMixer>());
    return mixer;
}

GameSoundMixer::GameSoundMixer()
{
    // Those who asked for silence are gone after a restart, so play sounds again.
    ApplicationRestartSignal::signal()->add(this, [this] { _currentState = GameSoundsState::Play; });
}

void GameSoundMixer::addListener(Ref<IGameSoundMixerListener> listener)
{
    if (!notifyAspect<"GameSoundMixer.addListener">(listener))
        _listeners->push(listener);
}

void GameSoundMixer::removeListener(Ref<IGameSoundMixerListener> listener)
{
    // This is the same name as in addListener. Scripts rely on it.
    if (!notifyAspect<"GameSoundMixer.addListener">(listener))
        _listeners->remove(listener);
}

void GameSoundMixer::requestPause(Ref<GameSoundMixerSource> source) { change(GameSoundsState::Pause, source); }
void GameSoundMixer::requestIdle(Ref<GameSoundMixerSource> source) { change(GameSoundsState::Play, source); }

void GameSoundMixer::change(Ref<GameSoundsState> state, Ref<GameSoundMixerSource> source)
{
    if (notifyAspect<"GameSoundMixer.change">(state, source) || state == _currentState)
        return;
    // Store the state before calling the listeners, so that they read the new one from
    // currentState().
    _currentState = state;
    auto request = make<GameSoundChangeRequest>(state, source);
    if (notifyAspect<"GameSoundMixer.requestChange">(request))
        return;
    try {
        // Go through a copy, because a listener may add or remove listeners during its call.
        for (auto listener : _listeners->copy())
            listener->onGameSoundChangeRequest(request);
    } catch (const std::exception& error) {
        HostGame::the().showProblem("Could not change GameSoundMixer state " + Error::from(error).message() + "\n"
            + Error::from(error).stackText());
    }
}
