#pragma once

#include "data/cards/CardSuit.h"
#include "data/lobby/RoomLoginRequest.h"

// What blackjack and baccarat have in common, beyond what all tables have.

class TablePlayerData;

class TableCard : public BaseOrvixRPCObject {
    CLASS()
public:
    // From 1 for the ace to 13 for the king.
    RECEIVED int number = 0;
    RECEIVED Ref<CardSuit> suit;

    bool equals(Ref<TableCard> other) const { return other && number == other->number && suit == other->suit; }
    // Of its face in the clip of a card, "#Spade_1". It must have a suit.
    Text faceLabel() const { return "#" + suit->name() + "_" + number; }
};

// One game at the table, as the server sees it.
class CardTableGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double version = 0, gameId = 0, roomId = 0;

    virtual Ref<Enum> status() const = 0;
    virtual bool isCompleted() const = 0;
    virtual std::vector<Ref<TablePlayerData>> seated() const = 0;
    // Null when the player is no longer at the table.
    virtual Ref<TablePlayerData> appUserSeat() const = 0;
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
