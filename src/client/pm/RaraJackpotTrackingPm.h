#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class EndedRaraJackpotsDataResponse;
class RaraJackpotData;

// The rara jackpots whose results the player has not seen yet. In a rara jackpot, the players of some rooms collect
// stars together until the prize pool is distributed.
class RaraJackpotTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<RaraJackpotTrackingPm> instance;

    RaraJackpotTrackingPm() : EndedCompetitionTracker("Jackpot", "RaraJackpot") {}

    // Removes the jackpot that ended first and returns it. Skips the jackpot of the open room, and returns null if
    // there is no other.
    Ref<RaraJackpotData> removeEarliestEndedRaraJackpot();
    void removeRaraJackpotById(double raraJackpotId) { removeById(raraJackpotId); }
    void acknowledgeEndedJackpot(double jackpotId);

    // The id of the open room's jackpot. Its result is ignored here, because the room shows it itself.
    PROPERTY double ignoreEndedJackpotId() const { return _ignoreEndedJackpotId; }
    PROPERTY void setIgnoreEndedJackpotId(double id) { _ignoreEndedJackpotId = id; }
    void clearIgnoreEndedJackpotId() { _ignoreEndedJackpotId = 0; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedRaraJackpotsDataResponse(Ref<EndedRaraJackpotsDataResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void checkEndedJackpots(Ref<ListBase> ended) { check(ended); }
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object> item) const override;
    Ref<ITask> createPopupsTask() const override;

    PROPERTY Ref<HashSet2> _allKnownEndedJackpotIds() const { return _knownIds; }
    PROPERTY Ref<List<Ref<Object>>> _endedRaraJackpotToShow() const { return _pending; }
    double _ignoreEndedJackpotId = NaN;
};
