#pragma once

#include "common/tasks/AbstractTask.h"
#include "v00/ui/slot/reels/painters/paintHandlers/AbstractPayoutShoggleAnimationFactoryTask.h"

class Container;
class DisplayObject;
class IPaylinesView;
class ISlotReelsManager;
class PayoutSpinResultFeature;
class RaraClip;
class ReelSymbol;
class SymbolLocation;
class TaskRace;

// Creates an additional task, or returns null if there is none.
using ExtraTaskSource = Function<Ref<ITask>()>;

// Displays payouts on mechanical reels: their lines light up, and the symbols on the reels play their "#Win" animation
// in frames above the reels. The task completes when these animations and the machine's extra task have ended. Then it
// restores the reels.
class MechanicWinTask : public AbstractTask {
    CLASS()
public:
    using Payouts = List<Ref<PayoutSpinResultFeature>>;

    // Creates a task that displays these payouts, or all payouts of the current spin if `payouts` is null. `paylines`
    // may be null.
    MechanicWinTask(Ref<Payouts> payouts, Ref<IPaylinesView> paylines, ExtraTaskSource extraTask);

    void cancel() override { uninstall(); }

    // Whether cancelling the task stops the animations of the symbols. If false, they continue to their end.
    bool shouldStopPlayable = true;
    bool showsFrames = true;
    bool dimsReels = false;
    bool showsAmount = false;
    int firstColorIndex = 0;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

    Ref<IPaylinesView> _paylines;

private:
    void showLines(const Ref<Payouts>& payouts);
    void showSymbol(const Ref<SymbolLocation>& cell);
    void showAmount(const Ref<PayoutSpinResultFeature>& payout);
    void onShown();
    void uninstall();

    Ref<Payouts> _payouts;
    ExtraTaskSource _extraTask;
    // The running animations, and the reels on which they play. Null unless the task is running.
    Ref<TaskRace> _tasks;
    Ref<ISlotReelsManager> _reels;
    // The objects that the task has added to the layer above the reels, and the reel symbols whose clips it has moved
    // there.
    Ref<List<Ref<DisplayObject>>> _painted = make<List<Ref<DisplayObject>>>();
    Ref<Map<Ref<ReelSymbol>, Ref<DisplayObject>>> _lifted = make<Map<Ref<ReelSymbol>, Ref<DisplayObject>>>();
};

// Displays all payouts of the current spin at once, with the machine's lines.
class GenericSymbolsShowcaseTask_Mechanic : public MechanicWinTask {
    CLASS()
public:
    explicit GenericSymbolsShowcaseTask_Mechanic(
        ExtraTaskSource extraTask = nullptr, bool showsFrames = true, bool dimsReels = false);
};

// Creates tasks that display one payout at a time. If there are several payouts, each is displayed with its amount.
class PayoutShoggleAnimationTaskFactory_GenericMechanical : public AbstractPayoutShoggleAnimationFactoryTask {
    CLASS()
public:
    explicit PayoutShoggleAnimationTaskFactory_GenericMechanical(Ref<IPaylinesView> neonPaylines,
        ExtraTaskSource extraTask = nullptr, bool showsFrames = true, bool dimsReels = false);

    Ref<ITask> createAnimationTask(Ref<PayoutShoggleTask> payoutShoggleTask, int currentIndex) override;

    bool shouldStopPlayable = true;

private:
    Ref<IPaylinesView> _neonPaylines;
    ExtraTaskSource _extraTask;
    bool _showsFrames, _dimsReels;
};
