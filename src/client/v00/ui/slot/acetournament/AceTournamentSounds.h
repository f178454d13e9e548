#pragma once

#include "common/gui/Destroyable.h"

class SoundDefinition;

// A sound with several variants, whose names end with "_1", "_2" ... If there are none, the sound itself is the only
// variant.
class CyclicSoundByLinkage : public Object {
    CLASS()
public:
    explicit CyclicSoundByLinkage(Text linkage);

    // If true, each call plays a random variant. Otherwise they are played in turn.
    bool playRandom = false;
    void play();
    PROPERTY Ref<List<Ref<SoundDefinition>>> soundDefinitions() const { return _soundDefinitions; }

private:
    const Ref<List<Ref<SoundDefinition>>> _soundDefinitions = make<List<Ref<SoundDefinition>>>();
    int _next = 0;
};

// The sounds of an ace tournament. They are created when first used, and released when the player leaves the room.
class AceTournamentSounds : public Object, public virtual Destroyable {
    CLASS()
    // All sounds of the tournament. Must be declared first, because the initializers of the other fields append to this
    // list.
    const Ref<List<Ref<SoundDefinition>>> _all = make<List<Ref<SoundDefinition>>>();

public:
    PROPERTY static Ref<AceTournamentSounds> instance();
    // Destroys the instance if there is one.
    static void destroyInstance();
    void destroy() override;

    const Ref<SoundDefinition> Background = plain("Background");
    const Ref<SoundDefinition> BackgroundOverlay = plain("BackgroundOverlay");
    const Ref<SoundDefinition> TickupEnd = plain("TickupEnd");
    const Ref<SoundDefinition> Welcome = plain("Welcome");
    const Ref<SoundDefinition> JoinClick = plain("JoinClick");
    const Ref<SoundDefinition> EndPopupCollectClick = plain("EndPopupCollectClick");
    const Ref<SoundDefinition> IntroLoop = plain("IntroLoop");
    const Ref<SoundDefinition> BeforeTournamentStartSecs_3 = plain("BeforeTournamentStartSecs_3");
    const Ref<SoundDefinition> BeforeTournamentStartSecs_2 = plain("BeforeTournamentStartSecs_2");
    const Ref<SoundDefinition> BeforeTournamentStartSecs_1 = plain("BeforeTournamentStartSecs_1");
    const Ref<SoundDefinition> BeforeTournamentStartSecs_0 = plain("BeforeTournamentStartSecs_0");
    const Ref<SoundDefinition> CalculatingResults = plain("CalculatingResults");
    const Ref<SoundDefinition> TournamentEndedPopupOutro = plain("TournamentEndedPopupOutro");
    const Ref<SoundDefinition> TournamentEndWin1Place = plain("TournamentEndWin1Place");
    const Ref<SoundDefinition> TournamentEndAnyWin = plain("TournamentEndAnyWin");
    const Ref<SoundDefinition> TournamentEndNoWin = plain("TournamentEndNoWin");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_30 = cyclic("TournamentLastSecs_30");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_15 = cyclic("TournamentLastSecs_15");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_10 = cyclic("TournamentLastSecs_10");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_5 = cyclic("TournamentLastSecs_5");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_4 = cyclic("TournamentLastSecs_4");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_3 = cyclic("TournamentLastSecs_3");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_2 = cyclic("TournamentLastSecs_2");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_1 = cyclic("TournamentLastSecs_1");
    const Ref<CyclicSoundByLinkage> TournamentLastSecs_0 = cyclic("TournamentLastSecs_0");
    const Ref<CyclicSoundByLinkage> FlyingObjectCollect = cyclic("FlyingObjectCollect");
    const Ref<CyclicSoundByLinkage> FlyingObjectOver = cyclic("FlyingObjectOver");
    const Ref<CyclicSoundByLinkage> LowWin = cyclic("LowWin");
    const Ref<CyclicSoundByLinkage> MediumWin = cyclic("MediumWin");
    const Ref<CyclicSoundByLinkage> BigWin = cyclic("BigWin");
    const Ref<CyclicSoundByLinkage> RandomInTournament = cyclic("RandomInTournament");

    // Plays the sound whose name consists of `name`, such as "TournamentLastSecs_", and the number of seconds left.
    // Does nothing if there is no such sound.
    void playCountdown(Text name, double millisecondsLeft);

private:
    Ref<SoundDefinition> plain(Text name);
    Ref<CyclicSoundByLinkage> cyclic(Text name);

    static inline Ref<AceTournamentSounds> _instance;
};
