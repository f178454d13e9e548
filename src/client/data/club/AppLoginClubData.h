#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class ClubGroup;

class AppLoginClubData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ClubGroup>>> clubGroups;
    // The time at which the player last asked the club for gifts.
    RECEIVED double lastGiftAskingTime = 0;
};
