#pragma once

#include "data/app/CommandRequestMessage.h"

class SlotLeaderboardData;

// Bets the last win on the colour of a card.
class DoubleUpSpinRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit DoubleUpSpinRequest(double roomId = 0, bool redCardBet = false, bool vipRoom = false)
        : roomId(roomId), redCardBet(redCardBet), vipRoom(vipRoom)
    {
    }

    SENT double roomId;
    SENT bool redCardBet, vipRoom;
};

// The server's response to a bet on the colour of a card.
class DoubleUpSpinResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // Represents a failed call. Its amounts are NaN.
    PROPERTY static Ref<DoubleUpSpinResponse> RPC_ERROR();

    RECEIVED_AS("win") bool isWin = false;
    RECEIVED double winSoFar = 0, userBalance = 0;
    RECEIVED Ref<SlotLeaderboardData> slotLeaderboardData;

private:
    static inline Ref<DoubleUpSpinResponse> _rpcError;
};
