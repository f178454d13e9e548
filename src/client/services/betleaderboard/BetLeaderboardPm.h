#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponseMessage;
class BetLeaderboardDefinition;
class BetLeaderboardDefinitionResponse;

// Provides the lobby with the bet leaderboards and their prize pools. On a bet leaderboard, players with similar bets
// compete for a prize.
class BetLeaderboardPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The only object of this class, which is created again at every start of the application. Null while the
    // application isn't running.
    static inline Ref<BetLeaderboardPm> instance;

    Ref<List<Ref<BetLeaderboardDefinition>>> getDefinitionsWithRoomId(double roomId) const;
    // These functions return the definition of a leaderboard, the settings that all leaderboards of its kind have in
    // common. They return null if there is none.
    Ref<BetLeaderboardDefinition> getDefinitionById(double definitionId) const;
    Ref<BetLeaderboardDefinition> getDefinitionByProgramName(Text programName) const;
    // Returns the prize pool for players with this bet, or -1 if the leaderboard is unknown.
    double getLeaderboardDefinitionPrizePool(double definitionId, double totalBet) const;
    PROPERTY Ref<Signal<>> definitionsUpdated() const { return _definitionsUpdated; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onDefinitionsResponse(Ref<BetLeaderboardDefinitionResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<List<Ref<BetLeaderboardDefinition>>> _definitions;
    const Ref<Signal<>> _definitionsUpdated = make<Signal<>>();
};
