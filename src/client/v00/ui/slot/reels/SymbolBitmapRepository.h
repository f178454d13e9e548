#pragma once

#include "runtime/Runtime.h"

class ReelSymbolDefinition;
class SymbolId;

class ISymbolBitmapRepository : public Interface {
    INTERFACE()
    // An error for a symbol without art.
    virtual Ref<ReelSymbolDefinition> getSymbolDefinitionById(Ref<SymbolId> symbolId) = 0;
};

// How the symbols of the open slot room are drawn. The machine fills it when the room starts.
class SymbolBitmapRepository : public Object, public virtual ISymbolBitmapRepository {
    CLASS()
public:
    // Null outside slot rooms.
    static Ref<SymbolBitmapRepository> getInstance() { return instance; }

    ON_INIT void init();
    ON_DESTROY void destroy();

    // Replaces the one of the same symbol, in its place.
    Ref<ReelSymbolDefinition> putSymbolDefinition(Ref<ReelSymbolDefinition> definition);
    void clear();

    // Null for a symbol without art.
    Ref<ReelSymbolDefinition> getSymbolDefinition(Text symbolName);
    Ref<ReelSymbolDefinition> getSymbolDefinitionById(Ref<SymbolId> symbolId) override;
    bool containsSymbolDefinitionById(Ref<SymbolId> symbolId);
    Ref<List<Ref<ReelSymbolDefinition>>> getAllSymbols();
    // Null when there is none.
    Ref<ReelSymbolDefinition> getRandomSymbolDefinition();

private:
    static inline Ref<SymbolBitmapRepository> instance;

    Ref<Map<Text, Ref<ReelSymbolDefinition>>> _definitions = make<Map<Text, Ref<ReelSymbolDefinition>>>();
};
