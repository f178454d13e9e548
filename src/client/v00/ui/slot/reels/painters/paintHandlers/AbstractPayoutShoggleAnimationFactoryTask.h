#pragma once

#include "v00/ui/slot/reels/painters/paintHandlers/PayoutShoggleTask.h"

// The base class for the factories with which machines and scripts display a payout. Subclasses must override
// createAnimationTask().
class AbstractPayoutShoggleAnimationFactoryTask : public Object, public virtual IPayoutShoggleAnimationFactoryTask {
    CLASS(scriptable)
public:
    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) override;
};

// Creates the tasks that display a payout on a video machine: they show the payout's line, play the "#Win" animation of
// its symbols, and display the amount.
class PayoutLineAnimationFactory : public AbstractPayoutShoggleAnimationFactoryTask {
    CLASS()
public:
    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) override;
};
