#pragma once

#include "platform/display/Container.h"

class Canvas;
class LongTouchHelper;
class StageLayer;

// A dark layer behind a popup, which also blocks touches there. If the popup is ever stuck, many taps remove the layer.
class PopupDimmer : public Container {
    CLASS()
public:
    static constexpr double kUsualAlpha = 0.7;
    explicit PopupDimmer(double dimmerAlpha = kUsualAlpha);

    // Shows the dimmer on top of everything in this layer of the stage. It always covers the whole stage, also when the
    // stage changes its size.
    void installOnStage(Ref<StageLayer> stageLayer);
    void uninstall();

    // Whether it is darker than usual because there is another popup behind it.
    bool hidesPopup = false;

    PROPERTY Ref<Canvas> dimmerCanvas() const { return _dimmerCanvas; }
    // Returns a new black canvas on each call.
    static Ref<Canvas> getDimmerSharedBitmapData();

private:
    void onClicked();
    void onResize();

    Ref<Canvas> _dimmerCanvas;
    Ref<LongTouchHelper> _longTouchHelper;
    int _clicked = 0;
};
