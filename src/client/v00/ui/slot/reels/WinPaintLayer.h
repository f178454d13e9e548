#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class ISlotReelsManager;
class ReelSymbol;
class SymbolLocation;

// Contains what is painted over one symbol. When the layer is cleared, the children added with addAttachedChild() are
// moved into the reel's symbol, and all others are removed.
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

// The layer above the reels and their dimmer, in which one win is painted. It adds itself to the main stage, and uses
// the coordinates of the reels.
class WinPaintLayer : public Container, public virtual Destroyable {
    CLASS()
public:
    WinPaintLayer();

    void positionLayer();

    void addOnLocation(
        Ref<DisplayObject> content, Ref<SymbolLocation> location, double xOffset = 0, double yOffset = 0);
    void addOnCenter(Ref<DisplayObject> displayObject);
    // Moves the content of the symbol at this location from the reel into this layer, and returns it. The layer never
    // moves it back.
    Ref<DisplayObject> addFromReelSymbolContent(Ref<SymbolLocation> location);

    // Returns the container for what is painted over the symbol at this location. Creates it if there is none.
    Ref<WinPaintLayerSymbolSprite> getReelSymbolSprite(Ref<SymbolLocation> location, bool forceNewSprite = false);
    // Orders what is painted over the symbols: symbols on the right are in front of those on the left, and on the same
    // reel, upper ones are in front of lower ones.
    void orderZHigherLineInFront();

    void clear();
    void destroy() override;

private:
    Ref<ISlotReelsManager> _reelsManager;
    // The containers for what is painted over each symbol. The key is the location of the symbol, as a text.
    Ref<Map<Text, Ref<WinPaintLayerSymbolSprite>>> _sprites = make<Map<Text, Ref<WinPaintLayerSymbolSprite>>>();
};
