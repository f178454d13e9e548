#pragma once

#include "common/tasks/AbstractTask.h"

class PayoutShoggleTask;
class PayoutSpinResultFeature;
class SlotMachinePm;
class SpinResult;
class TaskSequence;
class TimeoutInfo;

// How a machine shows one payout.
class IPayoutShoggleAnimationFactoryTask : public Interface {
    INTERFACE()
    // A new task each time.
    virtual Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) = 0;
};

// Shows the payouts of a spin one at a time, the best one first; if it loops, until it is cancelled. With automatic
// spins it goes through them once at most, and only as long as the win sound plays.
class PayoutShoggleTask : public AbstractTask {
    CLASS()
public:
    PayoutShoggleTask(Ref<SpinResult> spinResult, bool shouldLoop, Ref<IPayoutShoggleAnimationFactoryTask> factory);

    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
    Ref<PayoutSpinResultFeature> getCurrentPayout(int index);
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void playNextWin();
    void playCurrentWin();
    bool shouldPlayNext();
    // Answers whether another pass follows.
    bool afterAllPayoutsWereShown();
    bool shouldStopNow();
    void onPayoutDisplayComplete();
    void onTaskComplete();
    void dispose();

    Ref<List<Ref<PayoutSpinResultFeature>>> _payouts;
    int _currentIndex = -1;
    Ref<TaskSequence> _currentTimeline;
    Ref<SlotMachinePm> _slotPm;
    Ref<IPayoutShoggleAnimationFactoryTask> _factory;
    const bool _shouldLoop;
    // While a pass that took no time would go round for ever.
    bool _isStartingPass = false;
    Ref<TimeoutInfo> _nextPass;
};
