#pragma once

#include "common/tasks/AbstractTask.h"
#include "starpak/ui/RaraClip.h"

class RaraJackpotSpinResultFeature;
class TaskRace;

// Lets the stars that a spin has won fly to the bar that shows how many were collected for the jackpot. The task
// completes when the stars' clip says so, which can be while they are still flying. It can't be cancelled.
class RaraJackpotSendStarsToJackpotTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

    // Reads a number from settings of the art. Returns 0 if it is missing.
    UNLISTED static double numberOf(const Value& settings, const char* key);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    Ref<ITask> createFlight(int index, Point target);
    void onStarsArrived();
    void onTimeIsUp();
    void removeIndicators();

    Ref<RaraJackpotSpinResultFeature> _feature;
    const Ref<List<Ref<RaraClip>>> _indicators = make<List<Ref<RaraClip>>>();
    // The settings for the two parts of the stars' flight.
    Value _firstLeg, _secondLeg;
    // The task that moves the stars. Null after they have arrived.
    Ref<TaskRace> _flights;
};
