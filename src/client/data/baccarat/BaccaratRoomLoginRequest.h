/*
 * Passes the room, time and bet level to CardRoomLoginRequest and adds no fields itself.
 */
#pragma once

#include "data/cards/CardTableRecords.h"

class BaccaratRoomLoginRequest : public CardRoomLoginRequest {
    CLASS()
public:
    explicit BaccaratRoomLoginRequest(int roomId = 0, double time = 0, double betLevelId = 0)
        : CardRoomLoginRequest(roomId, time, betLevelId)
    {
    }
};
