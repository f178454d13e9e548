#pragma once

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"
#include "v00/ui/slot/rooms/shared/MachineRoomManager.h"

class SpinResultFeature;

// A slot machine on which reels that have stopped can move down by a line. Wins are shown on darkened reels, without
// paylines.

// Moves reels that have stopped down by a line, if the result has the feature "Nudge". The feature has a cell on each
// of these reels, and its properties "reel0", "reel1" ... name the symbols that appear at the top. The payouts belong
// to the new symbols, so the task also changes the result.
class RirazuZizodEdazirNudgingReelsAnimationTask : public TaskSequence {
    CLASS()
public:
    explicit RirazuZizodEdazirNudgingReelsAnimationTask(bool isWin) : _isWin(isWin) {}

    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return bool(findNudge()); }
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    static Ref<SpinResultFeature> findNudge();
    void nudgeResult(int reel, Ref<SymbolId> entering);
    Ref<ITask> showArrow(Ref<SymbolLocation> cell);
    Ref<ITask> moveReel(int reel);
    void settle();

    const bool _isWin;
    // The result whose reels are being moved; null if the task isn't running.
    Ref<SpinResult> _result;
    Ref<RaraClip> _arrow;
    // The running step. The sequence doesn't cancel it, because it's created while the sequence runs.
    Ref<ITask> _step;
};

class RirazuZizodEdazirSymbolsShowcaseTask : public MechanicWinTask {
    CLASS()
public:
    RirazuZizodEdazirSymbolsShowcaseTask() : MechanicWinTask(nullptr, nullptr, nullptr) { dimsReels = true; }
};

class RirazuZizodEdazirPayoutShoggleAnimationTaskFactory : public PayoutShoggleAnimationTaskFactory_GenericMechanical {
    CLASS()
public:
    RirazuZizodEdazirPayoutShoggleAnimationTaskFactory()
        : PayoutShoggleAnimationTaskFactory_GenericMechanical(nullptr, nullptr, true, true)
    {
    }
};

class SlotRoomManagerRirazuZizodEdazir : public MechanicRoomManager {
    CLASS()
public:
    SlotRoomManagerRirazuZizodEdazir() : MechanicRoomManager(MachineSpec::named("RirazuZizodEdazir")) {}

protected:
    Ref<ReelSymbolDefinition> createSymbolDefinition(Ref<SymbolId> symbolId, Text linkage, bool isPlain) override;
    Ref<Class> showcaseClass() override { return RirazuZizodEdazirSymbolsShowcaseTask::record().ref(); }
};

class RegularSpinHandlerRirazuZizodEdazir : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerRirazuZizodEdazir() : MechanicSpinHandler(MachineSpec::named("RirazuZizodEdazir")) {}

protected:
    Ref<ITask> createFeatureTask() override { return make<RirazuZizodEdazirNudgingReelsAnimationTask>(isWinSpin()); }
    Ref<ITask> createShowcase(ExtraTaskSource) override { return make<RirazuZizodEdazirSymbolsShowcaseTask>(); }
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override
    {
        return make<RirazuZizodEdazirPayoutShoggleAnimationTaskFactory>();
    }
};
