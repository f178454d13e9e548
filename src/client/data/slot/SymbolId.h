#pragma once

#include "data/slot/SymbolType.h"

class Dimension;
class SymbolId;

// A symbol that exists in all slot machines. It converts to its SymbolId, which is created at the first use and never
// deleted.
class BuiltInSymbol {
public:
    constexpr BuiltInSymbol(const char* name, const Constant<SymbolType>& type) : _name(name), _type(&type) {}
    BuiltInSymbol(const BuiltInSymbol& other) : _name(other._name), _type(other._type), _held(&other.ref()) {}

    const Ref<SymbolId>& ref() const { return _held ? *_held : create(); }
    SymbolId* operator->() const;
    operator Ref<SymbolId>() const { return ref(); }
    friend bool operator==(const Ref<SymbolId>& symbol, const BuiltInSymbol& builtIn)
    {
        return symbol == builtIn.ref();
    }

private:
    const Ref<SymbolId>& create() const;

    const char* _name;
    const Constant<SymbolType>* _type;
    mutable const Ref<SymbolId>* _held = nullptr;
};

// A symbol on the reels, identified by the name that the server uses. Each name belongs to a single object within a
// room, so symbols can be compared by their references.
//
// A symbol that covers several positions is called a matrix symbol and has a SymbolId for each of them:
//
//     SymbolId::put(make<SymbolId>("H1.B.0.1", SymbolType::High))->setMatrixData("H1.B", 0, 1);
class SymbolId : public Object {
    CLASS()
public:
    // Creates a symbol. Its type is "Feature" if none is given.
    explicit SymbolId(Text symbolName, Ref<SymbolType> type = nullptr);

    const Text symbolName;
    const Ref<SymbolType> type;
    // The part of the name before the first ".". All variants of a symbol use the same entry of the pay table.
    const Text payTableIdentifier;

    bool equals(Value other) const;
    Text toString() const override { return symbolName; }

    // ---- The symbols of the room ----
    // Replaces the symbol with the same name or, if there is none, adds it.
    static Ref<SymbolId> put(Ref<SymbolId> symbolId);
    static void putDefaults();
    // Returns the symbol with this name. Throws an error if there is none.
    static Ref<SymbolId> getByName(Text name);
    // Returns the symbol with this name, or null if there is none.
    static Ref<SymbolId> findByName(Text name);
    // Returns the symbols in the order in which they were added.
    static Ref<List<Ref<SymbolId>>> getAll();
    static void destroy();
    static Ref<List<Ref<SymbolId>>> toVector(Rest symbols);

    // ---- Matrix symbols. Other symbols count as having a single position ----
    Ref<SymbolId> setMatrixData(Text rootName, int reel, int line);
    bool isMatrixSymbol() const { return !_matrixRootSymbol.isNull(); }
    PROPERTY const Text& matrixRootSymbol() const { return _matrixRootSymbol; }
    PROPERTY int matrixX() const { return _matrixX; }
    PROPERTY int matrixY() const { return _matrixY; }
    Ref<Dimension> getMatrixSize() const;
    int getMatrixWidth() const;
    int getMatrixHeight() const;
    // These functions return the parts of a symbol that covers several positions (a matrix symbol). They throw an error
    // for other symbols. getMatrixSymbol returns null if the symbol doesn't cover the position.
    static Ref<SymbolId> getMatrixSymbol(Ref<SymbolId> target, int reel, int line);
    Ref<List<Ref<SymbolId>>> getAllMatrixSymbols() const;
    // These functions return the part above or below this one, if the symbol covers several positions (a matrix
    // symbol). At its edge, they return null. Other symbols return themselves.
    Ref<SymbolId> getCellAbove();
    Ref<SymbolId> getCellBelow();
    bool isFirstLineCell() const { return _matrixY == 0; }
    bool isLastLineCell() const { return _matrixY == getMatrixHeight() - 1; }
    bool isFirstReel() const { return _matrixX == 0; }
    bool isLastReel() const { return _matrixX == getMatrixWidth() - 1; }

