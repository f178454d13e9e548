#pragma once

#include "runtime/Runtime.h"

class RoomState;
class SymbolId;

// Gives the placeholders "X1" to "X10" the art of the symbols that the room's state assigns to them.
class GenericSwappableSymbolUtils : public Object {
    CLASS()
public:
    // For the strips that are on the reels now. The postfix is put behind each name of a symbol.
    static void updateSwappaleSymbolIdInRepository(Text matrixPostfix = "");

private:
    static void putInRepositoryStripName(Ref<RoomState> roomState, Text name, Text matrixPostfix = "");
    static void putInRepository(Ref<SymbolId> symbolId, Ref<SymbolId> swappableSymbolId);
};
