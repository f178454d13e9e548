#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class SymbolLocation;
using SymbolLocations = List<Ref<SymbolLocation>>;

// A cell of the visible grid, counted from the top left.
class SymbolLocation : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit SymbolLocation(int reel = 0, int line = 0) : reel(reel), line(line) {}

    WIRE int reel, line;

    bool equals(Value other) const;
    bool equalsTo(int reel, int line) const { return this->reel == reel && this->line == line; }
    PROPERTY int hashCode() const { return computeHashCode(reel, line); }
    static int computeHashCode(int reel, int line) { return toInt32(reel * 1000.0 + line); }
    // Whether the list has a location of the same cell.
    bool isAmong(Ref<SymbolLocations> locations) const;

    Ref<SymbolLocations> asVector();
    static Ref<SymbolLocations> toVector(Ref<ListBase> array);
    // With the same locations.
    static Ref<SymbolLocations> cloneVector(Ref<SymbolLocations> locations) { return locations->copy(); }
    // Those of the new ones whose cells are not among the old ones.
    static Ref<SymbolLocations> filterOldLocations(
        Ref<SymbolLocations> newLocations, Ref<SymbolLocations> oldLocations);

    Text toString() const override;
    Text toStringShort() const;
    // A key that can be read back, as long as reel and line have one digit each.
    Text toDictionaryString() const { return toDictionaryString_(reel, line); }
    static Text toDictionaryString_(int reel, int line);
    static Ref<SymbolLocation> fromDictionaryString(Text text);
};
