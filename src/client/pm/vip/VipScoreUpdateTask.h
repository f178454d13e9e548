#pragma once

#include "common/tasks/NoOpTask.h"

// Takes over a new VIP score, and celebrates a new level. There are no VIP levels yet.
class VipScoreUpdateTask : public NoOpTask {
    CLASS()
public:
    explicit VipScoreUpdateTask(double /*score*/) {}
};
