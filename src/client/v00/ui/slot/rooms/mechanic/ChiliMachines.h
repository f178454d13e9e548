#pragma once

#include "v00/ui/slot/rooms/mechanic/MechanicRoom.h"
#include "v00/ui/slot/rooms/mechanic/MechanicSpinHandler.h"

// The machines ZuzodOvodi and ZavidER have figures beside the reels, which cheer each payout.

class ChiliPayoutHelper : public Object {
    CLASS()
public:
    // Creates the helper for the figures beside the reels, which cheer each payout: their clip plays "#Win". `clip` may
    // be null.
    explicit ChiliPayoutHelper(Ref<RaraClip> clip) : _clip(std::move(clip)) {}

    Ref<ITask> getWinTask();

private:
    Ref<RaraClip> _clip;
};

class ChiliRoom : public MechanicRoom {
    CLASS()
public:
    void init() override;

    Ref<ChiliPayoutHelper> chiliPayoutHelper;
};

class ChiliSpinHandler : public MechanicSpinHandler {
    CLASS()
public:
    explicit ChiliSpinHandler(const MachineSpec& spec) : MechanicSpinHandler(spec) {}

    Ref<ITask> getAdditionalTasks();

protected:
    ExtraTaskSource extraTaskSource() override { return {this, &ChiliSpinHandler::getAdditionalTasks}; }
    void appendOwnNoWinSteps(Ref<TaskSequence> tasks) override;
    // Animates the jackpot's symbols after a spin without a payout. By default, only calls the hook for scripts.
    virtual void playJackpotSymbols() { notifyAspect(machine.hook("playJackpotSymbols")); }
};
