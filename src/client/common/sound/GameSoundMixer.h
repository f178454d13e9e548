#pragma once

#include "common/sound/GameSoundMixerSource.h"

class GameSoundsState : public Enum {
    CLASS()
public:
    static Constant<GameSoundsState> Play, Pause;
};

// That the game's sounds shall play or pause from now on, and who asked for it.
class GameSoundChangeRequest : public Object {
    CLASS()
public:
    GameSoundChangeRequest(Ref<GameSoundsState> mode, Ref<GameSoundMixerSource> source)
        : mode(std::move(mode)), source(std::move(source))
    {
    }
    const Ref<GameSoundsState> mode;
    const Ref<GameSoundMixerSource> source;
};

class IGameSoundMixerListener : public Interface {
    INTERFACE()
    virtual void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) = 0;
};

// Whether the game's own sounds may play now, or something else holds the player's ears. Those who have sounds listen;
// the last request counts, whoever it came from.
class GameSoundMixer : public Object {
    CLASS()
public:
    GameSoundMixer();
    // The same for the whole process.
    PROPERTY static Ref<GameSoundMixer> instance();

    void addListener(Ref<IGameSoundMixerListener> listener);
    void removeListener(Ref<IGameSoundMixerListener> listener);
    void requestPause(Ref<GameSoundMixerSource> source);
    void requestIdle(Ref<GameSoundMixerSource> source);
    PROPERTY Ref<GameSoundsState> currentState() const { return _currentState; }

private:
    void change(Ref<GameSoundsState> state, Ref<GameSoundMixerSource> source);

    Ref<List<Ref<IGameSoundMixerListener>>> _listeners = make<List<Ref<IGameSoundMixerListener>>>();
    Ref<GameSoundsState> _currentState = GameSoundsState::Play;
};
