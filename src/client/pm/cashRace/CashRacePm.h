#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class CashRaceDefinition;
class CashRaceGameAckResponse;
class CashRaceGameData;
class HashMap;
class TaskSequence;

// All cash races, and the games that ended while the player was away. What is not found is null.
class CashRacePm : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "cashRaceFacade";
    static inline Ref<CashRacePm> instance;

    // By the modules, in each run.
    void init();
    void iocDestroy();
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);

    Ref<CashRaceDefinition> getGameDefinition(double gameDefinitionId) const;
    Ref<CashRaceDefinition> getGameDefinitionByProgramName(Text programName) const;
    Ref<List<Ref<CashRaceDefinition>>> getGameDefinitionsByRoomId(double roomId) const;
    // In the place of the one of that id, else at the end.
    void addOrUpdate(Ref<CashRaceDefinition> newDefinition);

    bool hasEndedGames() const { return _endedGames && !_endedGames->isEmpty(); }
    // As the login had them.
    Ref<List<Ref<CashRaceGameData>>> getEndedGames() const { return _endedGames; }

    // The callback is not called after a failure.
    void ackGame(double gameId, Function<void(Ref<CashRaceGameAckResponse>)> onResponse = nullptr);
    // False when it was noted before: each game's prize counts once.
    bool noteAcknowledged(double gameId);
    // Each counts as sent at once.
    void sendLike(double gameId, double userId);
    void likePlayerWin(double gameId, double playerId);

private:
    void appendEndPopups(Ref<TaskSequence> tasks);
    Ref<HashMap> findCashRace(Ref<Array> arguments);

    Ref<List<Ref<CashRaceDefinition>>> _definitions;
    Ref<List<Ref<CashRaceGameData>>> _endedGames;
    const Ref<List<double>> _acknowledgedIds = make<List<double>>();
};
