#pragma once

#include "v00/ui/slot/rooms/shared/MachineRegularSpinHandler.h"

// Shows the results of a machine with three mechanical reels.
class MechanicSpinHandler : public MachineRegularSpinHandler {
    CLASS()
public:
    UNLISTED explicit MechanicSpinHandler(const MachineSpec& spec) : MachineRegularSpinHandler(spec) {}

protected:
    double findWinTickupDuration() override;
    Ref<ITask> createBigWin() override;
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;

    // Returns a task that executes `winTask` together with the lights of the cabinet. Machines use it in
    // extraTaskSource().
    Ref<ITask> raceWithFrameAnimation(Ref<ITask> winTask);
};

// Shows the results of a machine with three mechanical reels and free spins of its own.
class DrumSpinHandler : public MechanicSpinHandler {
    CLASS()
public:
    UNLISTED explicit DrumSpinHandler(const MachineSpec& spec) : MechanicSpinHandler(spec) {}

protected:
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;
};
