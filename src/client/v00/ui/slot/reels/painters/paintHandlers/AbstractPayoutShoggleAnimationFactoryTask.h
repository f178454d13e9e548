#pragma once

#include "v00/ui/slot/reels/painters/paintHandlers/PayoutShoggleTask.h"

class AbstractPayoutShoggleAnimationFactoryTask : public Object, public virtual IPayoutShoggleAnimationFactoryTask {
    CLASS(scriptable)
public:
    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) override;
};

// That of the video machines: the payout's line, its symbols playing their "#Win", and what it pays.
class PayoutLineAnimationFactory : public AbstractPayoutShoggleAnimationFactoryTask {
    CLASS()
public:
    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) override;
};
