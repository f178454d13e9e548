#pragma once

// The orchard, "Deduv" in the catalogue: a wild in the very middle multiplies the win.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// The wild in the middle runs through its multipliers, and stops at that of the result. Its symbol keeps the clip
// that shows this as the property "wildImage".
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

    // Empty without such an image.
    Ref<ITask> getWildImageTask();

protected:
    Ref<ITask> createFeatureTask() override { return make<RurudWildMultiplierTask>(); }
    ExtraTaskSource extraTaskSource() override { return {this, &RegularSpinHandlerRurud::getWildImageTask}; }
    // Only scripts hear of it.
    void showDimmer() override { notifyAspect(machine.hook("showDimmer")); }
};
