#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What a room begins with.
class RoomLoginResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // That of the request.
    double startTime = NaN;
    // What testers are told when the room opens.
    RECEIVED Ref<List<Text>> validationErrors;
};

class SlotRoomLoginResponse : public RoomLoginResponse {
    CLASS()
};
