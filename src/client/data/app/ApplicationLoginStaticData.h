#pragma once

#include "data/app/ApplicationRemoteFile.h"
#include "data/lobby/Room.h"

// The part of the login data that is the same for all players. The client downloads it separately.
class ApplicationLoginStaticData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<ApplicationRemoteFile> remoteAssetsRoot;
    RECEIVED Ref<List<Ref<Room>>> rooms;
};
