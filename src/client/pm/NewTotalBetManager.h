#pragma once

#include "pm/ITotalBetManager.h"

class ApplicationLoginResponse;
class RoomLoginResponse;
class SlotRoomLoginResponse;
class TotalBetDefinition;

// The player's bet in all slot rooms. It is chosen from a list of amounts, the ladder, and kept between rooms and runs
// of the application. The player's level may limit it, and once a day it rises with the balance. If the ladder is
// empty, the bet is 0 and not possible.
class NewTotalBetManager : public Object, public virtual ITotalBetManager {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<NewTotalBetManager> instance;
    // The key with which the device saves when the bet was last raised automatically.
    static constexpr const char* TOTAL_BET_CHANGED_AUTO = "TotalBetChangedAuto";

    PROPERTY double totalBet() override;
    PROPERTY Ref<Signal<double>> betChanged() override;
    bool isBetPossible() override;

    // ---- Moving ----
    void setTotalBet(double amount) override;
    bool canBetLowerCoins() override;
    bool canBetHigherCoins() override;
    bool changeBetUp() override;
    bool changeBetDown() override;
    void changeToMinBet() override;
    void changeToMaxBet() override;
    void changeBetToFitUserBalance() override;

    // Sets the bet for free spins, which use the bet with which they were won. It applies until restoreTotalBet(), even
    // if it exceeds the limit.
    void setTransientTotalBet(double amount);
    void restoreTotalBet();
    bool isTransientTotalBet() const { return transientTotalBetPos != -1; }

    // ---- The ladder ----
    // Replaces the list of possible bets. The new list must be in ascending order. If isCappedByLevel is true, the
    // player's level limits the bet.
    void reConfig(Ref<List<double>> betList, bool isCappedByLevel);
    void reConfigByMirtaz();
    double getMinTotalBet();
    // Returns the highest bet that the player's level allows.
    double getMaxTotalBet();
    int getMaxTotalBetPosition();
    // Returns the bet at this position in the list of possible bets, or the lowest bet if there is no such position.
    double getTotalBetForPosition(int position);
    double getTotalBetEqualOrGreater(double bet, double defaultRet);

    // Returns whether the bet may be raised automatically now, because that hasn't happened in the last 24 hours.
    static bool shouldChangeTotalBetNow();

    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);
    void onLoadingRoom(Ref<RoomLoginResponse> response);
    void onDestroyRoom();

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext() { instance = nullptr; }
    void chooseLadder(Ref<SlotRoomLoginResponse> response);
    void setTotalBetClosestToValue(double amount, bool transient);
    int positionBeyondCap(double amount) const;
    void changeBetToPos(int position, bool transient = false);
    void changeTotalBetOnAppLogin();
    void changeTotalBetByFactorOfBalanceOnRoomLogin();
    double factorOfBalance() const;

    Ref<TotalBetDefinition> totalBetDefinition;
    Ref<Signal<double>> betChangedSignal = make<Signal<double>>();
    double firstLoginTotalBet = NaN;
    Ref<List<double>> defaultTotalBetList, vipTotalBetList;
    // Whether the player has never been in a slot room. It is also false if the device has a saved bet.
    bool firstLoginToRoomEver = true;
    int totalBetPos = 0;
    // The position of the bet that setTransientTotalBet() has set, or -1.
    int transientTotalBetPos = -1;
    Ref<List<double>> totalBetList = make<List<double>>();
    bool maxBetByLevel = true;
};
