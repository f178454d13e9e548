/*
 * Creates the tournament sounds on first use and plays each one by its linkage name.
 */
#include "v00/ui/slot/tournaments/TournamentSounds.h"

#include "starpak/RaraPakLibrary.h"

Ref<TournamentSounds> TournamentSounds::instance()
{
    if (!_instance)
        _instance = make<TournamentSounds>();
    return _instance;
}

void TournamentSound::play() { RaraPakLibrary::playSoundSafely(_linkage); }
