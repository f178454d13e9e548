#pragma once

#include "runtime/Runtime.h"

class SymbolId;

// The symbols of a strip, or of one reel of the grid, from top to bottom.
using SymbolList = List<Ref<SymbolId>>;

// The strip of symbols on a reel.
class IReelStrip : public Interface {
    INTERFACE()
    virtual int length() = 0;
    virtual Ref<SymbolId> getSymbolAt(int lineNumber) = 0;
    // Converts any line number, even one beyond the ends, to an index of the strip.
    virtual int wrapIndex(int lineNumber) = 0;
    virtual Ref<SymbolList> symbolsList() = 0;
};

// The endless band of symbols on a spinning reel. It shares the list with its caller, and features change that list in
// place.
class ReelStrip : public Object, public virtual IReelStrip {
    CLASS()
public:
    // Creates a strip of these symbols. Throws an error if the list is empty.
    explicit ReelStrip(Ref<SymbolList> symbols);

    PROPERTY int length() override { return _symbols->size(); }
    Ref<SymbolId> getSymbolAt(int lineNumber) override;
    int wrapIndex(int lineNumber) override;
    PROPERTY Ref<SymbolList> symbolsList() override { return _symbols; }

private:
    Ref<SymbolList> _symbols;
};

// The symbols that a stopping reel still has to show, taken from the last to the first: those that lead up to the
// result, the lines of the result, and one symbol above them.
class ResultStrip : public Object {
    CLASS()
public:
    ResultStrip(Ref<SymbolList> symbols, int resultTopIndex, int resultBottomIndex);

    Ref<SymbolId> pop();
    bool wasBottomSymbolPopped() const { return _index < resultBottomIndex; }
    bool wasTopSymbolPopped() const { return _index < resultTopIndex; }
    // One less than the line of the result whose symbol pop() has returned last. Lines are counted from 0.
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
