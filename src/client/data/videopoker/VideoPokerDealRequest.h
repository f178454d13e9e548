#pragma once

#include "data/videopoker/VideoPokerDealData.h"

// Asks for the first deal of a game, or for a draw: the server knows which is due.
class VideoPokerDealRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit VideoPokerDealRequest(double roomId = -1, Ref<List<int>> heldCardIndices = nullptr, double totalBet = -1,
        Ref<VideoPokerHand> hookedHand = nullptr)
        : roomId(roomId), heldCardIndices(heldCardIndices), totalBet(totalBet), hookedHand(hookedHand)
    {
    }

    SENT double roomId;
    SENT Ref<List<int>> heldCardIndices;
    SENT double totalBet;
    // The hand that a tester asks for.
    Ref<VideoPokerHand> hookedHand;

    Ref<JSONObject> toJSONObject() override;
};
