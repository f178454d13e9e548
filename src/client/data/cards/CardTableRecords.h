#pragma once

#include "data/cards/CardSuit.h"
#include "data/lobby/RoomLoginRequest.h"

// What blackjack and baccarat have in common, beyond what all tables have.

class TableCard : public BaseOrvixRPCObject {
    CLASS()
public:
    // From 1 for the ace to 13 for the king.
    RECEIVED int number = 0;
    RECEIVED Ref<CardSuit> suit;

    bool equals(Ref<TableCard> other) const { return other && number == other->number && suit == other->suit; }
};

class CardRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit CardRoomLoginRequest(double roomId = 0, double time = 0, double betLevelId = 0)
        : RoomLoginRequest(roomId, time), betLevelId(betLevelId)
    {
    }

    // 0 leaves the choice to the server.
    double betLevelId;

    Ref<JSONObject> toJSONObject() override
    {
        auto json = RoomLoginRequest::toJSONObject();
        if (betLevelId > 0)
            json->putNumber("betLevelId", betLevelId);
        return json;
    }
};
