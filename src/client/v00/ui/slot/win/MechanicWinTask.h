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

// Gives a new task each time; null is none.
using ExtraTaskSource = Function<Ref<ITask>()>;

// How mechanical reels show payouts: their lines light up, and the very symbols on the reels play their "#Win" in
// frames above them. It lasts until they and the machine's extra task are done, and leaves the reels as they were.
class MechanicWinTask : public AbstractTask {
    CLASS()
public:
    using Payouts = List<Ref<PayoutSpinResultFeature>>;

    // Without payouts, all of the current spin. The lines may be null.
    MechanicWinTask(Ref<Payouts> payouts, Ref<IPaylinesView> paylines, ExtraTaskSource extraTask);

    void cancel() override { uninstall(); }

    // False lets the symbols play on to their end when it is cut short, and leaves them there.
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
    // Null unless it runs.
    Ref<TaskRace> _tasks;
    Ref<ISlotReelsManager> _reels;
    // What it has put into the layer above the reels, and which symbols have lent their clips to that.
    Ref<List<Ref<DisplayObject>>> _painted = make<List<Ref<DisplayObject>>>();
    Ref<Map<Ref<ReelSymbol>, Ref<DisplayObject>>> _lifted = make<Map<Ref<ReelSymbol>, Ref<DisplayObject>>>();
};

// All payouts of the current spin at once, with the machine's lines.
class GenericSymbolsShowcaseTask_Mechanic : public MechanicWinTask {
    CLASS()
public:
    explicit GenericSymbolsShowcaseTask_Mechanic(
        ExtraTaskSource extraTask = nullptr, bool showsFrames = true, bool dimsReels = false);
};

// One payout at a time; of several, each with its amount.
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
