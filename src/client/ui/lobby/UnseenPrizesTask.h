#pragma once

#include "common/tasks/TaskSequence.h"

// Presents in the lobby what a spin has brought, but the room has not presented: a new level, the completed goals of
// challenges, and mini-games. The server gives the player everything at once, and the room presents it after the reels
// have stopped. If the player leaves the room or accepts a match before that, or if a step fails, this task makes up
// for it.
class UnseenPrizesTask : public TaskSequence {
    CLASS()
public:
    UnseenPrizesTask();
};
