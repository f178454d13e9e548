/*
 * Keeps one shared registry of symbols by name and works out the size and neighbours of symbols
 * that span several cells. put and putDefaults fill the registry, getByName and findByName read
 * it, and destroy empties it. Matrix data is computed on first use by matrixOf from the registered
 * symbols, so a cell must be registered to be found. Every change to a symbol made through put or
 * setMatrixData discards the computed matrices.
 */
#include "data/slot/SymbolId.h"

#include "common/geom/Dimension.h"

// The SymbolIds that belong to the same matrix symbol.
struct SymbolMatrix {
    std::vector<Ref<SymbolId>> cells;
    int width = 1, height = 1;
};

struct SymbolRegistry {
    Ref<Map<Text, Ref<SymbolId>>> byName = make<Map<Text, Ref<SymbolId>>>();
    // The cells of each matrix symbol by its name. The reels need them often. The map is cleared whenever a symbol
    // changes.
    std::unordered_map<Text, SymbolMatrix> matrices;
};

static SymbolRegistry& registry()
{
    // Created on first use and never deleted, so it is available to static objects during both
    // startup and shutdown.
    static auto& symbols = *new SymbolRegistry;
    return symbols;
}

static const SymbolMatrix& matrixOf(const SymbolId& cell)
{
    if (!cell.isMatrixSymbol())
        throw Error("SymbolType is not Matrix Symbol - " + cell.symbolName);
    // The returned reference is valid only until put, setMatrixData or destroy clears the map, so
    // callers must not keep it.
    auto [at, isNew] = registry().matrices.try_emplace(cell.matrixRootSymbol());
    auto& matrix = at->second;
    if (!isNew)
        return matrix;
    for (auto [name, symbol] : registry().byName) {
        if (symbol->matrixRootSymbol() != cell.matrixRootSymbol())
            continue;
        matrix.cells.push_back(symbol);
        // Positions start at 0, so the size is the highest position plus one: cells at reels 0, 1
        // and 2 give a width of 3.
        matrix.width = std::max(matrix.width, symbol->matrixX() + 1);
        matrix.height = std::max(matrix.height, symbol->matrixY() + 1);
    }
    return matrix;
}

const Ref<SymbolId>& BuiltInSymbol::create() const { return *(_held = new Ref(make<SymbolId>(_name, *_type))); }

// The pay table identifier is the name up to its first dot: "A.1" gives "A", and a name without a
// dot is used whole. A null type becomes Feature.
SymbolId::SymbolId(Text symbolName, Ref<SymbolType> type)
    : symbolName(symbolName), type(type ? type : SymbolType::Feature.ref()),
      payTableIdentifier(symbolName.view().substr(0, symbolName.view().find('.')))
{
}

bool SymbolId::equals(Value other) const
{
    auto symbol = other.as<SymbolId>();
    // Only the name counts, so two objects with the same name are equal even if their types
    // differ.
    return symbol && symbol->symbolName == symbolName;
}

// ---- The symbols of the room ----

Ref<SymbolId> SymbolId::put(Ref<SymbolId> symbolId)
{
    // A symbol with the same name is replaced. The cached matrices could still hold the old
    // object, so they are cleared as well.
    registry().byName->set(symbolId->symbolName, symbolId);
    registry().matrices.clear();
    return symbolId;
}

void SymbolId::putDefaults()
{
    // Goes through the static fields by reflection, so each of them must hold a SymbolId. The
    // reader gets null because static fields need no instance.
    for (auto& member : record().members())
        if (member.isStatic && member.kind == Member::Kind::Field)
            put(member.reader(member, nullptr).to<Ref<SymbolId>>());
}

Ref<SymbolId> SymbolId::getByName(Text name)
{
    // Use findByName where a missing symbol is acceptable, because this function throws.
    auto symbol = findByName(name);
    if (!symbol)
        throw Error("Unknown SymbolId: " + name);
    return symbol;
}

Ref<SymbolId> SymbolId::findByName(Text name) { return registry().byName->get(name); }
Ref<List<Ref<SymbolId>>> SymbolId::getAll() { return registry().byName->values(); }

void SymbolId::destroy()
{
    registry().byName->clear();
    registry().matrices.clear();
}

Ref<List<Ref<SymbolId>>> SymbolId::toVector(Rest symbols)
{
    auto list = make<List<Ref<SymbolId>>>();
    for (auto& symbol : symbols->items())
        list->push(symbol.to<Ref<SymbolId>>());
    return list;
}

// ---- Matrix symbols ----

Ref<SymbolId> SymbolId::setMatrixData(Text rootName, int reel, int line)
{
    _matrixRootSymbol = rootName;
    _matrixX = reel;
    _matrixY = line;
    // The cell may have moved to another matrix or position, which makes sizes computed earlier
    // wrong.
    registry().matrices.clear();
    return this;
}

Ref<Dimension> SymbolId::getMatrixSize() const { return make<Dimension>(getMatrixWidth(), getMatrixHeight()); }
int SymbolId::getMatrixWidth() const { return isMatrixSymbol() ? matrixOf(*this).width : 1; }
int SymbolId::getMatrixHeight() const { return isMatrixSymbol() ? matrixOf(*this).height : 1; }

Ref<SymbolId> SymbolId::getMatrixSymbol(Ref<SymbolId> target, int reel, int line)
{
    for (auto& cell : matrixOf(*target).cells)
        if (cell->_matrixX == reel && cell->_matrixY == line)
            return cell;
    return nullptr;
}

Ref<List<Ref<SymbolId>>> SymbolId::getAllMatrixSymbols() const
{
    // Copies the cells, so changes to the returned list don't affect the cache.
    return make<List<Ref<SymbolId>>>(matrixOf(*this).cells);
}

Ref<SymbolId> SymbolId::getCellAbove()
{
    return isMatrixSymbol() ? getMatrixSymbol(this, _matrixX, _matrixY - 1) : Ref(this);
}

Ref<SymbolId> SymbolId::getCellBelow()
{
    return isMatrixSymbol() ? getMatrixSymbol(this, _matrixX, _matrixY + 1) : Ref(this);
}
