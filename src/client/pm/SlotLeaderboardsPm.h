#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponseMessage;
class SlotLeaderboardData;
class SlotLeaderboardDefinition;
class UserSlotLeaderboardsResponse;

// The slot leaderboards and their prize pools, for the lobby.
class SlotLeaderboardsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<SlotLeaderboardsPm> instance;

    // Null for an unknown one.
    Ref<SlotLeaderboardDefinition> getDefinition(double definitionId) const;
    Ref<List<Ref<SlotLeaderboardDefinition>>> getDefinitionsWithRoomId(double roomId) const;
    // Of the room's first leaderboard; -1 without one.
    double getLeaderboardPrizePool(double roomId) const;
    // With what a room has heard.
    void updatePrizePool(Ref<SlotLeaderboardData> data);
    PROPERTY Ref<Signal<>> leaderboardsListUpdated() const { return _leaderboardsListUpdated; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onSlotLeaderboardPrizePoolResponse(Ref<UserSlotLeaderboardsResponse> response);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void startPolling();

    Ref<List<Ref<SlotLeaderboardDefinition>>> _definitions;
    const Ref<Signal<>> _leaderboardsListUpdated = make<Signal<>>();
};
