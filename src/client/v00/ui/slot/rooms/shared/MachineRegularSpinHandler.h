#pragma once

#include "v00/ui/slot/flow/RegularSpinHandlerBase.h"
#include "v00/ui/slot/rooms/shared/MachinePart.h"

// How a machine shows the result of a spin in its main game.
class MachineRegularSpinHandler : public RegularSpinHandlerBase {
    CLASS()
public:
    UNLISTED explicit MachineRegularSpinHandler(const MachineSpec& spec) : machine(spec, "RegularSpinHandler", *this) {}

protected:
    Ref<TaskSequence> createNonCancellableTasks() override;
    Ref<TaskSequence> createNoWinTaskSequence() override;
    Ref<TaskSequence> createWinTaskSequence() override;

    // ---- For a machine that has more than its row tells ----
    // After those of the features beside the machine.
    virtual void addOwnFeatureTasks(Ref<TaskSequence>) {}
    virtual void addNoWinAnimation(Ref<TaskSequence> tasks);
    virtual void addWinTasks(Ref<TaskSequence> tasks, Ref<WinScale> winScale);

    void addWinSound(Ref<TaskSequence> tasks);

    UNSEEN MachinePart machine;

private:
    UNLISTED Ref<TaskSequence> sequenceNamed(const char* name) const;
    void addVideoWin(Ref<TaskSequence> tasks, Ref<WinScale> winScale);
    void addMechanicWin(Ref<TaskSequence> tasks, Ref<WinScale> winScale);
    void playFrameAnimation();
    void playFrameIdleAnimation();
    void playTitleAnimation();
};
