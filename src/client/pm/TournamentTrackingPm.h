#pragma once

#include "pm/EndedCompetitionTracker.h"

class ApplicationLoginResponseMessage;
class EndedTournamentAcknowledgeResponse;
class EndedTournamentsDataResponse;
class TournamentData;

// The tournaments whose results the player has not seen yet.
class TournamentTrackingPm : public EndedCompetitionTracker {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<TournamentTrackingPm> instance;

    TournamentTrackingPm() : EndedCompetitionTracker("Tournament", "Tournaments") {}

    // Removes the tournament that ended first and returns it. Returns null if none is waiting.
    Ref<TournamentData> removeEarliestEndedTournament();
    void markTournamentHasShown(double tournamentId) { markShown(tournamentId); }
    // Tells the server that the player has seen the result, so that it pays the prize. Returns the request, which
    // CoinLedger::credit() needs to credit the prize.
    Ref<BaseOrvixRPCObject> acknowledgeEndedTournament(double tournamentId);

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onEndedTournamentsDataResponse(Ref<EndedTournamentsDataResponse> response);
    // Receives the server's answer when the player has seen a result. Does nothing, because the popup credits the prize
    // when the player collects it.
    HANDLES void onEndedTournamentAcknowledgeResponse(Ref<EndedTournamentAcknowledgeResponse>) {}

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    void checkEndedTournaments(Ref<ListBase> ended) { check(ended); }
    double idOf(Ref<Object> item) const override;
    double closedTimeOf(Ref<Object> item) const override;
    Ref<ITask> createPopupsTask() const override;
    Ref<Signal<>> tick() const override;

    PROPERTY Ref<HashSet2> _allKnownEndedTournamentIds() const { return _knownIds; }
    PROPERTY Ref<List<Ref<Object>>> _endedTournamentsToShow() const { return _pending; }
};
