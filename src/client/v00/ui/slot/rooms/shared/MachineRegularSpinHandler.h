#pragma once

#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"
#include "v00/ui/slot/win/MechanicWinTask.h"

// Shows the result of a spin in a machine's main game: first the steps that its MachineSpec lists for the size of the
// win, then one payout after another.
class MachineRegularSpinHandler : public RegularSpinHandlerBase {
    CLASS()
public:
    UNLISTED explicit MachineRegularSpinHandler(const MachineSpec& spec) : machine(spec, "RegularSpinHandler", *this) {}

protected:
    Ref<TaskSequence> createNonCancellableTasks() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    Ref<TaskSequence> createWinTaskSequence() override;

    // ---- For machines with behaviour of their own ----
    // Returns the task of a feature that only this machine has, or null. It is executed after the match booster and
    // before the level up.
    virtual Ref<ITask> createFeatureTask() { return nullptr; }
    // Adds steps before the message that nothing was won.
    virtual void appendOwnNoWinSteps(Ref<TaskSequence>) {}
    // Adds steps before those that the machine's MachineSpec lists for a win.
    virtual void appendOwnWinSteps(Ref<TaskSequence>) {}
    // Returns the size of the win, by which the steps are chosen.
    virtual Ref<WinScale> scaleOfWinSteps();
    UNLISTED virtual void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step);
    virtual Ref<ITask> createBigWin() = 0;
    // Returns a task that presents the win. `extraTask` creates a task that plays beside each payout; it may be null.
    virtual Ref<ITask> createShowcase(ExtraTaskSource extraTask) = 0;
    virtual Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() = 0;
    virtual ExtraTaskSource extraTaskSource() { return nullptr; }

    // ---- Steps ----
    virtual void playTitleAnimation();
    virtual void playFrameAnimation();
    void playFrameIdleAnimation();
    virtual void showDimmer();

    UNSEEN MachinePart machine;

private:
    UNLISTED Ref<TaskSequence> sequenceNamed(const char* name) const;
};

// Shows the results of a video machine.
class VideoSpinHandler : public MachineRegularSpinHandler {
    CLASS()
public:
    UNLISTED explicit VideoSpinHandler(const MachineSpec& spec) : MachineRegularSpinHandler(spec) {}

protected:
    Ref<ITask> createBigWin() override;
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;
    void playFrameAnimation() override;
};
