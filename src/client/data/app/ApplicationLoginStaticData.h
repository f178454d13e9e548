#pragma once

#include "data/app/ApplicationRemoteFile.h"
#include "data/lobby/Room.h"

// What the login's answer would be too long for.
class ApplicationLoginStaticData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<ApplicationRemoteFile> remoteAssetsRoot;
    RECEIVED Ref<List<Ref<Room>>> rooms;
};
