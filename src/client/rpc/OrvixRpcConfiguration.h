#pragma once

#include "runtime/Runtime.h"

// How long server calls wait, as the server wishes: for each attempt, where -1 is without limit, and until the player
// is told that the program reconnects, where 0 or less is never. All in milliseconds.
class OrvixRpcConfiguration : public Object {
    CLASS()
public:
    // Duration in milliseconds.
    static constexpr int DEFAULT_RECONNECTING_TIMEOUT = 5000;
    PROPERTY static Ref<List<int>> DEFAULT_TIMEOUTS() { return make<List<int>>(std::initializer_list<int>{5000}); }

    PROPERTY static Ref<OrvixRpcConfiguration> instance();

    // Attempts are separated by commas. What can't be read counts as the default.
    void init(Text defaultOperationsTimeouts, Text spinRequestsTimeouts, Text defaultReconnectingMessageTimeout,
        Text spinReconnectingMessageTimeout);

    PROPERTY Ref<List<int>> defaultOperationsAttemptTimeouts() const { return _defaultAttempts; }
    PROPERTY Ref<List<int>> spinRequestsAttemptTimeouts() const { return _spinAttempts; }
    PROPERTY int defaultReconnectingMessageTimeout() const { return _defaultReconnecting; }
    PROPERTY int spinReconnectingMessageTimeout() const { return _spinReconnecting; }

private:
    Ref<List<int>> _defaultAttempts = DEFAULT_TIMEOUTS();
    Ref<List<int>> _spinAttempts = DEFAULT_TIMEOUTS();
    int _defaultReconnecting = DEFAULT_RECONNECTING_TIMEOUT;
    int _spinReconnecting = DEFAULT_RECONNECTING_TIMEOUT;
};
