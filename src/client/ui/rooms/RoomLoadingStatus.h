#pragma once

#include "runtime/Enum.h"

class RoomLoadingStatus : public Enum {
    CLASS()
public:
    static Constant<RoomLoadingStatus> LoadingAssets, AssetsLoaded_BuildingRoom, RoomFullyInitialized;
};
