#pragma once

#include "data/lobby/RoomLoginResponse.h"
#include "data/videopoker/VideoPokerDealData.h"

class BasicUser;
class PiggyBankSpinData;

// An entry of the pay table. It derives from RoomLoginResponse only because the server sends the same values with it.
class VideoPokerPayTableEntry : public RoomLoginResponse {
    CLASS()
public:
    RECEIVED Ref<VideoPokerPayoff> payoff;
    RECEIVED double multiplier = 0;
};

class VideoPokerRoomLoginResponse : public RoomLoginResponse {
    CLASS()
public:
    // The player's latest game in this room, which can be unfinished.
    RECEIVED Ref<VideoPokerDealData> dealData;
    // How many hands the player plays at the same time.
    RECEIVED int resultHandCount = 0;
    RECEIVED Ref<List<double>> betAmounts;
    RECEIVED Ref<List<Ref<VideoPokerPayTableEntry>>> payTableEntries;
    RECEIVED Ref<BasicUser> user;

    PROPERTY Ref<VideoPokerHand> mainHand() const { return dealData->getMainHand(); }
    PROPERTY int drawRoundsLeft() const { return dealData->drawRoundsLeft; }
    PROPERTY double lastBet() const { return dealData->totalBets; }
    PROPERTY double userScore() const;
    PROPERTY double userBalance() const;
};

class VideoPokerDealResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<VideoPokerDealData> dealData;
    // The player's data after the deal, with the new score and balance.
    RECEIVED Ref<BasicUser> user;
    RECEIVED Ref<List<Ref<PiggyBankSpinData>>> piggyBanks;
};
