/*
 * Keeps one drawing definition per symbol name, so symbol ids with the same name share a
 * definition. init() registers the object as the instance through which the painters find it, and
 * destroy() empties the map and withdraws that registration. A lookup by name returns null for an
 * unknown symbol, whereas a lookup by id throws.
 */
#include "v00/ui/slot/reels/SymbolBitmapRepository.h"

#include "common/utils/CollectionUtils.h"
#include "data/slot/SymbolId.h"
#include "platform/log/Log.h"
#include "v00/data/slot/ReelSymbolDefinition.h"

static constinit Log logger(SymbolBitmapRepository::record);

void SymbolBitmapRepository::init() { instance = this; }

void SymbolBitmapRepository::destroy()
{
    logger.info("#$# Destroying");
    clear();
    // If another repository has run init() in the meantime, its registration must survive the end
    // of this one.
    if (instance == this)
        instance = nullptr;
}

Ref<ReelSymbolDefinition> SymbolBitmapRepository::putSymbolDefinition(Ref<ReelSymbolDefinition> definition)
{
    _definitions->set(definition->symbolId->symbolName, definition);
    return definition;
}

void SymbolBitmapRepository::clear() { _definitions->clear(); }

Ref<ReelSymbolDefinition> SymbolBitmapRepository::getSymbolDefinition(Text symbolName)
{
    return _definitions->get(symbolName);
}

Ref<ReelSymbolDefinition> SymbolBitmapRepository::getSymbolDefinitionById(Ref<SymbolId> symbolId)
{
    auto definition = _definitions->get(symbolId->symbolName);
    if (!definition)
        throw Error("Symbol without ReelSymbol definition: " + symbolId->symbolName);
    return definition;
}

bool SymbolBitmapRepository::containsSymbolDefinitionById(Ref<SymbolId> symbolId)
{
    return _definitions->has(symbolId->symbolName);
}

Ref<List<Ref<ReelSymbolDefinition>>> SymbolBitmapRepository::getAllSymbols() { return _definitions->values(); }

Ref<ReelSymbolDefinition> SymbolBitmapRepository::getRandomSymbolDefinition()
{
    return CollectionUtils::randomValue(getAllSymbols()).as<ReelSymbolDefinition>();
}
