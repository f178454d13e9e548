#pragma once

#include "common/gui/Destroyable.h"

class Canvas;
class DisplayObject;
class IReelsFrameView;
class Touch;
class TouchHelper;

// On phones and tablets, makes the reels act as a second spin button while the spin button is enabled.
class ReelsClickableLayer : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit ReelsClickableLayer(Ref<IReelsFrameView> reelsFrameView);

    PROPERTY Ref<DisplayObject> displayObject() const;
    void destroy() override;

    // Prevents this touch from starting a spin if it is on the reels. Call this when a tap closes an open menu, so that
    // the player doesn't pay for a spin by accident.
    static void ignoreTouch(const Ref<Touch>& touch);

private:
    void onClicked();
    void onSpinButtonEnableChanged(bool enabled);

    Ref<Canvas> _canvas;
    Ref<TouchHelper> touchHelper;
    bool _ignoresTouch = false;
};
