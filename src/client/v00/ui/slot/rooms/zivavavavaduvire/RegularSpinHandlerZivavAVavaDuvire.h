#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Also shows every win on the panel above the reels, without waiting for it.
class RegularSpinHandlerZivavAVavaDuvire : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerZivavAVavaDuvire() : MechanicSpinHandler(MachineSpec::named("ZivavAVavaDuvire")) {}

protected:
    void appendOwnWinSteps(Ref<TaskSequence> tasks) override;
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;

private:
    // Set while the sequence for a win is built.
    Ref<ITask> _ledTask;
};
