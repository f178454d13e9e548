#pragma once

#include "runtime/Runtime.h"

// Tells the player that something failed. While one is open, others are not shown.
class ErrorPopup : public Object {
    CLASS()
public:
    static void showOnGeneralError(Text message, Function<void()> closeCallback = nullptr);
    // With a button to try again, which calls back.
    static void showOnAppLoginError(Text errorText, bool contactSupportVisible, Function<void()> onClose);
};
