#pragma once

#include "common/tasks/AbstractTask.h"
#include "starpak/ui/RaraClip.h"

class RaraJackpotSpinResultFeature;
class TaskRace;

// Lets the stars of a spin fly to the jackpot's bar. It completes when their art says so, which may be while they still
// fly, and can't be cancelled.
class RaraJackpotSendStarsToJackpotTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

    // Returns a number of the settings in the art, or 0 if it is missing.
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
    // Of the two legs of a flight.
    Value _firstLeg, _secondLeg;
    // Null once they have arrived.
    Ref<TaskRace> _flights;
};
