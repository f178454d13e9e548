#pragma once

#include "platform/display/Container.h"

class Canvas;
class LongTouchHelper;
class StageLayer;

// Darkens the screen behind a popup, and keeps touches from it. If the popup is ever stuck, many touches in a row
// remove it.
class PopupDimmer : public Container {
    CLASS()
public:
    explicit PopupDimmer(double dimmerAlpha = 0.7);

    // On top of the layer; it covers the stage whatever its size becomes.
    void installOnStage(Ref<StageLayer> stageLayer);
    void uninstall();

    PROPERTY Ref<Canvas> dimmerCanvas() const { return _dimmerCanvas; }
    // A new black one each time.
    static Ref<Canvas> getDimmerSharedBitmapData();

private:
    void onClicked();
    void onResize();

    Ref<Canvas> _dimmerCanvas;
    Ref<LongTouchHelper> _longTouchHelper;
    int _clicked = 0;
};
