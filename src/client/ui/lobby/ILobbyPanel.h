#pragma once

#include "runtime/Geometry.h"
#include "ui/application/IdleAnimationPlayer.h"
#include "ui/application/layout/VisualAsset.h"

// A page of the lobby. Its component is null if there is no art for the page.
class ILobbyPanel : public virtual IComponentHolder {
    INTERFACE()
    // Shows or hides the page. The lobby shows one page at a time.
    virtual void setVisible(bool visible) = 0;
    virtual bool isVisible() = 0;
    PROPERTY virtual Ref<Signal<bool>> visibilityChanged() = 0;
    // Returns the visible parts of the page that can play an idle animation.
    virtual Ref<List<Ref<IdleAnimationPlayer>>> getCurrentVisibleIdleAnimations() = 0;
    // Arranges the page. Both rectangles are in the coordinates of the lobby's main clip: the area that the bars leave
    // free, and the whole screen.
    virtual void layOut(Rectangle area, Rectangle screen) = 0;
};
