#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class ISlotReelsManager;
class ReelSymbol;
class SymbolLocation;

// What is painted over one cell. Its attached children go back into the reel's symbol when the layer is cleared; the
// others are dropped.
class WinPaintLayerSymbolSprite : public Container {
    CLASS()
public:
    explicit WinPaintLayerSymbolSprite(Ref<SymbolLocation> location);

    void addAttachedChild(Ref<DisplayObject> child);
    void addAttachedChildAt(Ref<DisplayObject> child, int index);
    void attachToReelSymbol(Ref<ReelSymbol> reelSymbol);

    const Ref<SymbolLocation> location;
    const Ref<Signal<Ref<WinPaintLayerSymbolSprite>, Ref<ReelSymbol>>> beforeAttachingToReelSymbol =
        make<Signal<Ref<WinPaintLayerSymbolSprite>, Ref<ReelSymbol>>>();

private:
    Ref<List<Ref<DisplayObject>>> _attachedChildren = make<List<Ref<DisplayObject>>>();
};

// The layer above the reels and their dimmer in which one win is painted. It puts itself into the main stage, and
// has the coordinates of the reels.
class WinPaintLayer : public Container, public virtual Destroyable {
    CLASS()
public:
    WinPaintLayer();

    void positionLayer();

    void addOnLocation(
        Ref<DisplayObject> content, Ref<SymbolLocation> location, double xOffset = 0, double yOffset = 0);
    void addOnCenter(Ref<DisplayObject> displayObject);
    // Takes what the symbol shows out of it, for good.
    Ref<DisplayObject> addFromReelSymbolContent(Ref<SymbolLocation> location);

    // One for each cell, made when it is first asked for.
    Ref<WinPaintLayerSymbolSprite> getReelSymbolSprite(Ref<SymbolLocation> location, bool forceNewSprite = false);
    // Of those sprites: right before left, and on one reel the upper before the lower.
    void orderZHigherLineInFront();

    void clear();
    void destroy() override;

private:
    Ref<ISlotReelsManager> _reelsManager;
    // By the text of their cell.
    Ref<Map<Text, Ref<WinPaintLayerSymbolSprite>>> _sprites = make<Map<Text, Ref<WinPaintLayerSymbolSprite>>>();
};
