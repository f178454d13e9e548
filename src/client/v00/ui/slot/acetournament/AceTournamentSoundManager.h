#pragma once

#include "runtime/Runtime.h"

// The sounds of an ace tournament.
// Not built yet: the sounds.
class AceTournamentSoundManager : public Object {
    CLASS()
};
