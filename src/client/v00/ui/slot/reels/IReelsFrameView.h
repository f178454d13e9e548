#pragma once

#include "common/gui/Destroyable.h"

class Container;
class DisplayObject;
class IPaylinesView;
class ISlotReelView;
class ReelsClickableLayer;
class SlotReelViewLayoutDefinition;
class WinPaintLayer;

// The frame that contains the reels, with the layers above them.
class IReelsFrameView : public virtual Destroyable {
    INTERFACE()
    virtual Ref<Container> view() = 0;
    virtual Ref<ISlotReelView> slotReelView() = 0;
    virtual Ref<SlotReelViewLayoutDefinition> definition() = 0;

    // Layers directly above the reels, and directly above their dimmer. Both use the coordinates of the reels.
    virtual Ref<Container> reelsOverlay() = 0;
    virtual Ref<Container> dimmerOverlay() = 0;
    // Returns the layer in which wins are painted. After each clear(), this is a new one.
    virtual Ref<WinPaintLayer> getWinPaintLayer() = 0;
    // Return the dimmer that darkens the reels, the bet lines, and the layer that makes the reels clickable. Each is
    // null if the machine doesn't have it.
    virtual Ref<DisplayObject> getDimmer() = 0;
    virtual Ref<IPaylinesView> paylinesView() = 0;
    virtual Ref<ReelsClickableLayer> getReelsClickableLayer() = 0;

    virtual void installDimmer(double durationSeconds = 0) = 0;
    virtual void uninstallDimmer(double durationSeconds = 0) = 0;

    // Removes everything painted over the reels.
    virtual void clear(bool shouldUninstallDimmer = true) = 0;
    // Calls clear(false). Scripts know it by this name.
    virtual void test123() = 0;
};
