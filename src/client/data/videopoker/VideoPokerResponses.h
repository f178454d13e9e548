#pragma once

#include "data/lobby/RoomLoginResponse.h"
#include "data/videopoker/VideoPokerDealData.h"

class BasicUser;
class PiggyBankSpinData;

// One row of the pay table. The server gives it the keys of a login too, to no use.
class VideoPokerPayTableEntry : public RoomLoginResponse {
    CLASS()
public:
    RECEIVED Ref<VideoPokerPayoff> payoff;
    RECEIVED double multiplier = 0;
};

class VideoPokerRoomLoginResponse : public RoomLoginResponse {
    CLASS()
public:
    // The player's latest game in this room, which may be unfinished.
    RECEIVED Ref<VideoPokerDealData> dealData;
    // How many hands are played at once.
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
    // With the score and the balance after this deal.
    RECEIVED Ref<BasicUser> user;
    RECEIVED Ref<List<Ref<PiggyBankSpinData>>> piggyBanks;
};
