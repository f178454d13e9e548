#pragma once

#include "common/tasks/NoOpTask.h"

// Reminds a tester that the server plays at another date.
// Not built yet: its dialog.
class AlternateNowNotificationTask : public NoOpTask {
    CLASS()
};
