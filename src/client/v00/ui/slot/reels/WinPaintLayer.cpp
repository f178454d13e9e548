/*
 * Shows the art of a win above the reels and, when cleared, hands part of it over to the reel
 * symbols. Sprites are kept in a map by cell, so that several callers can paint on the same one,
 * while other content is added straight to the layer. clear() attaches the sprites to the symbols
 * that are in those cells by then and removes the rest, and destroy() does the same before it
 * detaches the layer. SlotRoomManager must already provide the main stage and the reels manager
 * when a layer is constructed.
 */
#include "v00/ui/slot/reels/WinPaintLayer.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/SortOrder.h"
#include "common/utils/SymbolLocationsUtils.h"
#include "data/slot/SymbolLocation.h"
#include "starpak/ui/RaraClip.h"
#include "v00/ui/slot/ISlotMainStage.h"
#include "v00/ui/slot/ISlotRoomManager.h"
#include "v00/ui/slot/SlotRoomManager.h"
#include "v00/ui/slot/WinPaintLayerIndexHolder.h"
#include "v00/ui/slot/reels/IReelsFrameView.h"
#include "v00/ui/slot/reels/ISlotReelsManager.h"
#include "v00/ui/slot/reels/ReelSymbol.h"
#include "v00/ui/slot/reels/ReelsClickableLayer.h"
#include "v00/ui/slot/reels/SlotReelViewLayoutDefinition.h"
#include "v00/ui/slot/reels/reelView/ISlotReelView.h"

WinPaintLayerSymbolSprite::WinPaintLayerSymbolSprite(Ref<SymbolLocation> location) : location(std::move(location)) {}

void WinPaintLayerSymbolSprite::addAttachedChild(Ref<DisplayObject> child) { addAttachedChildAt(child, numChildren()); }

void WinPaintLayerSymbolSprite::addAttachedChildAt(Ref<DisplayObject> child, int index)
{
    addChildAt(child, index);
    _attachedChildren->push(child);
}

void WinPaintLayerSymbolSprite::attachToReelSymbol(Ref<ReelSymbol> reelSymbol)
{
    // Listeners run before the children are filtered, so they can still change what the symbol
    // receives.
    beforeAttachingToReelSymbol->dispatch(this, reelSymbol);
    // Counting down keeps the remaining indices valid: after child 2 is removed, children 1 and 0
    // are still in their places.
    for (int i = numChildren(); i-- > 0;)
        if (!_attachedChildren->contains(getChildAt(i)))
            removeChildAt(i);
    if (numChildren() > 0)
        GuiUtils::addChildAtLocation(reelSymbol, this, {});
}

static int insertionIndex(const Ref<ISlotMainStage>& mainStage, const Ref<IReelsFrameView>& frame)
{
    // An index marked in the holder comes first, and -1 means that none is marked. Next comes the
    // index of the clickable layer, then that of the glass pane. Inserting at a sibling's index
    // puts the layer just behind that sibling.
    if (int marked = WinPaintLayerIndexHolder::getLayerIndex_(); marked != -1)
        return marked;
    if (auto clickable = frame->getReelsClickableLayer())
        if (int index = GuiUtils::getIndexInParent(clickable->displayObject()); index != -1)
            return index;
    return GuiUtils::getIndexInParent(mainStage->getGlassPane());
}

WinPaintLayer::WinPaintLayer() : _reelsManager(SlotRoomManager::instance->slotReelsManager())
{
    auto mainStage = SlotRoomManager::instance->slotMainStage();
    mainStage->mainRaraClip()->addChildAt(this, insertionIndex(mainStage, _reelsManager->reelsFrameView()));
    positionLayer();
    setTouchable(false);
    addEventListener("addedToStage", {this, &WinPaintLayer::positionLayer});
}

void WinPaintLayer::positionLayer()
{
    // Without a parent there is no coordinate system to convert to, so the position stays as it is
    // until the layer is added to the stage.
    if (parent())
        GuiUtils::setLocation(this, GuiUtils::convertPoint(_reelsManager->getSlotReelView()->component(), parent()));
}

void WinPaintLayer::addOnLocation(
    Ref<DisplayObject> content, Ref<SymbolLocation> location, double xOffset, double yOffset)
{
    auto symbol = _reelsManager->getReelSymbol(location);
    // The symbol's position is relative to its own parent, so it is converted before the offsets,
    // which are in this layer's coordinates, are added.
    Point place = GuiUtils::convertPoint(symbol->parent(), this, GuiUtils::location(symbol));
    GuiUtils::addChildAtLocation(this, content, {place.x + xOffset, place.y + yOffset});
}

void WinPaintLayer::addOnCenter(Ref<DisplayObject> displayObject)
{
    GuiUtils::addChildAtLocation(this, displayObject, _reelsManager->definition()->getMiddlePoint());
}

Ref<DisplayObject> WinPaintLayer::addFromReelSymbolContent(Ref<SymbolLocation> location)
{
    auto content = _reelsManager->getReelSymbol(location)->content();
    GuiUtils::moveLayer(content, this);
    return content;
}

Ref<WinPaintLayerSymbolSprite> WinPaintLayer::getReelSymbolSprite(Ref<SymbolLocation> location, bool forceNewSprite)
{
    Text cell = location->toString();
    if (auto sprite = _sprites->get(cell); sprite && !forceNewSprite)
        return sprite;
    auto sprite = make<WinPaintLayerSymbolSprite>(location);
    addOnLocation(sprite, location);
    _sprites->set(cell, sprite);
    return sprite;
}

void WinPaintLayer::orderZHigherLineInFront()
{
    auto locations = make<SymbolLocations>();
    for (auto sprite : _sprites->values())
        locations->push(sprite->location);
    // moveToFront() is called in sorted order, so the last sprite ends up in front. Cells (0,0),
    // (0,1) and (1,0), as reel and line, are sorted to (0,1), (0,0), (1,0).
    SymbolLocationsUtils::sortByReel(locations, SortOrder::ASCENDING, SortOrder::DESCENDING);
    for (auto location : locations)
        GuiUtils::moveToFront(_sprites->get(location->toString()));
}

void WinPaintLayer::clear()
{
    GuiUtils::removeFromParent(mask());
    setMask(nullptr);
    // The map is emptied first because attaching runs listeners, which could otherwise get a
    // sprite from it that is being given away.
    auto sprites = _sprites->values();
    _sprites->clear();
    for (auto sprite : sprites)
        if (auto symbol = _reelsManager->getReelSymbol(sprite->location))
            sprite->attachToReelSymbol(symbol);
    removeChildren();
}

void WinPaintLayer::destroy()
{
    clear();
    removeEventListeners();
    removeFromParent();
}
