#pragma once

#include "common/tasks/NoOpTask.h"

// Connects who was connected before, without a question. It can't yet.
class ConnectToFacebookQuietlyTask : public NoOpTask {
    CLASS()
};
