#pragma once

#include "platform/display/Container.h"
#include "platform/display/Touch.h"

// The root of a tree of display objects, which fills a part of the window. The program sets its size and its view port,
// and then dispatches "resize" itself. The owner of the window reports touches and keys to it.
class Stage : public Container {
    CLASS()
public:
    PROPERTY double stageWidth() const { return _stageWidth; }
    PROPERTY void setStageWidth(double width);
    PROPERTY double stageHeight() const { return _stageHeight; }
    PROPERTY void setStageHeight(double height);
    // The part of the window in which the stage is shown.
    PROPERTY Rectangle viewPort() const { return _viewPort; }
    PROPERTY void setViewPort(Rectangle viewPort);
    PROPERTY int color() const { return _color; }
    PROPERTY void setColor(int color);

    // Reports a touch by a finger or by the mouse, which is dispatched in the next frame. If a finger moves several
    // times within a frame, only its last position counts.
    static constexpr int MOUSE = 0; // Fingers are numbered from 1.
    UNLISTED void reportTouch(int id, Ref<TouchPhase> phase, Point position);
    // Called when the system takes touches away. They first move far away and then end, so that nothing is clicked. If
    // `within` is set, only touches that began on this object or inside it are cancelled.
    UNLISTED void cancelTouches(Ref<DisplayObject> within = nullptr);
    UNLISTED void reportKey(bool down, int keyCode, bool ctrl = false, bool alt = false, bool shift = false);

    // deliverInput() dispatches the touches and keys that were reported, enterFrame() dispatches "enterFrame". The loop
    // calls both in every frame.
    UNLISTED void deliverInput();
    UNLISTED void enterFrame();
    // Returns true if the mouse is over an object that uses the hand cursor.
    UNLISTED bool showsHand() const;

    Ref<DisplayObject> hitTest(Point point) override;

    Stage();
    ~Stage() override;

private:
    // A list of an object and all containers above it, up to the stage.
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
    // The objects that got the last touch event of the mouse, and the objects that are below the pointer now.
    Chain _hovered, _underPointer;
    // A list for temporary use. It is only kept so that its memory can be used again.
    Chain _listening;
};
