#pragma once

#include "common/tasks/AbstractTask.h"

class PayoutShoggleTask;
class PayoutSpinResultFeature;
class SlotMachinePm;
class SpinResult;
class TaskSequence;
class TimeoutInfo;

// Creates the task with which a machine displays one payout.
class IPayoutShoggleAnimationFactoryTask : public Interface {
    INTERFACE()
    // Creates a new task that displays the payout with the index `currentIndex`.
    virtual Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) = 0;
};

// Displays the payouts of a spin one at a time, the best one first. If it loops, it repeats them until it is cancelled.
// During automatic spins, it displays them at most once, and only while the win sound plays.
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
    // Returns true if the payouts are to be shown once more.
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
    // True while a round of displaying all payouts starts. If it ends at once, the next round is delayed, because
    // rounds without any duration would repeat endlessly.
    bool _isStartingPass = false;
    Ref<TimeoutInfo> _nextPass;
};
