#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Every win is also shown on the panel above the reels; nobody waits for that.
class RegularSpinHandlerZivavAVavaDuvire : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerZivavAVavaDuvire() : MechanicSpinHandler(MachineSpec::named("ZivavAVavaDuvire")) {}

protected:
    void appendOwnWinSteps(Ref<TaskSequence> tasks) override;
    UNLISTED void appendWinStep(const Ref<TaskSequence>& tasks, MachineSpec::Step step) override;

private:
    // From the beginning of a win's sequence to the step that starts it.
    Ref<ITask> _ledTask;
};
