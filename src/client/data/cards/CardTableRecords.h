#pragma once

#include "data/cards/CardSuit.h"
#include "data/lobby/RoomLoginRequest.h"

// What blackjack and baccarat have in common, in addition to what all tables share.

class TablePlayerData;

class TableCard : public BaseOrvixRPCObject {
    CLASS()
public:
    // The card's number, from 1 for an ace to 13 for a king.
    RECEIVED int number = 0;
    RECEIVED Ref<CardSuit> suit;

    bool equals(Ref<TableCard> other) const { return other && number == other->number && suit == other->suit; }
    // Returns the frame that shows this card's face, such as "#Spade_1". The card must have a suit.
    Text faceLabel() const { return "#" + suit->name() + "_" + number; }
};

// A game at the table, as the server has sent it.
class CardTableGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double version = 0, gameId = 0, roomId = 0;

    virtual Ref<Enum> status() const = 0;
    virtual bool isCompleted() const = 0;
    virtual std::vector<Ref<TablePlayerData>> seated() const = 0;
    // Returns the data of the current player, or null if the player has left the table.
    virtual Ref<TablePlayerData> appUserSeat() const = 0;
};

class CardRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit CardRoomLoginRequest(double roomId = 0, double time = 0, double betLevelId = 0)
        : RoomLoginRequest(roomId, time), betLevelId(betLevelId)
    {
    }

    // The id of the bet level at which the player wants to play; 0 lets the server choose.
    double betLevelId;

    Ref<JSONObject> toJSONObject() override
    {
        auto json = RoomLoginRequest::toJSONObject();
        if (betLevelId > 0)
            json->putNumber("betLevelId", betLevelId);
        return json;
    }
};
