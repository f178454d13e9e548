#pragma once

#include "common/gui/StageOrientation.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"

class RoomType : public Enum {
    CLASS()
public:
    static Constant<RoomType> SlotMachine, Roulette, Blackjack, VideoPoker, Baccarat;
};

// A game that the player can enter from the lobby.
class Room : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int id = 0;
    RECEIVED Text uniqueName;
    RECEIVED Ref<RoomType> roomType;

    // How it stands on a phone; on a desktop all lie.
    virtual Ref<StageOrientation> getDeviceOrientationByClientType() { return StageOrientation::Landscape; }
};

class SlotRoom : public Room {
    CLASS()
public:
    SlotRoom() { roomType = RoomType::SlotMachine; }
};
