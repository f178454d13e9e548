#pragma once

#include "platform/events/EventDispatcher.h"
#include "runtime/Geometry.h"

class Container;
class Painter;
class Stage;

// "auto" takes the mode of what it stands in, and is normal at the top.
class BlendMode {
public:
    // Factors by name, "destinationColor" and the like. Known from the start: multiply, screen, add, erase.
    static void add(Text name, Text sourceFactor, Text destinationFactor);
    static bool isKnown(const Text& name);

    // The factors are numbered in this order, and so are the modes, "auto" being 0.
    static constexpr const char* factors[] = {"zero", "one", "sourceColor", "oneMinusSourceColor", "sourceAlpha",
        "oneMinusSourceAlpha", "destinationColor", "oneMinusDestinationColor", "destinationAlpha",
        "oneMinusDestinationAlpha"};
    struct Mode {
        Text name;
        uint8_t source, destination;
    };
    static std::vector<Mode>& all();
};

// A change of colours, on all that the object shows.
class Filter : public Object {
    CLASS()
public:
    // -1 is grey, 0 leaves the colours.
    void adjustSaturation(double saturation);
    // Each from -1 to 1.
    void addColor(double red, double green, double blue);
    void reset();
    void dispose() {}
    // Rows of five: red, green, blue and alpha of the source, and what is added.
    UNLISTED const std::array<float, 20>& matrix() const { return _matrix; }

private:
    std::array<float, 20> _matrix{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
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

    PROPERTY double x() const { return _matrix.tx; }
    PROPERTY virtual void setX(double x);
    PROPERTY double y() const { return _matrix.ty; }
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
    PROPERTY virtual Matrix transformationMatrix() const { return _matrix; }
    // It reads back exactly as it was written, and so do its parts.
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

    PROPERTY Text blendMode() const;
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
    // False when it is never itself the target; what is in it still may be.
    PROPERTY bool mouseEnabled() const { return _mouseEnabled; }
    PROPERTY virtual void setMouseEnabled(bool enabled) { _mouseEnabled = enabled; }
    // A hand over it, on a desktop.
    PROPERTY bool useHandCursor() const { return _useHandCursor; }
    PROPERTY virtual void setUseHandCursor(bool hand) { _useHandCursor = hand; }
    // What a touch at that point of its own coordinates would reach.
    virtual Ref<DisplayObject> hitTest(Point point);
    // Whether one there can reach anything here: not where it is hidden, masked away or a mask itself.
    UNLISTED bool takesTouchAt(Point point) const;
    // Whether the pointer's events, "click" and the like (MouseEvent.h), are told to those who listen to them here.
    // Not so where the object tells of them itself.
    virtual bool hearsMouse() const { return true; }

    // What kind it is, for searches: 100 a clip, 1 any other container, 0 the rest.
    PROPERTY virtual int typeInt() const { return 0; }

    void removeFromParent();
    // Drops listeners and what it alone holds on the GPU. It never fails what still refers to it.
    virtual void dispose();

    // Bubbles up the tree when the event says so.
    void dispatchEvent(Ref<Event> event) override;

    // Draws the content in its own coordinates. For a container, only when something in it has changed.
    UNLISTED virtual void render(Painter&) {}
    // It is drawn soon: what that needs beside the object is asked for.
    UNLISTED virtual void fetchPicture() const {}
    // As a mask: whether the bounds of its content are its shape, and whether the shape covers a point.
    UNLISTED virtual bool isRectangle() const { return true; }
    UNLISTED virtual bool covers(Point point) const { return contentBounds().contains(point); }

    ~DisplayObject() override;

protected:
    // So that the processor brings that memory while it does other work.
    static void fetchAhead(const void* memory, size_t size)
    {
        for (size_t offset = 0; offset < size; offset += 64)
            __builtin_prefetch(static_cast<const char*>(memory) + offset);
    }
    // What it shows has changed, so that the next frame is drawn anew.
    void changed();
    // Of what it shows itself, in its own coordinates.
    virtual Rectangle contentBounds() const { return {}; }
    // Of all that is in it, placed by the matrix.
    virtual Rectangle boundsIn(const Matrix& matrix) const { return matrix.map(contentBounds()); }
    void listenersChanged() override;

private:
    friend class Container;
    friend class Painter;
    friend class Stage;

    // Its place or the way it is shown has changed, not what it shows.
    void placeChanged();
    void updateMatrix();
    // To the coordinates of the topmost object.
    Matrix matrixToRoot() const;
    // From the coordinates of the mask to those of this object.
    Matrix maskMatrix() const;
    Text _name;
    // Not counted: the parent holds this one, and clears it when it lets go.
    Container* _parent = nullptr;
    Stage* _stage = nullptr;
    double _scaleX = 1, _scaleY = 1, _skewX = 0, _skewY = 0, _rotation = 0;
    // From here on, what drawing looks at lies together.
    Matrix _matrix;
    Ref<Filter> _filter;
    Ref<DisplayObject> _mask;
    double _alpha = 1;
    // Itself and those in it that listen to "enterFrame".
    int _frameListeners = 0;
    // How many objects it is the mask of.
    uint16_t _masked = 0;
    uint8_t _blendMode = 0;
    bool _visible : 1 = true, _touchable : 1 = true, _mouseEnabled : 1 = true, _useHandCursor : 1 = false;
    bool _hearsFrames : 1 = false;
    // When it is set, it is also set in all that it stands in, up to what is hidden.
    bool _changed : 1 = true;
    // What it was told last: "addedToStage" or "removedFromStage".
    bool _toldOfStage : 1 = false;
    bool _isContainer : 1 = false;
};
