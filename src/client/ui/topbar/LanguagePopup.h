#pragma once

#include "common/tasks/NoOpTask.h"

// Lets the player choose a language. It can't be shown yet.
class LanguagePopup : public NoOpTask {
    CLASS()
};
