#pragma once

#include "runtime/Runtime.h"

// Silent while no package has it.
class TournamentSound : public Object {
    CLASS()
public:
    explicit TournamentSound(Text name) : _linkage("com.orvanta.tournaments.sounds." + name) {}
    void play();

private:
    const Text _linkage;
};

// What goes with the three parts of a tournament's introduction.
class TournamentSounds : public Object {
    CLASS()
public:
    PROPERTY static Ref<TournamentSounds> instance();

    const Ref<TournamentSound> Intro1 = make<TournamentSound>("Intro1");
    const Ref<TournamentSound> Intro2 = make<TournamentSound>("Intro2");
    const Ref<TournamentSound> Intro3 = make<TournamentSound>("Intro3");

private:
    static inline Ref<TournamentSounds> _instance;
};
