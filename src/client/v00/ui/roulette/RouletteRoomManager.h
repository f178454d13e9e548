#pragma once

#include "ui/rooms/IRoomManager.h"

class IRouletteMainStage;
class RouletteRoomSignals;

class IRouletteRoomManager : public virtual IRoomManager {
    INTERFACE()
    PROPERTY virtual Ref<RouletteRoomSignals> signals() = 0;
    PROPERTY virtual Ref<IRouletteMainStage> rouletteMainStage() = 0;
};

class RouletteRoomManager : public Object {
    CLASS()
public:
    // The manager of the open roulette room. Null outside a roulette room.
    static inline Ref<IRouletteRoomManager> instance;
};
