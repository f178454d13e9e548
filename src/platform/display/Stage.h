#pragma once

#include "platform/display/Container.h"

class Touch;

// The top of a display tree. Its size and view port are set by the program, which then tells of "resize"
// itself. Whoever owns the window reports touches and keys to it.
class Stage : public Container {
    CLASS()
public:
    PROPERTY double stageWidth() const { return _stageWidth; }
    PROPERTY void setStageWidth(double width);
    PROPERTY double stageHeight() const { return _stageHeight; }
    PROPERTY void setStageHeight(double height);
    // Where in the window it is shown.
    PROPERTY Rectangle viewPort() const { return _viewPort; }
    PROPERTY void setViewPort(Rectangle viewPort);
    PROPERTY int color() const { return _color; }
    PROPERTY void setColor(int color);

    // What the device reports; delivered in the next frame. Moves of one finger within a frame are one.
    UNLISTED void reportTouch(int id, Ref<class TouchPhase> phase, Point position);
    // The system took the touch away: it moves far off, then ends, so that nothing is clicked.
    UNLISTED void cancelTouches();
    UNLISTED void reportKey(bool down, int keyCode, bool ctrl = false, bool alt = false, bool shift = false);
    // What was written, for the object with the focus (TextInputEvent).
    UNLISTED void reportText(Text text, bool composing = false);

    // The loop calls these in every frame.
    UNLISTED void deliverInput();
    UNLISTED void enterFrame();

    Ref<DisplayObject> hitTest(Point point) override;

private:
    double _stageWidth = 0, _stageHeight = 0;
    Rectangle _viewPort;
    int _color = 0;
};
