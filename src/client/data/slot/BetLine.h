#pragma once

#include "data/slot/SymbolLocation.h"

// A line across the reels. Certain combinations of symbols on it pay a win.
class BetLine : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int betLineSequence = 0;
    // The positions that belong to the line, one on each reel.
    RECEIVED Ref<SymbolLocations> symbolLocations = make<SymbolLocations>();

    Ref<SymbolLocations> getSymbolLocations() const { return symbolLocations; }
    int getLineAtReel(int reel) const { return (*symbolLocations)[reel]->line; }
};

class BetLineGroup : public BaseOrvixRPCObject {
    CLASS()
public:
    static constexpr const char* DEFAULT_BET_LINE_GROUP_NAME = "Default";

    RECEIVED Text name;
    RECEIVED Ref<List<Ref<BetLine>>> betLines = make<List<Ref<BetLine>>>();
};
