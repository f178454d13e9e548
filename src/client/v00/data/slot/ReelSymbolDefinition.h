#pragma once

#include "runtime/Runtime.h"

class DisplayObject;
class IPlayable;
class RaraClip;
class SymbolId;

// Describes how a symbol is drawn. Each object that it creates is new and belongs to the caller. A "bitmap" is a clip
// that stands still.
class ReelSymbolDefinition : public Object {
    CLASS(scriptable)
public:
    // Creates the definition of a symbol that is drawn with the clip `fqdn`. Subclasses that override how the clip is
    // created pass no arguments, and call construct() themselves.
    explicit ReelSymbolDefinition(Ref<SymbolId> symbolId = nullptr, Text fqdn = nullptr);

    virtual Ref<DisplayObject> asBitmap(bool smooth = false);
    virtual Ref<DisplayObject> asBitmapWithOffset(bool smooth = false);
    virtual Ref<DisplayObject> getWinToggleBitmap();
    virtual Ref<IPlayable> createPlayable(Text frameLabel = nullptr, bool stopped = true);
    virtual Ref<RaraClip> createClip(Text frameLabel, bool stopped);

    virtual bool hasFrame(Text frameLabel);
    // Returns true if the symbol can be placed next to any other symbol, so that it can fill gaps.
    virtual bool isVisuallyPlainSymbol();

    // Returns a definition with the same art for another symbol. The result is always a ReelSymbolDefinition, never a
    // subclass.
    virtual Ref<ReelSymbolDefinition> clone(Ref<SymbolId> symbolId);
    // The symbol whose art a swappable symbol shows. Swappable symbols are placeholders that can look like different
    // symbols.
    PROPERTY virtual Ref<SymbolId> representedSwappableSymbolId();
    PROPERTY virtual void setRepresentedSwappableSymbolId(Ref<SymbolId> symbolId);

    Text toString() const override;

    Ref<SymbolId> symbolId;
    // The name of the symbol's clip.
    Text fqdn;
    Ref<List<Text>> frameLabels;
    // True if the symbol overlaps its neighbours and has to be drawn above them.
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

// A symbol that can fill gaps although it overlaps its neighbours, as on reels with blanks.
class ReelSymbolDefinitionVisuallyPlain : public ReelSymbolDefinition {
    CLASS()
public:
    ReelSymbolDefinitionVisuallyPlain(Ref<SymbolId> symbolId, Text fqdn);
};
