#pragma once

// The machine "Zurezevur": if a spin wins, all mystery symbols change into the same symbol.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// Changes the mystery symbols on the reels into the symbol that the result names, behind a puff of smoke.
class RevezadirReplaceMysterySymbolTask : public TaskSequence {
    CLASS()
public:
    RevezadirReplaceMysterySymbolTask();
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return hasTasks(); }
};

class RevezadirPayoutHelper : public Object {
    CLASS()
public:
    // Returns a task that makes cells glitter if they are part of a win and showed a mystery symbol before.
    Ref<ITask> getWinTask();
};

class RevezadirRoom : public MechanicRoom {
    CLASS()
public:
    void init() override;

    Ref<RevezadirPayoutHelper> payoutHelper;
};

// Shows the results of spins. If the player spins again while a win is displayed, the symbols still finish their
// animation.
class RegularSpinHandlerRevezadir : public MechanicSpinHandler {
    CLASS()
public:
    RegularSpinHandlerRevezadir() : MechanicSpinHandler(MachineSpec::named("Zurezevur")) {}

    Ref<ITask> getAdditionalTasks();

protected:
    Ref<ITask> createFeatureTask() override;
    ExtraTaskSource extraTaskSource() override { return {this, &RegularSpinHandlerRevezadir::getAdditionalTasks}; }
    Ref<ITask> createShowcase(ExtraTaskSource extraTask) override;
    Ref<IPayoutShoggleAnimationFactoryTask> createPayoutFactory() override;
};
