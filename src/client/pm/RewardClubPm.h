#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class RewardClubData;

// The player's memberships that gather coins day by day.
class RewardClubPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<RewardClubPm> instance;

    // Null when the login had none.
    Ref<List<Ref<RewardClubData>>> rewardClubDatas() const { return _clubs; }
    // Null for one that the player is not in.
    Ref<RewardClubData> getRewardClub(double id) const;
    bool isActive(double rewardClubId) const { return bool(getRewardClub(rewardClubId)); }
    bool hasActiveRewardClubs() const { return _clubs && !_clubs->isEmpty(); }
    // Whether coins wait in any.
    bool hasPopupsOnAppLogin() const;

    void addOrUpdateRewardClub(double rewardClubId, int daysLeft);
    // When the player has joined one.
    PROPERTY Ref<Signal<>> rewardClubsChanged() const { return _changed; }
    // Asks the server to pay them; nothing changes here.
    void claimCoins(double rewardClubId, Function<void()> onPaid = nullptr, Function<void()> onFailure = nullptr);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    Ref<List<Ref<RewardClubData>>> _clubs;
    const Ref<Signal<>> _changed = make<Signal<>>();
};
