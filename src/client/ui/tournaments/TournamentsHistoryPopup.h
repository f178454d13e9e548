#pragma once

#include "common/tasks/NoOpTask.h"

// The tournaments that the player has played.
// Not built yet: the popup.
class TournamentsHistoryPopup : public NoOpTask {
    CLASS()
public:
    void show() { execute(); }
};
