#pragma once

#include "runtime/Runtime.h"

class SymbolId;

// A strip, or a column of the grid: the top symbol first.
using SymbolList = List<Ref<SymbolId>>;

class IReelStrip : public Interface {
    INTERFACE()
    virtual int length() = 0;
    virtual Ref<SymbolId> getSymbolAt(int lineNumber) = 0;
    // Any line as a place on the strip.
    virtual int wrapIndex(int lineNumber) = 0;
    virtual Ref<SymbolList> symbolsList() = 0;
};

// The endless band of symbols that a spinning reel shows. The list is shared: features change it in place.
class ReelStrip : public Object, public virtual IReelStrip {
    CLASS()
public:
    // An empty one is an error.
    explicit ReelStrip(Ref<SymbolList> symbols);

    PROPERTY int length() override { return _symbols->size(); }
    Ref<SymbolId> getSymbolAt(int lineNumber) override;
    int wrapIndex(int lineNumber) override;
    PROPERTY Ref<SymbolList> symbolsList() override { return _symbols; }

private:
    Ref<SymbolList> _symbols;
};

// What a stopping reel still takes in, from the last symbol to the first: what leads up to the result, the lines of
// the result, and the symbol above them.
class ResultStrip : public Object {
    CLASS()
public:
    ResultStrip(Ref<SymbolList> symbols, int resultTopIndex, int resultBottomIndex);

    Ref<SymbolId> pop();
    bool wasBottomSymbolPopped() const { return _index < resultBottomIndex; }
    bool wasTopSymbolPopped() const { return _index < resultTopIndex; }
    // The line of the symbol that was popped last, minus one.
    PROPERTY int lastPoppedResultIndex() const { return _index - resultTopIndex; }

    Ref<SymbolId> getSymbolAt(int index) const;
    Ref<List<Ref<ResultStrip>>> asVector();
    Text toString() const override;

    const Ref<SymbolList> symbols;
    const int resultTopIndex;
    const int resultBottomIndex;

private:
    int _index;
};
