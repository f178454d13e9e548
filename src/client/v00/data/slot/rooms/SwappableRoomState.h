/*
 * Stores the symbols of swappable placeholders as names and resolves them on demand. While a state
 * is read, the converter only keeps the text; calling the field, or converting it back to a value,
 * looks the symbol up through SymbolId. The machines' states differ in how many of these symbols
 * they have and whether one may be missing. Rooms with the same set share a base class and add
 * little more than their own CLASS entry.
 */
#pragma once

#include "data/lobby/RoomState.h"
#include "data/slot/SymbolId.h"

// A symbol that a room's state refers to by name. The name is resolved only when the symbol is requested, because the
// state arrives before the machine has registered its symbols. Requesting an unknown name causes an error.
template <bool mayBeAbsent> struct NamedSymbol {
    Text name;
    // With mayBeAbsent, a null name gives null. Without it, even a null name goes to getByName().
    Ref<SymbolId> operator()() const { return mayBeAbsent && name.isNull() ? nullptr : SymbolId::getByName(name); }
};
using SymbolName = NamedSymbol<false>;
using OptionalSymbolName = NamedSymbol<true>;

template <bool mayBeAbsent> struct Converted<NamedSymbol<mayBeAbsent>> {
    static constexpr bool known = true;
    // Resolves the name, so it must not run before the symbols are registered. The result is the
    // symbol and not the text that fromValue() took.
    static Value toValue(const NamedSymbol<mayBeAbsent>& symbol) { return symbol(); }
    // Looks nothing up, which lets a state be read before its symbols exist.
    static NamedSymbol<mayBeAbsent> fromValue(const Value& value) { return {value.to<Text>()}; }
};

// The state of rooms with swappable symbols, which are placeholders that can look like different symbols. It defines
// which symbol each of them shows next.
class SwappableRoomState : public RoomState {
    CLASS(in swappable)
public:
    // Optional, so a room may leave out those it doesn't use and gets null for them.
    RECEIVED OptionalSymbolName swappableSymbolIdMainGame1, swappableSymbolIdMainGame2, swappableSymbolIdMainGame3,
        swappableSymbolIdMainGame4, swappableSymbolIdMainGame5;
    RECEIVED OptionalSymbolName swappableSymbolIdFreeSpins1, swappableSymbolIdFreeSpins2, swappableSymbolIdFreeSpins3,
        swappableSymbolIdFreeSpins4, swappableSymbolIdFreeSpins5;
};

// ---- Machines that have only some of these symbols ----

class OneSwapRoomState : public RoomState {
    CLASS(in swappable)
public:
    // Not optional: the name has to be in the state by the time the symbol is requested.
    RECEIVED SymbolName swappableSymbolId1;
};

class GoldenLionRoomState : public OneSwapRoomState {
    CLASS(in goldenlion)
};

class PeacockRoomState : public OneSwapRoomState {
    CLASS(in peacock)
};

class SwapPerGameRoomState : public RoomState {
    CLASS(in swappable)
public:
    RECEIVED SymbolName swappableSymbolIdMainGame, swappableSymbolIdFreeSpins;
};

class CalamityRoomState : public SwapPerGameRoomState {
    CLASS(in calamity)
};

class EmojiRoomState : public SwapPerGameRoomState {
    CLASS(in emoji)
};

class ManekiRoomState : public SwapPerGameRoomState {
    CLASS(in maneki)
};

class TripleWildGSRoomState : public SwapPerGameRoomState {
    CLASS(in triplewildgs)
};

class TwoSwapsRoomState : public RoomState {
    CLASS(in swappable)
public:
    RECEIVED SymbolName swappableSymbolIdMainGame1, swappableSymbolIdMainGame2;
};

class FiftyXPaysRoomState : public TwoSwapsRoomState {
    CLASS(in fiftyxpays)
};

class HundredXPaysRoomState : public TwoSwapsRoomState {
    CLASS(in hundredxpays)
};

class KingdomsRoomState : public TwoSwapsRoomState {
    CLASS(in kingdoms)
};

class Lightning3RMRoomState : public TwoSwapsRoomState {
    CLASS(in lightning3rm)
};

class TwentyNudgeRoomState : public TwoSwapsRoomState {
    CLASS(in twentynudge)
};

class FourSwapsRoomState : public RoomState {
    CLASS(in swappable)
public:
    RECEIVED SymbolName swappableSymbolIdMainGame1, swappableSymbolIdMainGame2, swappableSymbolIdFreeSpins1,
        swappableSymbolIdFreeSpins2;
};

class CruiseRoomState : public FourSwapsRoomState {
    CLASS(in cruise)
};

class DesertRoomState : public FourSwapsRoomState {
    CLASS(in desert)
};

class HorsesRoomState : public FourSwapsRoomState {
    CLASS(in horses)
};

class LightningRoomState : public FourSwapsRoomState {
    CLASS(in lightning)
};

class MasterRoomState : public FourSwapsRoomState {
    CLASS(in master)
};

class NYC2RoomState : public FourSwapsRoomState {
    CLASS(in nyc2)
};

class SuperFruitRoomState : public FourSwapsRoomState {
    CLASS(in superfruit)
};

class TotemRoomState : public FourSwapsRoomState {
    CLASS(in totem)
};

class ZeusRoomState : public FourSwapsRoomState {
    CLASS(in zeus)
};

class Zeus2RoomState : public FourSwapsRoomState {
    CLASS(in zeus2)
};

// Its two symbols are numbered but not split between main game and free spins.
class BlingRoomState : public RoomState {
    CLASS(in bling)
public:
    RECEIVED SymbolName swappableSymbolId1, swappableSymbolId2;
};

class Dogs2RoomState : public RoomState {
    CLASS(in dogs2)
public:
    // One symbol per kind of play as in SwapPerGameRoomState, but the field names end in 1, so
    // that base doesn't fit.
    RECEIVED SymbolName swappableSymbolIdMainGame1, swappableSymbolIdFreeSpins1;
};
