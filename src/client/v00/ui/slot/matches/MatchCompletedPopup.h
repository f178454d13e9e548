#pragma once

#include "common/tasks/NoOpTask.h"

class MatchData;

// Tells how a match has ended.
// Not built yet: the popup.
class MatchCompletedPopup : public NoOpTask {
    CLASS()
public:
    explicit MatchCompletedPopup(Ref<MatchData>) {}
    void show() { execute(); }
};
