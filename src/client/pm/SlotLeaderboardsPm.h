#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class ApplicationLoginResponseMessage;
class SlotLeaderboardData;
class SlotLeaderboardDefinition;
class UserSlotLeaderboardsResponse;

// The slot leaderboards and their prize pools, which the lobby shows. A slot leaderboard ranks the players of some slot
// rooms by their spins.
class SlotLeaderboardsPm : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<SlotLeaderboardsPm> instance;

    // Finds a leaderboard's definition by its id. Returns null if the id is unknown.
    Ref<SlotLeaderboardDefinition> getDefinition(double definitionId) const;
    Ref<List<Ref<SlotLeaderboardDefinition>>> getDefinitionsWithRoomId(double roomId) const;
    // Returns the prize pool of the room's first leaderboard, or -1 if it has none.
    double getLeaderboardPrizePool(double roomId) const;
    // Takes over the prize pool that a room has received.
    void updatePrizePool(Ref<SlotLeaderboardData> data);
    PROPERTY Ref<Signal<>> leaderboardsListUpdated() const { return _leaderboardsListUpdated; }

    Ref<BaseOrvixRPCObject> createDataPollingRequest() override;
    HANDLES void onApplicationLoginResponse(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onSlotLeaderboardPrizePoolResponse(Ref<UserSlotLeaderboardsResponse> response);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void startPolling();

    Ref<List<Ref<SlotLeaderboardDefinition>>> _definitions;
    const Ref<Signal<>> _leaderboardsListUpdated = make<Signal<>>();
};
