#pragma once

#include "common/tasks/NoOpTask.h"

// Shows the results of the tournaments that have ended, one by one.
// Not built yet: its popups.
class TournamentEndedPopupsTask : public NoOpTask {
    CLASS()
};
