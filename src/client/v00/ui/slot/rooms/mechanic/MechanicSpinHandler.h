#pragma once

#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

// What a classic machine shows of a result: the steps that its row has for the size of the win, then one payout after
// another.
class MechanicSpinHandler : public RegularSpinHandlerBase {
    CLASS()
public:
    explicit MechanicSpinHandler(const MachineSpec& spec) : machine(spec, "RegularSpinHandler", *this) {}

protected:
    Ref<TaskSequence> createNonCancellableTasks() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    Ref<TaskSequence> createWinTaskSequence() override;
    double findWinTickupDuration() override;

    // ---- For a machine with more ----
    // After the match booster and before the level up; null for none.
    virtual Ref<ITask> createFeatureTask() { return nullptr; }
    // Before the message that nothing was won.
    virtual void appendOwnNoWinSteps(Ref<TaskSequence>) {}
    // Before the steps of the row.
    virtual void appendOwnWinSteps(Ref<TaskSequence>) {}
    // By which the steps are chosen.
    virtual Ref<WinScale> scaleOfWinSteps();
    UNLISTED virtual void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step);
    // Of what plays beside each payout.
    virtual ExtraTaskSource extraTaskSource() { return nullptr; }
    // Such a task: the lights of the cabinet, and beside them what the machine shows.
    Ref<ITask> raceWithFrameAnimation(Ref<ITask> winTask);
    virtual Ref<ITask> createShowcase(ExtraTaskSource extraTask);
    virtual Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory();

    // ---- Steps ----
    virtual void playTitleAnimation();
    virtual void playFrameAnimation();
    virtual void showDimmer();

    UNSEEN MachinePart machine;

private:
    Ref<TaskSequence> createSequence(bool isNamed, const char* operation) const;
};
