#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// How many reels and lines are visible.
class ReelsSnapshotSize : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* DEFAULT_REELS_SNAPSHOT_NAME = "Default";

    RECEIVED Text name;
    RECEIVED int reelCount = 0, lineCount = 0;
};
