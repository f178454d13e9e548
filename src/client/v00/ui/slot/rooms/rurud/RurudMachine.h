#pragma once

// The machine "Deduv": a wild in the middle cell multiplies the win.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Lets the wild in the middle run through several multipliers and stop at the one of the result. The symbol keeps the
// clip that shows them in its property "wildImage".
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
    // Only calls the hook for scripts, because this machine doesn't darken the reels.
    void showDimmer() override { notifyAspect(machine.hook("showDimmer")); }
};
