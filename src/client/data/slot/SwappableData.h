#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// The set of symbols that each reel uses. The text has one letter for each reel, such as "B" for "SetB".
class RoomStateSwappableReelsData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text reelsOrder;
};

// A placeholder and the symbol that the player sees instead. The lists of symbols and the results contain the name of
// the placeholder.
class SwappableSymbolData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text swappableSymbolName, visualSymbolName;
};

class ReelStripeSwappableSymbolData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text reelStripeName;
    RECEIVED Ref<List<Ref<SwappableSymbolData>>> swappableSymbolDataList;
};

// For each set of reel symbols, such as "SetB", the symbols that the player sees instead of the placeholders.
class RoomStateSwappableSymbolData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ReelStripeSwappableSymbolData>>> reelStripeSwappableSymbolData;

    // Returns the placeholders and their symbols for the set with this name, or null if there is no such set.
    Ref<ReelStripeSwappableSymbolData> getReelStripeSwappableSymbolDataForName(Text currentReelStripeName) const;
};
