#pragma once

#include "ui/rooms/load/RemoteAsset.h"

class TaskRace;

// Creates the tasks that load the files of a room.
class RoomAssetLoadingHelper : public Object {
    CLASS()
public:
    // Returns a task that loads the files, four at a time. If one that isn't optional fails, the task ends with
    // an error.
    static Ref<TaskRace> createLoadingTask(Text roomName, Ref<RemoteAssets> assets);
    // Returns a task that loads the files, and continues with the others when one fails.
    static Ref<TaskRace> createLazyLoadingTask(Text roomName, Ref<RemoteAssets> assets);
};