    // ---- Built-in symbols. putDefaults adds them in this order. Empty is the gap between two symbols ----
    static inline const BuiltInSymbol High1{"H1", SymbolType::High}, High2{"H2", SymbolType::High},
        High3{"H3", SymbolType::High}, High4{"H4", SymbolType::High}, High5{"H5", SymbolType::High},
        High6{"H6", SymbolType::High}, High7{"H7", SymbolType::High}, High8{"H8", SymbolType::High},
        High9{"H9", SymbolType::High}, High10{"H10", SymbolType::High};
    static inline const BuiltInSymbol Medium1{"M1", SymbolType::Medium}, Medium2{"M2", SymbolType::Medium},
        Medium3{"M3", SymbolType::Medium}, Medium4{"M4", SymbolType::Medium}, Medium5{"M5", SymbolType::Medium},
        Medium6{"M6", SymbolType::Medium}, Medium7{"M7", SymbolType::Medium}, Medium8{"M8", SymbolType::Medium},
        Medium9{"M9", SymbolType::Medium};
    static inline const BuiltInSymbol Low1{"L1", SymbolType::Low}, Low2{"L2", SymbolType::Low},
        Low3{"L3", SymbolType::Low}, Low4{"L4", SymbolType::Low}, Low5{"L5", SymbolType::Low},
        Low6{"L6", SymbolType::Low}, Low7{"L7", SymbolType::Low}, Low8{"L8", SymbolType::Low},
        Low9{"L9", SymbolType::Low};
    static inline const BuiltInSymbol Wild1{"W1", SymbolType::Wild}, Wild2{"W2", SymbolType::Wild},
        Wild3{"W3", SymbolType::Wild}, Wild4{"W4", SymbolType::Wild}, Wild5{"W5", SymbolType::Wild},
        Wild7{"W7", SymbolType::Wild}, Wild8{"W8", SymbolType::Wild}, Wild10{"W10", SymbolType::Wild},
        Wild15{"W15", SymbolType::Wild}, Wild20{"W20", SymbolType::Wild}, Wild25{"W25", SymbolType::Wild},
        Wild30{"W30", SymbolType::Wild}, Wild50{"W50", SymbolType::Wild}, Wild77{"W77", SymbolType::Wild},
        Wild100{"W100", SymbolType::Wild}, Wild200{"W200", SymbolType::Wild}, PlainWild{"P1", SymbolType::Wild},
        ExpandingWild{"XW", SymbolType::Wild};
    static inline const BuiltInSymbol Mult2{"Mult2", SymbolType::Multiplier}, Mult3{"Mult3", SymbolType::Multiplier},
        Mult5{"Mult5", SymbolType::Multiplier}, Mult10{"Mult10", SymbolType::Multiplier},
        Mult20{"Mult20", SymbolType::Multiplier}, Mult50{"Mult50", SymbolType::Multiplier};
    static inline const BuiltInSymbol Scatter1{"S1", SymbolType::Scatter}, FreeSpins{"B1", SymbolType::Scatter},
        ExtraSpins{"ExtraSpins", SymbolType::Scatter};
    static inline const BuiltInSymbol Bonus2{"B2", SymbolType::BonusGame};
    static inline const BuiltInSymbol NO_SYMBOL{"", SymbolType::NoSymbol};
    static inline const BuiltInSymbol Swappable1{"X1", SymbolType::Swappable}, Swappable2{"X2", SymbolType::Swappable},
        Swappable3{"X3", SymbolType::Swappable}, Swappable4{"X4", SymbolType::Swappable},
        Swappable5{"X5", SymbolType::Swappable}, Swappable6{"X6", SymbolType::Swappable},
        Swappable7{"X7", SymbolType::Swappable}, Swappable8{"X8", SymbolType::Swappable},
        Swappable9{"X9", SymbolType::Swappable}, Swappable10{"X10", SymbolType::Swappable};
    static inline const BuiltInSymbol Royal9{"R9", SymbolType::Royal}, Royal10{"R10", SymbolType::Royal},
        RoyalJ{"J", SymbolType::Royal}, RoyalQ{"Q", SymbolType::Royal}, RoyalK{"K", SymbolType::Royal},
        RoyalA{"A", SymbolType::Royal};
    static inline const BuiltInSymbol Branded1{"BR1", SymbolType::Branded}, Branded2{"BR2", SymbolType::Branded},
        Branded3{"BR3", SymbolType::Branded}, Branded4{"BR4", SymbolType::Branded},
        Branded5{"BR5", SymbolType::Branded}, Branded6{"BR6", SymbolType::Branded},
        Branded7{"BR7", SymbolType::Branded}, Branded8{"BR8", SymbolType::Branded},
        Branded9{"BR9", SymbolType::Branded}, Branded10{"BR10", SymbolType::Branded};
    static inline const BuiltInSymbol Wild{"W", SymbolType::Wild};
    static inline const BuiltInSymbol Scatter{"S", SymbolType::Scatter}, ScatterOnBetLine{"FSBL", SymbolType::Scatter};
    static inline const BuiltInSymbol Bonus{"B", SymbolType::BonusGame}, BonusOnBetLine{"BGBL", SymbolType::BonusGame};
    static inline const BuiltInSymbol MatchBooster{"SMB", SymbolType::Feature},
        MysterySymbol{"MYS", SymbolType::Feature};
    static inline const BuiltInSymbol Challenge{"Challenge", SymbolType::Challenge},
        RARA{"RARA", SymbolType::Challenge};
    static inline const BuiltInSymbol Gift{"Gift", SymbolType::Feature}, FireJackpotZed{"ZED", SymbolType::Feature},
        G_0_25{"G_0.25", SymbolType::Feature}, G_0_5{"G_0.5", SymbolType::Feature}, G_1{"G_1", SymbolType::Feature},
        G_2{"G_2", SymbolType::Feature}, G_3{"G_3", SymbolType::Feature}, G_4{"G_4", SymbolType::Feature},
        G_5{"G_5", SymbolType::Feature}, G_10{"G_10", SymbolType::Feature}, G_15{"G_15", SymbolType::Feature},
        G_20{"G_20", SymbolType::Feature};
    static inline const BuiltInSymbol Empty{"X", SymbolType::Empty};
    static inline const BuiltInSymbol Coin1{"C1", SymbolType::Buddy}, Coin2{"C2", SymbolType::Buddy},
        Coin3{"C3", SymbolType::Buddy}, BuddyEnergy{"E1", SymbolType::Buddy}, BuddyBonus{"BONUS", SymbolType::Buddy},
        PiggyBreak{"BREAK", SymbolType::Buddy}, PiggyRaid{"RAID", SymbolType::Buddy};

private:
    Text _matrixRootSymbol;
    int _matrixX = 0, _matrixY = 0;
};

inline SymbolId* BuiltInSymbol::operator->() const { return ref().get(); }

template <> struct Converted<BuiltInSymbol> {
    static constexpr bool known = true;
    static Value toValue(const BuiltInSymbol& symbol) { return symbol.ref(); }
};
