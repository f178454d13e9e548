#pragma once

#include "common/gui/Destroyable.h"

class Canvas;
class DisplayObject;
class IReelsFrameView;
class TouchHelper;

// On phones and tablets the reels are a second spin button, as long as the first is enabled.
class ReelsClickableLayer : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit ReelsClickableLayer(Ref<IReelsFrameView> reelsFrameView);

    PROPERTY Ref<DisplayObject> displayObject() const;
    void destroy() override;

    // The touch that is on the reels now starts no spin when it ends.
    void ignoreTouch() { _ignoresTouch = true; }

private:
    void onClicked();
    void onSpinButtonEnableChanged(bool enabled);

    Ref<Canvas> _canvas;
    Ref<TouchHelper> touchHelper;
    bool _ignoresTouch = false;
};
