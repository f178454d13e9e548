#pragma once

#include "v00/ui/videopoker/VideoPokerRoomSignals.h"

class OrvixRPC;
class UserPm;
class VideoPokerHand;
class VideoPokerPayTableEntry;
class VideoPokerRoomLoginResponse;
class XpPromotionPm;

// Holds the hand that a tester has chosen. It is sent with the next deal.
class VideoPokerHookHolder : public Object {
    CLASS()
public:
    static inline Ref<VideoPokerHand> hand;
};

// The model of a video poker room. A game consists of a deal, and of as many draws as the server allows. Each of them
// is one remote call, and the controls are disabled until the response has arrived.
class VideoPokerRoomPm : public Object {
    CLASS()
public:
    // The current room's instance, or null outside a video poker room.
    static inline Ref<VideoPokerRoomPm> instance;
    // The minimum time from a request until its result is shown, in milliseconds.
    static constexpr int MINIMUM_TIME_BEFORE_SHOWING_RESULT = 500;

    INJECT Ref<VideoPokerRoomSignals> signals;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    // Takes the game's data from the response to the room's login. Throws an error if data is missing, which makes the
    // login fail.
    HANDLES void onRoomLoginResponse(Ref<VideoPokerRoomLoginResponse> response);
    PROPERTY Ref<VideoPokerRoomLoginResponse> loginResponse() const { return _loginResponse; }
    PROPERTY Ref<List<Ref<VideoPokerPayTableEntry>>> payTableEntries() const { return _payTableEntries; }
    PROPERTY int resultHandCount() const;

    // ---- The bet ----
    // The bets from which the player can choose, in ascending order.
    PROPERTY Ref<List<double>> betAmounts() const { return _betAmounts; }
    PROPERTY int initialBetIndex() const { return _initialBetIndex; }
    PROPERTY double currentTotalBet() const { return _currentTotalBet; }
    void updateBetAmount(double amount) { _currentTotalBet = amount; }
    bool isBetPossible() const;
    // Returns the index of the highest bet below the balance, or 0 if there is none.
    int findIndexToFitUserBalance() const;
    void placeBet();

    // ---- Deals and draws ----
    // Returns whether the next request deals new cards. False if the player can still draw.
    PROPERTY bool shouldDeal() const { return _shouldDeal; }
    // Requests cards from the server. Later, the room's signal "dealResponseArrived" or "dealFailed" is dispatched.
    void sendDealRequest(double roomId, Ref<List<int>> heldCardIndices);
    PROPERTY Ref<VideoPokerDealResponse> dealResponse() const { return _dealResponse; }

    PROPERTY int levelNumberBeforeSpin() const { return _levelNumberBeforeSpin; }
    PROPERTY int levelNumberAfterSpin() const { return _levelNumberAfterSpin; }
    bool isLevelAdvancedOnLastSpin() const { return _levelNumberBeforeSpin != _levelNumberAfterSpin; }

private:
    int findInitialBetIndex() const;
    // Returns the index of the lowest bet that is at least this amount, or the number of bets if there is none.
    int firstIndexOfAtLeast(double amount) const;
    void addExperience();
    void onDealResponse(Ref<VideoPokerDealResponse> response);
    void showResult();
    void onDealFailed();
    void onGameFound(Ref<VideoPokerRoomLoginResponse> found);
    void takeBackDeal();

    Ref<UserPm> _userPm;
    Ref<XpPromotionPm> _xpPromotionPm;
    Ref<VideoPokerRoomLoginResponse> _loginResponse;
    Ref<List<Ref<VideoPokerPayTableEntry>>> _payTableEntries;
    Ref<List<double>> _betAmounts;
    int _initialBetIndex = 0;
    double _currentTotalBet = 0;
    bool _shouldDeal = false;
    double _roomId = 0;
    // The last remote call that was sent to the server.
    Ref<OrvixRPC> _call;
    // True from a request until its result is shown or the bet is given back.
    bool _isDealing = false;
    Ref<VideoPokerDealResponse> _dealResponse;
    int dealRequestSendingTime = 0;
    int _levelNumberBeforeSpin = 0, _levelNumberAfterSpin = 0;
    // The experience points that were added for the current deal before the server's answer.
    int _localExperience = 0;
};
