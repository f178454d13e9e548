#pragma once

#include "common/tasks/NoOpTask.h"

// Asks whether the player wants to leave the game. It can't be shown yet.
class ExitPopup : public NoOpTask {
    CLASS()
public:
    virtual void show() { execute(); }
    PROPERTY virtual bool popupVisible() { return false; }
    virtual void popupCloseRequest() {}
};
