#pragma once

#include "runtime/Runtime.h"

class ApplicationLoginResponseMessage;
class RewardClubData;

// The reward clubs that the player has joined. They collect coins for the player every day.
class RewardClubPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<RewardClubPm> instance;

    // Returns the clubs that the player has joined, or null if the login brought none.
    Ref<List<Ref<RewardClubData>>> rewardClubDatas() const { return _clubs; }
    // Finds a club that the player has joined, by its id. Returns null if the player isn't in this club.
    Ref<RewardClubData> getRewardClub(double id) const;
    bool isActive(double rewardClubId) const { return bool(getRewardClub(rewardClubId)); }
    bool hasActiveRewardClubs() const { return _clubs && !_clubs->isEmpty(); }
    // Returns whether any club has coins for the player.
    bool hasPopupsOnAppLogin() const;

    void addOrUpdateRewardClub(double rewardClubId, int daysLeft);
    // Dispatched when the player has joined a club.
    PROPERTY Ref<Signal<>> rewardClubsChanged() const { return _changed; }
    // Asks the server to pay the coins of this club. The data in this class stay the same.
    void claimCoins(double rewardClubId, Function<void()> onPaid = nullptr, Function<void()> onFailure = nullptr);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<List<Ref<RewardClubData>>> _clubs;
    const Ref<Signal<>> _changed = make<Signal<>>();
};
