#pragma once

#include "runtime/Enum.h"

// How far the loading of a room has progressed.
class RoomLoadingStatus : public Enum {
    CLASS()
public:
    static Constant<RoomLoadingStatus> LoadingAssets, AssetsLoaded_BuildingRoom, RoomFullyInitialized;
};
