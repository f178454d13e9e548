#pragma once

#include "platform/events/EventDispatcher.h"
#include "runtime/Geometry.h"

class Container;
class Painter;
class Stage;

// How an object's colours are combined with those below it. "auto" uses the mode of the object's container, and is
// "normal" if no container has another mode.
class BlendMode {
public:
    // Adds a blend mode, or replaces the one with this name. The colours of the object and of what is below it are
    // multiplied by the two factors, which have names such as "destinationColor", and are then added. The modes
    // "multiply", "screen", "add" and "erase" exist from the start.
    static void add(Text name, Text sourceFactor, Text destinationFactor);
    static bool isKnown(const Text& name);

    // The names of all factors by which a blend mode can multiply colours. A Mode refers to its two factors by their
    // index in this list.
    static constexpr const char* factors[] = {"zero", "one", "sourceColor", "oneMinusSourceColor", "sourceAlpha",
        "oneMinusSourceAlpha", "destinationColor", "oneMinusDestinationColor", "destinationAlpha",
        "oneMinusDestinationAlpha"};
    struct Mode {
        Text name;
        uint8_t source, destination;
    };
    // All blend modes, of which "auto" is the first. Objects refer to their mode by its index in this list.
    static std::vector<Mode>& all();
};

// Changes the colours of an object and of everything in it.
class Filter : public Object {
    CLASS()
public:
    // Changes how strong the colours are: -1 turns them grey, 0 doesn't change them.
    void adjustSaturation(double saturation);
    // Adds these amounts to the colours. Each amount is between -1 and 1.
    void addColor(double red, double green, double blue);
    void reset();
    void dispose() {}
    // The colour matrix of the filter: a row for each of red, green, blue and alpha. A row has the factors for the old
    // red, green, blue and alpha, and a number to add.
    UNLISTED const std::array<float, 20>& matrix() const { return _matrix; }

private:
    std::array<float, 20> _matrix{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
};

// The base of everything on the screen. Its position is stored as a matrix, which can also be read and changed as x, y,
// scale, skew and rotation (in radians, clockwise; y points down). All setters can be overridden: whatever moves an
// object uses them.
//
// Events: "addedToStage" and "removedFromStage" after the object was added or removed; "enterFrame" in each frame while
// it is on the stage; touch events (see Touch.h).
class DisplayObject : public EventDispatcher {
    CLASS()
public:
    PROPERTY const Text& name() const { return _name; }
    PROPERTY virtual void setName(Text name) { _name = std::move(name); }
    PROPERTY Ref<Container> parent() const;
    // The stage that contains this object, or null.
    PROPERTY Ref<Stage> stage() const;
    // The topmost container above this object, or the object itself.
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
    // Sets position, scale, skew and rotation together, as a matrix. The matrix can be read back exactly as it was set;
    // the other values are computed from it.
    PROPERTY virtual void setTransformationMatrix(Matrix matrix);

    // The size of the transformed content in the parent's coordinates, including hidden parts. Setting it changes the
    // scale.
    PROPERTY virtual double width() const;
    PROPERTY virtual void setWidth(double width);
    PROPERTY virtual double height() const;
    PROPERTY virtual void setHeight(double height);
    // Returns the area that the object takes in the coordinates of another one, or in its own if `space` is null.
    // Ignores masks and alpha.
    virtual Rectangle getBounds(Ref<DisplayObject> space = nullptr) const;

    // These functions convert between this object's coordinates and those of the stage or of another object. Global
    // points are in pixels of the stage.
    Point localToGlobal(Point point) const;
    Point globalToLocal(Point point) const;
    Matrix matrixTo(Ref<DisplayObject> space) const;

    PROPERTY Text blendMode() const;
    PROPERTY virtual void setBlendMode(Text mode);
    PROPERTY Ref<Filter> filter() const { return _filter; }
    PROPERTY virtual void setFilter(Ref<Filter> filter);
    // Only those parts of this object are shown that the mask covers. The mask itself is never shown or touched, and
    // can be used by several objects. If it has no parent, its position is relative to this object.
    PROPERTY Ref<DisplayObject> mask() const { return _mask; }
    PROPERTY virtual void setMask(Ref<DisplayObject> mask);

