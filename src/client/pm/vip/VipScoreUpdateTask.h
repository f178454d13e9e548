#pragma once

#include "common/tasks/AbstractTask.h"

class VipLevelPm;

// Sets the VIP score after a purchase, and celebrates a new level. Does nothing during a VIP boost, which gives the
// player a higher score for a limited time.
class VipScoreUpdateTask : public AbstractTask {
    CLASS()
public:
    explicit VipScoreUpdateTask(double newVipScore);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    double _newVipScore;
    Ref<VipLevelPm> _vipLevelPm;
};
