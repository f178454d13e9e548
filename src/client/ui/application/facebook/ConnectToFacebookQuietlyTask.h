#pragma once

#include "common/tasks/NoOpTask.h"

// Connects who was connected before, without a question. Not built yet: the connection; it ends at once.
class ConnectToFacebookQuietlyTask : public NoOpTask {
    CLASS()
};
