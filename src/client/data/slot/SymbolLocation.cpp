/*
 * Compares positions by reel and line, builds and filters lists of them, and turns a position into
 * text and back. Single comparisons and searches in lists both go through equalsTo, so separate
 * objects for the same position count as equal. The dictionary text has a marker before each
 * number, which fromDictionaryString searches for.
 */
#include "data/slot/SymbolLocation.h"

#include "HostGame.h"

static constexpr const char* kReelMarker = "REEL_IDENTIFIER";
static constexpr const char* kLineMarker = "LINE_IDENTIFIER";

bool SymbolLocation::equals(Value other) const
{
    // A value of another type becomes null here and therefore counts as unequal.
    auto location = other.as<SymbolLocation>();
    return location && location->equalsTo(reel, line);
}

bool SymbolLocation::isAmong(Ref<SymbolLocations> locations) const
{
    return std::ranges::any_of(locations->items(), [this](auto& other) { return other->equalsTo(reel, line); });
}

Ref<SymbolLocations> SymbolLocation::asVector() { return make<SymbolLocations>(std::vector{Ref(this)}); }

Ref<SymbolLocations> SymbolLocation::toVector(Ref<ListBase> array)
{
    auto locations = make<SymbolLocations>();
    for (int i = 0; i < array->size(); ++i)
        locations->setValueAt(i, array->valueAt(i));
    return locations;
}

Ref<SymbolLocations> SymbolLocation::cloneVector(Ref<SymbolLocations> locations) { return locations->copy(); }

Ref<SymbolLocations> SymbolLocation::filterOldLocations(
    Ref<SymbolLocations> newLocations, Ref<SymbolLocations> oldLocations)
{
    auto added = make<SymbolLocations>();
    // Only the old list is checked, so a position that occurs twice in newLocations is also added
    // twice.
    for (auto location : newLocations)
        if (!location->isAmong(oldLocations))
            added->push(location);
    return added;
}

Text SymbolLocation::toString() const { return Text("SymbolLocation{_reel=") + reel + ",_line=" + line + "}"; }
Text SymbolLocation::toStringShort() const { return Text("_reel_") + reel + "_line_" + line + "_"; }

Text SymbolLocation::toDictionaryString_(int reel, int line)
{
    // fromDictionaryString reads one character after each marker, so reel 12 would come back as
    // reel 1.
    if (reel > 9 || line > 9)
        HostGame::the().showProblem("This function doesn't work with a reel or line number of two digits");
    return Text("_reel_") + kReelMarker + reel + "_line_" + kLineMarker + line + "_";
}

Ref<SymbolLocation> SymbolLocation::fromDictionaryString(Text text)
{
    auto digitAfter = [&](Text marker) {
        int at = text.indexOf(marker);
        // A missing marker gives -1, which the range check rejects together with characters that
        // are not digits.
        int digit = at < 0 ? -1 : text.unitAt(at + marker.length()) - '0';
        if (digit < 0 || digit > 9)
            throw Error("'" + text + "' is not a position on the reels: there is no digit after " + marker);
        return digit;
    };
    return make<SymbolLocation>(digitAfter(kReelMarker), digitAfter(kLineMarker));
}
