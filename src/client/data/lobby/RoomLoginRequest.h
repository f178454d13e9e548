#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Asks to enter a room. Each kind of game has its own.
class RoomLoginRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit RoomLoginRequest(double roomId = 0, double time = 0) : startTime(time), roomId(toInt32(roomId)), time(time)
    {
    }

    // When the player asked, for the measuring of the way into the room.
    double startTime;
    SENT int roomId;
    SENT double time;
};

class SlotRoomLoginRequest : public RoomLoginRequest {
    CLASS()
public:
    explicit SlotRoomLoginRequest(double roomId = 0, double tournamentId = 0, double aceTournamentDefinitionId = 0,
        bool vipRoom = false, double time = 0)
        : RoomLoginRequest(roomId, time), tournamentId(toInt32(tournamentId)),
          aceTournamentDefinitionId(aceTournamentDefinitionId), vipRoom(vipRoom)
    {
    }

    // -1 for none.
    SENT int tournamentId;
    SENT double aceTournamentDefinitionId;
    SENT bool vipRoom;
};
