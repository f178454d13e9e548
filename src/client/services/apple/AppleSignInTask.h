#pragma once

#include "common/tasks/NoOpTask.h"

// Signs the player in with the account of the phone's maker.
// Not built yet: the sign-in.
class AppleSignInTask : public NoOpTask {
    CLASS()
public:
    static bool isUserAlreadyConnnectedToApple() { return false; }
};
