#pragma once

#include "data/videopoker/VideoPokerDealData.h"

// Asks for new cards, either to start a game or to replace the cards that the player doesn't hold.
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
    // The cards that a tester wants to get.
    Ref<VideoPokerHand> hookedHand;

    Ref<JSONObject> toJSONObject() override;
};
