#pragma once

#include "data/user/User.h"

class ApplicationLoginResponseMessage;
class CoinLedger;
class Economy;
class IApplicationPm;
class LobbyPm;
class PaymentType;
class Room;
class RouletteRoomLoginResponse;
class SlotRoomLoginResponse;
class SpinResponse;
class UpdateBasicUserMessage;
class UpdatedUserBalanceMessage;
class UserXpLevel;

// The signed-in player: score, level and coins. There are two balances. Every rule reads that of the model; the
// screens show one that follows it only when somebody asks, so that a win is not seen before the reels have stopped.
class UserPm : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<UserPm> instance;

    // Null before the application login. It is changed in place.
    Ref<User> user;
    // With it a tester may enter rooms of any level.
    bool testMode = false;

    // The score; whether a spin has just completed a level; whether the display shall stay in the old level.
    const Ref<Signal<double, bool, bool>> userScoreUpdatedSignal = make<Signal<double, bool, bool>>();
    // The shown balance, and the seconds in which to tick up to it.
    const Ref<Signal<double, double>> userBalanceUpdatedSignal = make<Signal<double, double>>();
    const Ref<Signal<>> userIdChangedSignal = make<Signal<>>();

    // ---- Coins. Inside the program they are changed through CoinLedger ----
    PROPERTY Ref<CoinLedger> ledger();
    PROPERTY double userBalanceModel() const { return user ? user->balance : 0; }
    PROPERTY double userBalanceVisual() const { return _userBalanceVisual; }
    // Answers the new balance.
    double addToUserBalance(double delta, bool updateVisualBalance = true);
    void updateUserBalance(double newBalance, bool updateVisualBalance = true);
    void updateModelUserBalance(double newBalance);
    // Tells nobody when the two are equal already.
    void updateVisualBalanceFromModel(double tickupSeconds = 0.5);
    void updateOnlyVisualBalance(double visualAmount, double tickupSeconds = 0);
    void updateUserBalanceFromServer();
    // Tells the lobby's new displays what to show.
    void onBackToLobby();

    // ---- Score and level. The levels are null without a table of them ----
    PROPERTY Ref<Economy> economy() const { return _economy; }
    PROPERTY void setEconomy(Ref<Economy> economy);
    PROPERTY double userScore() const { return _userScore; }
    PROPERTY Ref<UserXpLevel> userXpLevel() const { return _userXpLevel; }
    // Null in the first level.
    PROPERTY Ref<UserXpLevel> userXpPreviousLevel() const { return _userXpPreviousLevel; }
    // Of `userXpLevel`; 0 without one.
    int levelNumber() const;
    // Looked up afresh: the table may have grown.
    Ref<UserXpLevel> getCurrentLevel() { return getXpLevelForScore(_userScore); }
    Ref<UserXpLevel> getXpLevelForScore(double score);
    // 100 beyond the end of the table.
    double currentLevelPercentageComplete();
    bool canEnterMinLevelNumber(int minLevelNumber) const;
    // Null when none opens with it.
    Ref<Room> getRoomOpenOnCurrentLevel();
    void updateVisualUserScore(bool levelAdvancedOnSpin = false, bool forceStayInLevel = false);

    // -1 keeps the score, or the balance. Answers whether the level has changed.
    bool updateUserData(double score, double balance, bool updateVisualUserBalance, bool shouldUpdateVisualUserScore);
    // Shown at once.
    void updateBasicUser(Ref<BasicUser> basicUser);

    // ---- What money buys: the higher the player's level and VIP level, the more ----
    virtual double getCoinsForDollars(double dollars, Ref<PaymentType> paymentType = nullptr, bool roundUp = true);
    double getCoinsForDollarsWithoutSeniority(double dollars);
    double factorizeCoinsByPlayerSeniority(double coins, bool roundUp = true);
    double getPlayerSeniorityFactor();

    // ---- What the server tells ----
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);
    HANDLES void onRoomLoginResponseMessage2(Ref<RouletteRoomLoginResponse> response);
    // Before the slot machine's model hears of it.
    HANDLES_IN_ORDER(0) void onSpinResult(Ref<SpinResponse> spinResponse);
    HANDLES void onUpdateBasicUser(Ref<UpdateBasicUserMessage> message);
    void onUpdateUserBalanceRequest(Ref<UpdatedUserBalanceMessage> message);

private:
    ON_INIT void init();
    ON_DESTROY void destroyByContext();
    void takeScoreAndBalance(Ref<BasicUser> from, bool show);
    void findLevels();

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    INJECT_OPTIONAL Ref<LobbyPm> lobbyPm;
    INJECT_OPTIONAL Ref<IApplicationPm> appPm;

    Ref<CoinLedger> _ledger;
    Ref<Economy> _economy;
    Ref<UserXpLevel> _userXpLevel, _userXpPreviousLevel;
    double _userScore = 0;
    double _userBalanceVisual = 0;
};
