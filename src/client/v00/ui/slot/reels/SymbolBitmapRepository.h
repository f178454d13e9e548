#pragma once

#include "runtime/Runtime.h"

class ReelSymbolDefinition;
class SymbolId;

// Finds out how a symbol is drawn.
class ISymbolBitmapRepository : public Interface {
    INTERFACE()
    // Returns how a symbol is drawn. Throws an error if the symbol has no art.
    virtual Ref<ReelSymbolDefinition> getSymbolDefinitionById(Ref<SymbolId> symbolId) = 0;
};

// Contains how each symbol of the open slot room is drawn. The machine fills it when the room is initialized.
class SymbolBitmapRepository : public Object, public virtual ISymbolBitmapRepository {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static Ref<SymbolBitmapRepository> getInstance() { return instance; }

    ON_INIT void init();
    ON_DESTROY void destroy();

    // Adds the definition of how a symbol is drawn, or replaces the existing definition of the same symbol.
    Ref<ReelSymbolDefinition> putSymbolDefinition(Ref<ReelSymbolDefinition> definition);
    void clear();

    // Returns how the symbol is drawn, or null if it has no art.
    Ref<ReelSymbolDefinition> getSymbolDefinition(Text symbolName);
    Ref<ReelSymbolDefinition> getSymbolDefinitionById(Ref<SymbolId> symbolId) override;
    bool containsSymbolDefinitionById(Ref<SymbolId> symbolId);
    Ref<List<Ref<ReelSymbolDefinition>>> getAllSymbols();
    // Returns the definition of a random symbol, or null if the repository is empty.
    Ref<ReelSymbolDefinition> getRandomSymbolDefinition();

private:
    static inline Ref<SymbolBitmapRepository> instance;

    Ref<Map<Text, Ref<ReelSymbolDefinition>>> _definitions = make<Map<Text, Ref<ReelSymbolDefinition>>>();
};
