#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponseMessage;
class BetLeaderboardDefinition;
class BetLeaderboardDefinitionResponse;

// The bet leaderboards and their prize pools, for the lobby.
class BetLeaderboardPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<BetLeaderboardPm> instance;

    Ref<List<Ref<BetLeaderboardDefinition>>> getDefinitionsWithRoomId(double roomId) const;
    // Null for an unknown one.
    Ref<BetLeaderboardDefinition> getDefinitionById(double definitionId) const;
    Ref<BetLeaderboardDefinition> getDefinitionByProgramName(Text programName) const;
    // Of the level of that bet; -1 for an unknown leaderboard.
    double getLeaderboardDefinitionPrizePool(double definitionId, double totalBet) const;
    PROPERTY Ref<Signal<>> definitionsUpdated() const { return _definitionsUpdated; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onDefinitionsResponse(Ref<BetLeaderboardDefinitionResponse> response);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    Ref<List<Ref<BetLeaderboardDefinition>>> _definitions;
    const Ref<Signal<>> _definitionsUpdated = make<Signal<>>();
};
