#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// From which set each reel takes its strip: a letter a reel, "B" for the strips named "SetB".
class RoomStateSwappableReelsData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text reelsOrder;
};

// A placeholder, and the symbol that it looks like. In strips and results it keeps its own name.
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

// What the placeholders look like, for each set of strips.
class RoomStateSwappableSymbolData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ReelStripeSwappableSymbolData>>> reelStripeSwappableSymbolData;

    // Null when there is none.
    Ref<ReelStripeSwappableSymbolData> getReelStripeSwappableSymbolDataForName(Text currentReelStripeName) const;
};
