#pragma once

#include "common/sound/GameSoundMixerSource.h"

// Whether the game's sounds play or pause.
class GameSoundsState : public Enum {
    CLASS()
public:
    static Constant<GameSoundsState> Play, Pause;
};

// A request to play or pause the game's sounds, and who made it.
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

// An object that plays sounds of the game, and has to pause them on request.
class IGameSoundMixerListener : public Interface {
    INTERFACE()
    virtual void onGameSoundChangeRequest(Ref<GameSoundChangeRequest> request) = 0;
};

// Decides whether the game's own sounds may play, or have to pause for something else such as a video. Objects that
// play sounds listen to it. Only the last request counts, whoever made it.
class GameSoundMixer : public Object {
    CLASS()
public:
    GameSoundMixer();
    // The mixer that the whole process shares.
    PROPERTY static Ref<GameSoundMixer> instance();

    void addListener(Ref<IGameSoundMixerListener> listener);
    void removeListener(Ref<IGameSoundMixerListener> listener);
    void requestPause(Ref<GameSoundMixerSource> source);
    // Lets the sounds play again.
    void requestIdle(Ref<GameSoundMixerSource> source);
    PROPERTY Ref<GameSoundsState> currentState() const { return _currentState; }

private:
    void change(Ref<GameSoundsState> state, Ref<GameSoundMixerSource> source);

    Ref<List<Ref<IGameSoundMixerListener>>> _listeners = make<List<Ref<IGameSoundMixerListener>>>();
    Ref<GameSoundsState> _currentState = GameSoundsState::Play;
};
