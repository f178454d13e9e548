#pragma once

#include "common/retry/RetryManager.h"

// Asks the player whether to try again, once for all sessions that wait.
class RetryPopup : public Object {
    CLASS()
public:
    // Shows the question, with a way to give up or without; a RetryQuestion. As long as there is no such view nobody is
    // asked, and sessions try again by themselves.
    static inline Function<void(bool withCancel)> view;

    static bool isOpen() { return bool(_answered); }
    static void ask(bool withCancel, RetryCallback answered);
    // The player's choice.
    static void answer(Ref<RetryResponse> response);
    static void stopAsking(RetryCallback answered);

private:
    static inline Ref<Signal<Ref<RetryResponse>>> _answered;
};
