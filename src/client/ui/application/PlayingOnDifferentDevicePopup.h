#pragma once

#include "runtime/Runtime.h"

// Tells the player that the account is in use on another device.
class PlayingOnDifferentDevicePopup : public Object {
    CLASS()
public:
    // Nothing as long as there are no popups.
    static void showSharedInstance() {}
};
