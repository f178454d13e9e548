/*
 * Asks to enter a blackjack room at a bet level, adding no fields to CardRoomLoginRequest.
 */
#pragma once

#include "data/cards/CardTableRecords.h"

class BlackjackRoomLoginRequest : public CardRoomLoginRequest {
    CLASS()
public:
    explicit BlackjackRoomLoginRequest(int roomId = 0, double time = 0, double betLevelId = 0)
        : CardRoomLoginRequest(roomId, time, betLevelId)
    {
    }
};
