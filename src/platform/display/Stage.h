#pragma once

#include "platform/display/Container.h"
#include "platform/display/Touch.h"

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
    static constexpr int MOUSE = 0; // Fingers from 1.
    UNLISTED void reportTouch(int id, Ref<TouchPhase> phase, Point position);
    // The system took the touch away: it moves far off, then ends, so that nothing is clicked. Given an object, only
    // touches that began on it or inside it are cancelled.
    UNLISTED void cancelTouches(Ref<DisplayObject> within = nullptr);
    UNLISTED void reportKey(bool down, int keyCode, bool ctrl = false, bool alt = false, bool shift = false);

    // The loop calls these in every frame.
    UNLISTED void deliverInput();
    UNLISTED void enterFrame();
    // Whether the mouse is over something that wants a hand.
    UNLISTED bool showsHand() const;

    Ref<DisplayObject> hitTest(Point point) override;

    Stage();
    ~Stage() override;

private:
    // From an object up to the stage.
    using Chain = std::vector<Ref<DisplayObject>>;
    struct Report {
        int id;
        Ref<TouchPhase> phase;
        Point position;
        void visitReferences(ReferenceVisitor&) {}
    };

    Chain chainAt(Point position);
    Ref<Touch> touchOf(int id) const;
    void deliverTouches(std::span<const Report> reports);
    void tellOfMouse(const Touch& touch);

    double _stageWidth = 0, _stageHeight = 0;
    Rectangle _viewPort;
    int _color = 0;

    std::vector<Report> _reports;
    std::vector<Ref<KeyEvent>> _keys;
    std::vector<Ref<Touch>> _touches;
    // Whom the mouse's touch events went to last, and what is below the pointer now.
    Chain _hovered, _underPointer;
    // Kept for its memory.
    Chain _listening;
};
