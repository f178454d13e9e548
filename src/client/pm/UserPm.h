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

// The signed-in player: score, level and coins. There are two balances. The rules of the game use the balance of the
// model. The screens show the visual balance, which only follows when somebody asks for it, so that a win isn't seen
// before the reels have stopped.
class UserPm : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<UserPm> instance;

    // The player's data, or null before the application login. Later answers of the server change the same object.
    Ref<User> user;
    // Whether test players may enter rooms of any level.
    bool testMode = false;

    // Dispatched with the score, whether a spin has just completed a level, and whether the display should stay in the
    // old level.
    const Ref<Signal<double, bool, bool>> userScoreUpdatedSignal = make<Signal<double, bool, bool>>();
    // Dispatched with the balance to show, and the seconds in which to count up to it.
    const Ref<Signal<double, double>> userBalanceUpdatedSignal = make<Signal<double, double>>();
    const Ref<Signal<>> userIdChangedSignal = make<Signal<>>();

    // ---- Coins. The program's own code changes them through CoinLedger ----
    PROPERTY Ref<CoinLedger> ledger();
    PROPERTY double userBalanceModel() const { return user ? user->balance : 0; }
    PROPERTY double userBalanceVisual() const { return _userBalanceVisual; }
    // Adds coins to the player's balance, and returns the new balance.
    double addToUserBalance(double delta, bool updateVisualBalance = true);
    void updateUserBalance(double newBalance, bool updateVisualBalance = true);
    void updateModelUserBalance(double newBalance);
    // Shows the balance of the model. Dispatches nothing if it is shown already.
    void updateVisualBalanceFromModel(double tickupSeconds = 0.5);
    void updateOnlyVisualBalance(double visualAmount, double tickupSeconds = 0);
    void updateUserBalanceFromServer();
    // Shows what the player has now: the balance, even if it hasn't changed, because the lobby has new displays, the
    // score and the VIP level. Called when the player returns to the lobby.
    void onBackToLobby();

    // ---- Score and level. The levels are null if there is no table of levels ----
    PROPERTY Ref<Economy> economy() const { return _economy; }
    PROPERTY void setEconomy(Ref<Economy> economy);
    PROPERTY double userScore() const { return _userScore; }
    PROPERTY Ref<UserXpLevel> userXpLevel() const { return _userXpLevel; }
    // The level below the player's, or null if the player is in the first level.
    PROPERTY Ref<UserXpLevel> userXpPreviousLevel() const { return _userXpPreviousLevel; }
    // Returns the number of the player's level, or 0 if `userXpLevel` is null.
    int levelNumber() const;
    // Finds the level for the player's score. Unlike `userXpLevel`, it takes into account that the table of levels may
    // have grown.
    Ref<UserXpLevel> getCurrentLevel() { return getXpLevelForScore(_userScore); }
    Ref<UserXpLevel> getXpLevelForScore(double score);
    // Returns how much of the current level the player has completed, in percent. Returns 100 if the score is beyond
    // the last level.
    double currentLevelPercentageComplete();
    bool canEnterMinLevelNumber(int minLevelNumber) const;
    // Returns the room that opens with the player's level, or null.
    Ref<Room> getRoomOpenOnCurrentLevel();
    void updateVisualUserScore(bool levelAdvancedOnSpin = false, bool forceStayInLevel = false);
    // The number of the level that was celebrated last, or that the player had at the login. It is lower than
    // levelNumber() until the celebration of a new level begins.
    int celebratedLevelNumber = 0;

    // Sets the player's score and balance. A value of -1 leaves the score or balance as it is. Returns whether the
    // level has changed.
    bool updateUserData(double score, double balance, bool updateVisualUserBalance, bool shouldUpdateVisualUserScore);
    // Updates the player's data and shows the new score and balance.
    void updateBasicUser(Ref<BasicUser> basicUser);

    // ---- Coins for real money. Players with a higher level or VIP level get more ----
    virtual double getCoinsForDollars(double dollars, Ref<PaymentType> paymentType = nullptr, bool roundUp = true);
    double getCoinsForDollarsWithoutSeniority(double dollars);
    double factorizeCoinsByPlayerSeniority(double coins, bool roundUp = true);
    double getPlayerSeniorityFactor();

    // ---- Answers of the server ----
    void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);
    HANDLES void onRoomLoginResponseMessage(Ref<SlotRoomLoginResponse> response);
    HANDLES void onRoomLoginResponseMessage2(Ref<RouletteRoomLoginResponse> response);
    // Takes over the score and balance, before the slot machine's model handles the same answer.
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
