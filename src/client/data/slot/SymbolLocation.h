#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class SymbolLocation;
using SymbolLocations = List<Ref<SymbolLocation>>;

// A position on the reels. Both numbers start at 0 in the upper left corner.
class SymbolLocation : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit SymbolLocation(int reel = 0, int line = 0) : reel(reel), line(line) {}

    WIRE int reel, line;

    bool equals(Value other) const;
    bool equalsTo(int reel, int line) const { return this->reel == reel && this->line == line; }
    PROPERTY int hashCode() const { return computeHashCode(reel, line); }
    static int computeHashCode(int reel, int line) { return toInt32(reel * 1000.0 + line); }
    // Whether the list contains this position.
    bool isAmong(Ref<SymbolLocations> locations) const;

    Ref<SymbolLocations> asVector();
    static Ref<SymbolLocations> toVector(Ref<ListBase> array);
    // Returns a new list with the same objects.
    static Ref<SymbolLocations> cloneVector(Ref<SymbolLocations> locations);
    // Returns the new positions that are not in the list of old ones.
    static Ref<SymbolLocations> filterOldLocations(
        Ref<SymbolLocations> newLocations, Ref<SymbolLocations> oldLocations);

    Text toString() const override;
    Text toStringShort() const;
    // Returns a text that fromDictionaryString can read. This only works for numbers up to 9.
    Text toDictionaryString() const { return toDictionaryString_(reel, line); }
    static Text toDictionaryString_(int reel, int line);
    static Ref<SymbolLocation> fromDictionaryString(Text text);
};
