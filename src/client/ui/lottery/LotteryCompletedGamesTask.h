#pragma once

#include "common/tasks/NoOpTask.h"

// Shows the draws that were held while the player was away.
// Not built yet: its popups.
class LotteryCompletedGamesTask : public NoOpTask {
    CLASS()
};
