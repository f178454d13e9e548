#pragma once

#include "common/gui/Destroyable.h"

class Container;
class DisplayObject;
class IPaylinesView;
class ISlotReelView;
class ReelsClickableLayer;
class SlotReelViewLayoutDefinition;
class WinPaintLayer;

// The reels in their frame, with the layers above them.
class IReelsFrameView : public virtual Destroyable {
    INTERFACE()
    virtual Ref<Container> view() = 0;
    virtual Ref<ISlotReelView> slotReelView() = 0;
    virtual Ref<SlotReelViewLayoutDefinition> definition() = 0;

    // Right above the reels, and right above their dimmer; both have the coordinates of the reels.
    virtual Ref<Container> reelsOverlay() = 0;
    virtual Ref<Container> dimmerOverlay() = 0;
    // A new one after each clear().
    virtual Ref<WinPaintLayer> getWinPaintLayer() = 0;
    // These three may be null.
    virtual Ref<DisplayObject> getDimmer() = 0;
    virtual Ref<IPaylinesView> paylinesView() = 0;
    virtual Ref<ReelsClickableLayer> getReelsClickableLayer() = 0;

    virtual void installDimmer(double durationSeconds = 0) = 0;
    virtual void uninstallDimmer(double durationSeconds = 0) = 0;

    // Takes away what was painted.
    virtual void clear(bool shouldUninstallDimmer = true) = 0;
    // The same without the dimmer, under the name that scripts know.
    virtual void test123() = 0;
};
