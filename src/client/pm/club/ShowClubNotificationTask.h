#pragma once

#include "common/tasks/NoOpTask.h"

// Tells the player what has happened in his club.
// Not built yet: the notifications.
class ShowClubNotificationTask : public NoOpTask {
    CLASS()
};
