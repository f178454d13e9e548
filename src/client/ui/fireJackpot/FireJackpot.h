#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// What a fire jackpot can pay.
// Not built yet: its kinds, and who qualifies.
class FireJackpotReward : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName, winPopupPakUrl;
    virtual Ref<List<Text>> getLazyLoadingPaks() { return make<List<Text>>(); }
};

// A jackpot of a slot room that is won with symbols of its own.
// Not built yet: all but its packages and its share of the strips.
class FireJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Text programName, roomPakUrl, winPopupPakUrl, roomLoginPopupPakUrl;
    RECEIVED Ref<List<Ref<FireJackpotReward>>> rewards;
    RECEIVED double zedSymbolRatio = 0;
    // Whether its room package comes after the room has opened.
    RECEIVED bool roomPakLazyLoading = false;

    void validateWinPopups() {}
};