    // If false, neither this object nor anything in it can be touched.
    PROPERTY bool touchable() const { return _touchable; }
    PROPERTY virtual void setTouchable(bool touchable) { _touchable = touchable; }
    // If false, the object itself is never the target of a touch, but objects in it can be.
    PROPERTY bool mouseEnabled() const { return _mouseEnabled; }
    PROPERTY virtual void setMouseEnabled(bool enabled) { _mouseEnabled = enabled; }
    // If true, the mouse pointer becomes a hand over the object.
    PROPERTY bool useHandCursor() const { return _useHandCursor; }
    PROPERTY virtual void setUseHandCursor(bool hand) { _useHandCursor = hand; }
    // Returns the object that a touch at this point would reach, or null. The point is in this object's coordinates.
    virtual Ref<DisplayObject> hitTest(Point point);
    // Returns true if a touch at this point can reach this object or anything in it. It can't if the object is hidden,
    // untouchable, masked at this point, or a mask itself.
    UNLISTED bool takesTouchAt(Point point) const;
    // Returns true if the stage may dispatch mouse events such as "click" (see MouseEvent.h) to the listeners of this
    // object. Classes that dispatch these events themselves return false.
    virtual bool hearsMouse() const { return true; }

    // The kind of the object, for fast searches: 100 for a clip, 1 for any other container, 0 for the rest.
    PROPERTY virtual int typeInt() const { return 0; }

    void removeFromParent();
    // Removes the listeners, and frees the GPU memory that only this object uses. The object itself exists as long as
    // others refer to it.
    virtual void dispose();

    // Calls the listeners of this object. An event that bubbles is also dispatched to the containers above it.
    void dispatchEvent(Ref<Event> event) override;

    // Draws what the object shows, in its own coordinates. For a container, this is only called if something in it has
    // changed.
    UNLISTED virtual void render(Painter&) {}
    // Called shortly before render(). Loads the memory that render() needs into the processor's cache, which saves
    // time.
    UNLISTED virtual void fetchPicture() const {}
    // Used if this object is a mask, which limits the visible part of others. isRectangle() returns true if the mask
    // covers the whole bounds of its content, covers() if it covers this point.
    UNLISTED virtual bool isRectangle() const { return true; }
    UNLISTED virtual bool covers(Point point) const { return contentBounds().contains(point); }

    ~DisplayObject() override;

protected:
    // Lets the processor load this memory into its cache while it does other work.
    static void fetchAhead(const void* memory, size_t size)
    {
        for (size_t offset = 0; offset < size; offset += 64)
            __builtin_prefetch(static_cast<const char*>(memory) + offset);
    }
    // Causes the object to be drawn again in the next frame. To be called whenever it has to look different.
    void changed();
    // The bounds of what this object itself shows, in its own coordinates.
    virtual Rectangle contentBounds() const { return {}; }
    // The bounds of the object with everything in it, transformed by the matrix.
    virtual Rectangle boundsIn(const Matrix& matrix) const { return matrix.map(contentBounds()); }
    void listenersChanged() override;

private:
    friend class Container;
    friend class Painter;
    friend class Stage;

    // Called when the position or the look of the object has changed, but not its content.
    void placeChanged();
    void updateMatrix();
    // Returns the matrix that converts from this object's coordinates to those of the topmost container.
    Matrix matrixToRoot() const;
    // Returns the matrix that converts from the coordinates of this object's mask to those of the object.
    Matrix maskMatrix() const;
    Text _name;
    // The container that contains this object, or null. This isn't a counted reference, because the parent holds this
    // object. The parent sets it to null when it removes the object.
    Container* _parent = nullptr;
    Stage* _stage = nullptr;
    double _scaleX = 1, _scaleY = 1, _skewX = 0, _skewY = 0, _rotation = 0;
    // The fields from here on are needed for drawing, so they are kept together in memory.
    Matrix _matrix;
    Ref<Filter> _filter;
    Ref<DisplayObject> _mask;
    double _alpha = 1;
    // How many objects listen to "enterFrame", among this one and those in it.
    int _frameListeners = 0;
    // How many objects have this one as their mask.
    uint16_t _masked = 0;
    uint8_t _blendMode = 0;
    bool _visible : 1 = true, _touchable : 1 = true, _mouseEnabled : 1 = true, _useHandCursor : 1 = false;
    bool _hearsFrames : 1 = false;
    // True if the object has to be drawn again. Then this is also true for all containers above, up to the first hidden
    // one.
    bool _changed : 1 = true;
    // True if the last event that told the object about the stage was "addedToStage", false if it was
    // "removedFromStage".
    bool _toldOfStage : 1 = false;
    bool _isContainer : 1 = false;
};
