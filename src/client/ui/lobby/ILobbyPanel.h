#pragma once

#include "runtime/Geometry.h"
#include "ui/application/IdleAnimationPlayer.h"
#include "ui/application/layout/VisualAsset.h"

// A page of the lobby. Its component is null when the art lacks the page.
class ILobbyPanel : public virtual IComponentHolder {
    INTERFACE()
    // Whether it is the page that is shown.
    virtual void setVisible(bool visible) = 0;
    virtual bool isVisible() = 0;
    PROPERTY virtual Ref<Signal<bool>> visibilityChanged() = 0;
    // Of what can be seen of it now.
    virtual Ref<List<Ref<IdleAnimationPlayer>>> getCurrentVisibleIdleAnimations() = 0;
    // In the coordinates of the lobby's main clip: what the bars leave free, and the whole screen.
    virtual void layOut(Rectangle area, Rectangle screen) = 0;
};
