#pragma once

#include "common/tasks/NoOpTask.h"

// Shows the results of the bet leaderboards that have ended.
// Not built yet: its popups.
class BetLeaderboardsEndPopupsTask : public NoOpTask {
    CLASS()
};
