#pragma once

#include "runtime/Runtime.h"

class HttpLoad;

// Asks the server for its time and sets the GameClock. Asks again after a slow response, because the slower it is, the
// less exact is the time.
class InitGameClock : public Object {
    CLASS()
public:
    void queryServerTime();

    // How long the last response took, in milliseconds; -1 before the first one.
    PROPERTY int callDuration() const { return _callMs; }
    PROPERTY int tryCount() const { return _tryCount; }

private:
    void onAnswer();
    void onError(Text text);

    Ref<HttpLoad> _loader;
    int _startTime = 0;
    int _callMs = -1;
    int _tryCount = 0;
};
