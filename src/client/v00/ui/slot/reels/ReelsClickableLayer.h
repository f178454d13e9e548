#pragma once

#include "common/gui/Destroyable.h"

class Canvas;
class DisplayObject;
class IReelsFrameView;
class Touch;
class TouchHelper;

// On phones and tablets the reels are a second spin button, as long as the first is enabled.
class ReelsClickableLayer : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit ReelsClickableLayer(Ref<IReelsFrameView> reelsFrameView);

    PROPERTY Ref<DisplayObject> displayObject() const;
    void destroy() override;

    // Whoever taps beside an open menu wants to close it, not to pay for a spin: if this touch is on the reels, it
    // starts none when it ends.
    static void ignoreTouch(const Ref<Touch>& touch);

private:
    void onClicked();
    void onSpinButtonEnableChanged(bool enabled);

    Ref<Canvas> _canvas;
    Ref<TouchHelper> touchHelper;
    bool _ignoresTouch = false;
};
