#pragma once

#include "ui/rooms/load/RemoteAsset.h"

class TaskRace;

class RoomAssetLoadingHelper : public Object {
    CLASS()
public:
    // Brings each file as near as it asks, four at a time. The first that fails ends all.
    static Ref<TaskRace> createLoadingTask(Text roomName, Ref<RemoteAssets> assets);
    // One that fails costs only itself.
    static Ref<TaskRace> createLazyLoadingTask(Text roomName, Ref<RemoteAssets> assets);
};
