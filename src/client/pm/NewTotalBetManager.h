#pragma once

#include "pm/ITotalBetManager.h"

class ApplicationLoginResponse;
class RoomLoginResponse;
class SlotRoomLoginResponse;
class TotalBetDefinition;

// The ladder of bets of all slot rooms. The player's rung is kept between rooms and runs, the player's level may cap
// it, and once a day it rises with the balance. On an empty ladder the bet is 0, and not possible.
class NewTotalBetManager : public Object, public virtual ITotalBetManager {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<NewTotalBetManager> instance;
    // Under it the device keeps the time of the last automatic raise.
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

    // For free spins that were won at another bet: it holds, whatever the cap, until the player's own is restored.
    void setTransientTotalBet(double amount);
    void restoreTotalBet();

    // ---- The ladder ----
    // Ascending.
    void reConfig(Ref<List<double>> betList, bool isCappedByLevel);
    void reConfigByMirtaz();
    double getMinTotalBet();
    // The highest that the player's level allows.
    double getMaxTotalBet();
    int getMaxTotalBetPosition();
    // The lowest for a position that the ladder does not have.
    double getTotalBetForPosition(int position);
    double getTotalBetEqualOrGreater(double bet, double defaultRet);

    // The last automatic raise was a day ago, or never.
    static bool shouldChangeTotalBetNow();

    void onApplicationLoginResponseArrived(Ref<ApplicationLoginResponse> response);
    void onLoadingRoom(Ref<RoomLoginResponse> response);
    void onDestroyRoom();

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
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
    // This device has not been seen to keep a bet, nor has the player been in a room.
    bool firstLoginToRoomEver = true;
    int totalBetPos = 0;
    // -1 for none.
    int transientTotalBetPos = -1;
    Ref<List<double>> totalBetList = make<List<double>>();
    bool maxBetByLevel = true;
};
