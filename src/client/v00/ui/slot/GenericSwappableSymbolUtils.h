#pragma once

#include "runtime/Runtime.h"

class RoomState;
class SymbolId;

// Makes the placeholder symbols "X1" to "X10" look like the symbols that the room's state assigns to them.
class GenericSwappableSymbolUtils : public Object {
    CLASS()
public:
    // Updates the placeholder symbols of the reel strips that are on the reels now, so that they look as the room's
    // state says. `matrixPostfix` is appended to the names of all symbols.
    static void updateSwappaleSymbolIdInRepository(Text matrixPostfix = "");

private:
    static void putInRepositoryStripName(Ref<RoomState> roomState, Text name, Text matrixPostfix = "");
    static void putInRepository(Ref<SymbolId> symbolId, Ref<SymbolId> swappableSymbolId);
};
