#pragma once

#include "data/dynamiccontent/DynamicAsset.h"

// A fire jackpot as the lobby shows it.
// Not built yet: its rooms and prizes.
class FireJackpotLobbyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<DynamicAsset> dynamicAsset;
};
