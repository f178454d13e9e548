#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Asks the server to let the player into a room. Each kind of game has its own derived class.
class RoomLoginRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit RoomLoginRequest(double roomId = 0, double time = 0) : startTime(time), roomId(toInt32(roomId)), time(time)
    {
    }

    // The time at which the player has asked to enter the room. It is used to measure how long that takes.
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

    // The tournament for which the player enters the room; -1 if there is none.
    SENT int tournamentId;
    SENT double aceTournamentDefinitionId;
    SENT bool vipRoom;
};
