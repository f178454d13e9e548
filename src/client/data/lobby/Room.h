#pragma once

#include "Platform.h"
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
    RECEIVED double id = 0;
    RECEIVED Text uniqueName;
    RECEIVED Ref<StageOrientation> mobileDeviceOrientation;
    RECEIVED Ref<RoomType> roomType;

    // How it stands on this device: a desktop has one way.
    Ref<StageOrientation> getDeviceOrientationByClientType()
    {
        return Platform::current->isCanvasOrWindows() ? StageOrientation::Landscape.ref() : mobileDeviceOrientation;
    }
};

class SlotRoom : public Room {
    CLASS()
};
