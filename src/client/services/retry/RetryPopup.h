#pragma once

#include "common/retry/RetryManager.h"

// Asks the player whether to try again after a network failure, once for all retry sessions that are waiting.
class RetryPopup : public Object {
    CLASS()
public:
    // Shows the question, with or without a button to cancel. Set by RetryQuestion::install(). While it is null, nobody
    // is asked, and sessions try again automatically.
    static inline Function<void(bool withCancel)> view;

    static bool isOpen() { return bool(_answered); }
    static void ask(bool withCancel, RetryCallback answered);
    // Passes the player's choice on to the retry sessions.
    static void answer(Ref<RetryResponse> response);
    static void stopAsking(RetryCallback answered);
    // Dispatched if the question needs no answer any more because the calls that failed have ended. Each question has a
    // signal of its own.
    static Ref<Signal<>> withdrawn() { return _withdrawn; }

private:
    // The listeners who wait for the answer. Null while no question is open.
    static inline Ref<Signal<Ref<RetryResponse>>> _answered;
    static inline Ref<Signal<>> _withdrawn;
};
