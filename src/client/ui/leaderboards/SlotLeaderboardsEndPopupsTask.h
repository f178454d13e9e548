#pragma once

#include "common/tasks/NoOpTask.h"

// Shows the results of the slot leaderboards that have ended.
// Not built yet: its popups.
class SlotLeaderboardsEndPopupsTask : public NoOpTask {
    CLASS()
};
