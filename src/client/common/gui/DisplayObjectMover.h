#pragma once

#include "common/geom/Dimension.h"
#include "common/gui/Destroyable.h"

class Container;
class DisplayObject;
class StageLayer;

// An object that a DisplayObjectMover moves to another container, and its original place.
class MovableObject : public Object {
    CLASS()
public:
    explicit MovableObject(Ref<DisplayObject> comp) : _comp(std::move(comp)) {}

    PROPERTY Ref<DisplayObject> comp() const { return _comp; }
    Ref<Container> origParent;
    int origChildIndex = 0;
    Point origLocation;
    Ref<Dimension> origSize;
    // The factors by which the object's scales are multiplied while it is in its new container, so that its size on the
    // screen stays the same.
    double widthFactor = 1;
    double heightFactor = 1;
    bool moved = false;

private:
    Ref<DisplayObject> _comp;
};

// Moves parts of a screen into another container, and can put them back. Their position and size on the screen stay the
// same.
//
//     _mover = DisplayObjectMover::moveToStage(message, StageLayer::Popup);
//     _mover = DestroyUtils::destroy(_mover);
class DisplayObjectMover : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit DisplayObjectMover(Ref<DisplayObject> displayObject = nullptr);
    static Ref<DisplayObjectMover> createWith(Ref<DisplayObject> componentOnScreen);
    // Moves the object on top of this layer, or on top of all layers if it is null.
    static Ref<DisplayObjectMover> moveToStage(Ref<DisplayObject> displayObject, Ref<StageLayer> layer = nullptr);

    // Adds an object to be moved. Returns this mover, like moveTo(), so that calls can be chained.
    Ref<DisplayObjectMover> addObject(Ref<DisplayObject> component);
    // Moves the objects into this container, at this index, or on top of its children if `index` is negative.
    Ref<DisplayObjectMover> moveTo(Ref<Container> toParent, int index = -1);
    void restore();
    void destroy() override { restore(); }

private:
    Ref<List<Ref<MovableObject>>> _movableObjects = make<List<Ref<MovableObject>>>();
    Ref<Container> _toParent;
};
