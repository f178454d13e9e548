#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Shows the results like other classic machines, and every win also on the panel above the reels, without waiting for
// it.
class RegularSpinHandlerZivavAVavaDuvire : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerZivavAVavaDuvire() : MechanicSpinHandler(MachineSpec::named("ZivavAVavaDuvire")) {}

protected:
    void appendOwnWinSteps(Ref<TaskSequence> tasks) override;
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;

private:
    // The task that shows the win on the panel. Set only while the sequence for a win is being built.
    Ref<ITask> _ledTask;
};
