#pragma once

#include "common/tasks/NoOpTask.h"

class SpinResult;

// Plays the booster wheel of a contest.
// Not built yet: the wheel; it never starts.
class MatchBoosterFeatureTask : public NoOpTask {
    CLASS()
public:
    explicit MatchBoosterFeatureTask(Ref<SpinResult>) {}
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return false; }
};
