#pragma once

#include "common/tasks/NoOpTask.h"

// Shows who has won the jackpots that have ended.
// Not built yet: its popups.
class RaraJackpotsEndedPopupsTask : public NoOpTask {
    CLASS()
};
