#pragma once

#include "ui/application/layout/VisualAsset.h"

class IdleAnimationPlayer;

// A page of the lobby. Its component is null when the art lacks the page.
class ILobbyPanel : public virtual IComponentHolder {
    INTERFACE()
    // Whether it is the page that is shown.
    virtual void setVisible(bool visible) = 0;
    virtual bool isVisible() = 0;
    PROPERTY virtual Ref<Signal<bool>> visibilityChanged() = 0;
    // Of what can be seen of it now.
    virtual Ref<List<Ref<IdleAnimationPlayer>>> getCurrentVisibleIdleAnimations() = 0;
};
