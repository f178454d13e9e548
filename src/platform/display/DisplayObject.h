#pragma once

#include "platform/events/EventDispatcher.h"
#include "runtime/Geometry.h"

class Container;
class Painter;
class Stage;

// "auto" takes the mode of what it stands in, and is normal at the top.
class BlendMode {
public:
    static Text automatic() { return "auto"; }
    // Factors by name, "destinationColor" and the like. Known from the start: multiply, screen, add, erase.
    static void add(Text name, Text sourceFactor, Text destinationFactor);
    static bool isKnown(const Text& name);
};

// A change of colours, on all that the object shows.
class Filter : public Object {
    CLASS()
public:
    // -1 is grey, 0 leaves the colours.
    void adjustSaturation(double saturation);
    void dispose() {}
    // Rows of five: red, green, blue and alpha of the source, and what is added.
    std::array<float, 20> matrix{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
};

// Anything on the screen. Its place is one matrix, read and written also as x, y, scale, skew and rotation
// (radians, clockwise, y down). All setters can be overridden, and all that moves an object uses them.
//
// Its events: "addedToStage" and "removedFromStage" after it came or went; "enterFrame" in each frame while it
// is on the stage; touch events (Touch.h).
class DisplayObject : public EventDispatcher {
    CLASS()
public:
    PROPERTY const Text& name() const { return _name; }
    PROPERTY virtual void setName(Text name) { _name = std::move(name); }
    PROPERTY Ref<Container> parent() const;
    // The stage that it stands on, or null.
    PROPERTY Ref<Stage> stage() const;
    // The topmost object above it, or itself.
    PROPERTY Ref<DisplayObject> root() const;

    PROPERTY bool visible() const { return _visible; }
    PROPERTY virtual void setVisible(bool visible);
    PROPERTY double alpha() const { return _alpha; }
    PROPERTY virtual void setAlpha(double alpha);

    PROPERTY double x() const { return _x; }
    PROPERTY virtual void setX(double x);
    PROPERTY double y() const { return _y; }
    PROPERTY virtual void setY(double y);
    PROPERTY double scaleX() const { return _scaleX; }
    PROPERTY virtual void setScaleX(double scale);
    PROPERTY double scaleY() const { return _scaleY; }
    PROPERTY virtual void setScaleY(double scale);
    PROPERTY double skewX() const { return _skewX; }
    PROPERTY virtual void setSkewX(double skew);
    PROPERTY double skewY() const { return _skewY; }
    PROPERTY virtual void setSkewY(double skew);
    PROPERTY double rotation() const { return _rotation; }
    PROPERTY virtual void setRotation(double radians);
    PROPERTY virtual Matrix transformationMatrix() const;
    // The parts read back exactly as they were written.
    PROPERTY virtual void setTransformationMatrix(Matrix matrix);

    // Of the transformed content in the parent's coordinates, hidden or not. Writing rescales.
    PROPERTY virtual double width() const;
    PROPERTY virtual void setWidth(double width);
    PROPERTY virtual double height() const;
    PROPERTY virtual void setHeight(double height);
    // In the coordinates of another object; null stands for its own. Masks and alpha change nothing.
    virtual Rectangle getBounds(Ref<DisplayObject> space = nullptr) const;

    // The global point is one of the stage, in pixels.
    Point localToGlobal(Point point) const;
    Point globalToLocal(Point point) const;
    Matrix matrixTo(Ref<DisplayObject> space) const;

    PROPERTY Text blendMode() const { return _blendMode; }
    PROPERTY virtual void setBlendMode(Text mode);
    PROPERTY Ref<Filter> filter() const { return _filter; }
    PROPERTY virtual void setFilter(Ref<Filter> filter);
    // Shows of this object only what the mask covers. One mask may serve several objects; it is never drawn or
    // touched itself. Without a parent it lies in this object's coordinates.
    PROPERTY Ref<DisplayObject> mask() const { return _mask; }
    PROPERTY virtual void setMask(Ref<DisplayObject> mask);

    // False takes the object and all that is in it out of touching.
    PROPERTY bool touchable() const { return _touchable; }
    PROPERTY virtual void setTouchable(bool touchable) { _touchable = touchable; }
    // A hand over it, on a desktop.
    PROPERTY bool useHandCursor() const { return _useHandCursor; }
    PROPERTY virtual void setUseHandCursor(bool hand) { _useHandCursor = hand; }
    // What a touch at that point of its own coordinates would reach.
    virtual Ref<DisplayObject> hitTest(Point point);

    // What kind it is, for searches: 100 a clip, 1 any other container, 0 the rest.
    PROPERTY virtual int typeInt() const { return 0; }

    void removeFromParent();
    // Drops listeners and what it alone holds on the GPU. It never fails what still refers to it.
    virtual void dispose();

    // Bubbles up the tree when the event says so.
    void dispatchEvent(Ref<Event> event) override;

    // Draws the content in its own coordinates.
    UNLISTED virtual void render(Painter&) {}

protected:
    // Whatever shows has changed, so that the next frame is drawn anew.
    void changed();
    // Of the content, in its own coordinates.
    virtual Rectangle contentBounds() const { return {}; }

private:
    friend class Container;
    friend class Stage;

    Text _name;
    // Not counted: the parent holds this one, and clears it when it lets go.
    Container* _parent = nullptr;
    double _x = 0, _y = 0, _scaleX = 1, _scaleY = 1, _skewX = 0, _skewY = 0, _rotation = 0;
    double _alpha = 1;
    bool _visible = true, _touchable = true, _useHandCursor = false;
    Text _blendMode = "auto";
    Ref<Filter> _filter;
    Ref<DisplayObject> _mask;
};
