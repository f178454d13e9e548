#pragma once

#include "runtime/Runtime.h"

// How long server calls wait, in milliseconds. The server sends these values. There is a timeout for each attempt,
// where -1 means no limit, and the time after which the player is told that the program is reconnecting, where 0 or
// less means never.
class OrvixRpcConfiguration : public Object {
    CLASS()
public:
    // The time after which the player is told that the program is reconnecting, in milliseconds.
    static constexpr int DEFAULT_RECONNECTING_TIMEOUT = 5000;
    PROPERTY static Ref<List<int>> DEFAULT_TIMEOUTS() { return make<List<int>>(std::initializer_list<int>{5000}); }

    PROPERTY static Ref<OrvixRpcConfiguration> instance();

    // Sets the timeouts that the server has sent. Those of the attempts are separated by commas. Values that can't be
    // read are replaced with the defaults.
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
