#pragma once

#include "runtime/Runtime.h"

// A sound of a tournament. Playing it does nothing if no loaded package contains it.
class TournamentSound : public Object {
    CLASS()
public:
    explicit TournamentSound(Text name) : _linkage("com.orvanta.tournaments.sounds." + name) {}
    void play();

private:
    const Text _linkage;
};

// The sounds of tournaments, for the room and for their popups.
class TournamentSounds : public Object {
    CLASS()
public:
    PROPERTY static Ref<TournamentSounds> instance();

    const Ref<TournamentSound> Intro1 = make<TournamentSound>("Intro1");
    const Ref<TournamentSound> Intro2 = make<TournamentSound>("Intro2");
    const Ref<TournamentSound> Intro3 = make<TournamentSound>("Intro3");
    const Ref<TournamentSound> SpinsLeft20 = make<TournamentSound>("SpinsLeft20");
    const Ref<TournamentSound> SpinsLeft10 = make<TournamentSound>("SpinsLeft10");
    const Ref<TournamentSound> SpinsLeft5 = make<TournamentSound>("SpinsLeft5");
    const Ref<TournamentSound> PlayButtonClicked = make<TournamentSound>("PlayButtonClicked");
    const Ref<TournamentSound> UserCompletedTournament = make<TournamentSound>("UserCompletedTournament");
    const Ref<TournamentSound> EndPopupWin1stPlace = make<TournamentSound>("EndPopupWin1stPlace");
    const Ref<TournamentSound> EndPopupWinAny = make<TournamentSound>("EndPopupWinAny");

private:
    static inline Ref<TournamentSounds> _instance;
};
