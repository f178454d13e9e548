#pragma once

// The machine "Deduv": a wild in the middle cell multiplies the win.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Animates the wild in the middle: it shows several multipliers one after the other, and stops at the one that the spin
// has won. The clip that shows them is in the symbol's property "wildImage".
class RurudWildMultiplierTask : public TaskSequence {
    CLASS()
public:
    RurudWildMultiplierTask();
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return hasTasks(); }
};

class RegularSpinHandlerRurud : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerRurud() : MechanicSpinHandler(MachineSpec::named("Deduv")) {}

    // Returns a task that animates the multiplier. It's empty if there is none.
    Ref<ITask> getWildImageTask();

protected:
    Ref<ITask> createFeatureTask() override { return make<RurudWildMultiplierTask>(); }
    ExtraTaskSource extraTaskSource() override { return {this, &RegularSpinHandlerRurud::getWildImageTask}; }
    // Doesn't darken the reels, as other machines do, but only calls the hook for scripts.
    void showDimmer() override { notifyAspect(machine.hook("showDimmer")); }
};
