#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class EndedRaraJackpotsDataResponse;
class RaraJackpotData;

// The rara jackpots whose results the player has not seen yet.
class RaraJackpotTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<RaraJackpotTrackingPm> instance;

    RaraJackpotTrackingPm() : EndedCompetitionTracker("Jackpot", "RaraJackpot") {}

    // Null when none waits but the ignored one.
    Ref<RaraJackpotData> removeEarliestEndedRaraJackpot();
    void removeRaraJackpotById(double raraJackpotId) { removeById(raraJackpotId); }
    void acknowledgeEndedJackpot(double jackpotId);

    // The one that the room shows, and whose end it will tell itself.
    PROPERTY double ignoreEndedJackpotId() const { return _ignoreEndedJackpotId; }
    PROPERTY void setIgnoreEndedJackpotId(double id) { _ignoreEndedJackpotId = id; }
    void clearIgnoreEndedJackpotId() { _ignoreEndedJackpotId = 0; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedRaraJackpotsDataResponse(Ref<EndedRaraJackpotsDataResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    void checkEndedJackpots(Ref<ListBase> ended) { check(ended); }
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object> item) const override;
    Ref<ITask> createPopupsTask() const override;

    PROPERTY Ref<HashSet2> _allKnownEndedJackpotIds() const { return _knownIds; }
    PROPERTY Ref<List<Ref<Object>>> _endedRaraJackpotToShow() const { return _pending; }
    double _ignoreEndedJackpotId = NaN;
};
