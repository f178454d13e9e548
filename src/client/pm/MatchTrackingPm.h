#pragma once

#include "runtime/Runtime.h"

// Follows the player's matches until they have ended.
// Not built yet: the polling, and telling of their ends.
class MatchTrackingPm : public Object {
    CLASS()
public:
    static inline Ref<MatchTrackingPm> instance;
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy() { instance = nullptr; }

    PROPERTY double runningMatchId() const { return _runningMatchId; }
    PROPERTY void setRunningMatchId(double matchId) { _runningMatchId = matchId; }

private:
    double _runningMatchId = -1;
};
