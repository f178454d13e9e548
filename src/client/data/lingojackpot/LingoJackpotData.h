#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// A jackpot that is won by collecting symbols.
// Not built yet: all but the package of its view in the room.
class LingoJackpotData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text roomPakUrl;
};

class LingoJackpotRoomLoginData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<LingoJackpotData> jackpotData;
    RECEIVED Ref<List<Text>> miniGamePakUrls;
    RECEIVED Text symbolSource;
};
