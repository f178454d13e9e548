#pragma once

// The manor, "Zurezevur" in the catalogue: when a spin wins, all mystery symbols turn out to be the same symbol.

#include "common/tasks/TaskSequence.h"
#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// The mystery symbols on the reels change, behind a puff of smoke, into the one that the result names.
class RevezadirReplaceMysterySymbolTask : public TaskSequence {
    CLASS()
public:
    RevezadirReplaceMysterySymbolTask();
    bool wantsToStart(Ref<ExecutionContext> = nullptr) override { return hasTasks(); }
};

class RevezadirPayoutHelper : public Object {
    CLASS()
public:
    // The paying cells that were a mystery glitter.
    Ref<ITask> getWinTask();
};

class RevezadirRoom : public MechanicRoom {
    CLASS()
public:
    void init() override;
    void destroy() override;

    Ref<RevezadirPayoutHelper> payoutHelper;
};

// Its symbols play on when the show of their win is cut short.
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
