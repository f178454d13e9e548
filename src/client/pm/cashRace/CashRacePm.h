#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponse;
class CashRaceDefinition;
class CashRaceGameAckResponse;
class CashRaceGameData;
class HashMap;
class TaskSequence;

// All cash races, and the games that have ended while the player was away. In a cash race, groups of players collect
// points with their spins and share a prize pool. The functions return null if there is no such race.
class CashRacePm : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "cashRaceFacade";
    static inline Ref<CashRacePm> instance;

    // Waits for the login, and registers functions for scripts. Called at every start of the application.
    void init();
    void iocDestroy();
    void onApplicationLoginResponse(Ref<ApplicationLoginResponse> response);

    Ref<CashRaceDefinition> getGameDefinition(double gameDefinitionId) const;
    Ref<CashRaceDefinition> getGameDefinitionByProgramName(Text programName) const;
    Ref<List<Ref<CashRaceDefinition>>> getGameDefinitionsByRoomId(double roomId) const;
    // Replaces the definition with the same id or, if there is none, adds it.
    void addOrUpdate(Ref<CashRaceDefinition> newDefinition);

    bool hasEndedGames() const { return _endedGames && !_endedGames->isEmpty(); }
    // Returns the races that have ended while the player was away, as the login has listed them.
    Ref<List<Ref<CashRaceGameData>>> getEndedGames() const { return _endedGames; }

    // Tells the server that the player has seen the end of the game. The callback isn't called if that fails.
    void ackGame(double gameId, Function<void(Ref<CashRaceGameAckResponse>)> onResponse = nullptr);
    // Remembers that the player has seen the end of this game. Returns false if that was known before, because each
    // game pays its prize only once.
    bool noteAcknowledged(double gameId);
    // sendLike() and likePlayerWin() send a like to another player. The like counts as sent at once, before the server
    // has answered.
    void sendLike(double gameId, double userId);
    void likePlayerWin(double gameId, double playerId);

private:
    void appendEndPopups(Ref<TaskSequence> tasks);
    Ref<HashMap> findCashRace(Ref<Array> arguments);

    Ref<List<Ref<CashRaceDefinition>>> _definitions;
    Ref<List<Ref<CashRaceGameData>>> _endedGames;
    const Ref<List<double>> _acknowledgedIds = make<List<double>>();
};
