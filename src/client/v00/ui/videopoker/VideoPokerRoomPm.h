#pragma once

#include "v00/ui/videopoker/VideoPokerRoomSignals.h"

class OrvixRPC;
class UserPm;
class VideoPokerHand;
class VideoPokerPayTableEntry;
class VideoPokerRoomLoginResponse;
class XpPromotionPm;

// The hand that a tester has picked: it goes with the next deal request.
class VideoPokerHookHolder : public Object {
    CLASS()
public:
    static inline Ref<VideoPokerHand> hand;
};

// The game in a video-poker room: a deal, and the draws that the server allows. Each is one call, and the controls see
// to it that only one is on its way.
class VideoPokerRoomPm : public Object {
    CLASS()
public:
    // Null outside such a room.
    static inline Ref<VideoPokerRoomPm> instance;
    // In milliseconds, from the request.
    static constexpr int MINIMUM_TIME_BEFORE_SHOWING_RESULT = 500;

    INJECT Ref<VideoPokerRoomSignals> signals;

    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroy();

    // An answer that no game can be played with is an error, and so fails the login.
    HANDLES void onRoomLoginResponse(Ref<VideoPokerRoomLoginResponse> response);
    PROPERTY Ref<VideoPokerRoomLoginResponse> loginResponse() const { return _loginResponse; }
    PROPERTY Ref<List<Ref<VideoPokerPayTableEntry>>> payTableEntries() const { return _payTableEntries; }
    PROPERTY int resultHandCount() const;

    // ---- The bet ----
    // Ascending.
    PROPERTY Ref<List<double>> betAmounts() const { return _betAmounts; }
    PROPERTY int initialBetIndex() const { return _initialBetIndex; }
    PROPERTY double currentTotalBet() const { return _currentTotalBet; }
    void updateBetAmount(double amount) { _currentTotalBet = amount; }
    bool isBetPossible() const;
    // Of the highest bet below the balance, or else the lowest.
    int findIndexToFitUserBalance() const;
    void placeBet();

    // ---- Deals and draws ----
    // False while draws are open.
    PROPERTY bool shouldDeal() const { return _shouldDeal; }
    // Ends with "dealResponseArrived" or "dealFailed".
    void sendDealRequest(double roomId, Ref<List<int>> heldCardIndices);
    PROPERTY Ref<VideoPokerDealResponse> dealResponse() const { return _dealResponse; }

    PROPERTY int levelNumberBeforeSpin() const { return _levelNumberBeforeSpin; }
    PROPERTY int levelNumberAfterSpin() const { return _levelNumberAfterSpin; }
    bool isLevelAdvancedOnLastSpin() const { return _levelNumberBeforeSpin != _levelNumberAfterSpin; }

private:
    int findInitialBetIndex() const;
    // The number of bets when none is.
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
    // The latest.
    Ref<OrvixRPC> _call;
    // From a request until its result is shown, or it is taken back.
    bool _isDealing = false;
    Ref<VideoPokerDealResponse> _dealResponse;
    int dealRequestSendingTime = 0;
    int _levelNumberBeforeSpin = 0, _levelNumberAfterSpin = 0;
    // What the present deal has added ahead of the server.
    int _localExperience = 0;
};
