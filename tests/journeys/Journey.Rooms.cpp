// The steps that many journeys share.

#include "tests/journeys/Journey.h"

// Not built yet: whether a room's spin or round is under way.
bool Journey::isPlaying() { return false; }
