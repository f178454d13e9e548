#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class IPlayable;
class RaraClip;
class SymbolId;

// How a symbol is drawn. Whatever it makes is a new clip that belongs to the caller: a "bitmap" is one that stands
// still.
class ReelSymbolDefinition : public Object {
    CLASS(scriptable)
public:
    // A subclass that overrides how the clip is made passes nothing here, and calls construct() itself.
    explicit ReelSymbolDefinition(Ref<SymbolId> symbolId = nullptr, Text fqdn = nullptr);

    virtual Ref<DisplayObject> asBitmap(bool smooth = false);
    virtual Ref<DisplayObject> asBitmapWithOffset(bool smooth = false);
    virtual Ref<DisplayObject> getWinToggleBitmap();
    virtual Ref<IPlayable> createPlayable(Text frameLabel = nullptr, bool stopped = true);
    virtual Ref<RaraClip> createClip(Text frameLabel, bool stopped);

    virtual bool hasFrame(Text frameLabel);
    // Whether it can stand next to any other symbol, as a filler.
    virtual bool isVisuallyPlainSymbol();

    // The same art under another symbol; always of this class, never of a subclass.
    virtual Ref<ReelSymbolDefinition> clone(Ref<SymbolId> symbolId);
    // Of a swappable symbol: whose art it shows.
    PROPERTY virtual Ref<SymbolId> representedSwappableSymbolId();
    PROPERTY virtual void setRepresentedSwappableSymbolId(Ref<SymbolId> symbolId);

    Text toString() const override;

    Ref<SymbolId> symbolId;
    // The linkage name of its clip.
    Text fqdn;
    Ref<List<Text>> frameLabels;
    // The art overlaps its neighbours, and is drawn above them.
    bool aboveAll = false;
    int visualPixelsAboveRegPoint = 0;

protected:
    virtual void construct(Ref<SymbolId> symbolId, Text fqdn);
    virtual void initSpinBitmap();
    virtual Ref<RaraClip> createClipImpl();
    virtual void copyData(Ref<ReelSymbolDefinition> target);

    Ref<SymbolId> _representedSwappableSymbolId;
    bool _visuallyPlainSymbol = false;

private:
    void initVisuallyPlain();
};

// A symbol that serves as a filler although its art overlaps its neighbours, as on reels with blanks.
class ReelSymbolDefinitionVisuallyPlain : public ReelSymbolDefinition {
    CLASS()
public:
    ReelSymbolDefinitionVisuallyPlain(Ref<SymbolId> symbolId, Text fqdn);
};
