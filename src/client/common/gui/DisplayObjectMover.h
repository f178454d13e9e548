#pragma once

#include "common/geom/Dimension.h"
#include "common/gui/Destroyable.h"

class Container;
class DisplayObject;
class StageLayer;

// A moved object, and where it was before.
class MovableObject : public Object {
    CLASS()
public:
    explicit MovableObject(Ref<DisplayObject> comp) : _comp(std::move(comp)) {}

    PROPERTY Ref<DisplayObject> comp() const { return _comp; }
    Ref<Container> origParent;
    int origChildIndex = 0;
    Point origLocation;
    Ref<Dimension> origSize;
    // What its scales were multiplied with.
    double widthFactor = 1;
    double heightFactor = 1;
    bool moved = false;

private:
    Ref<DisplayObject> _comp;
};

// Lifts parts of a screen into another container, and puts them back. On the screen they stay where they are, at the
// same size.
//
//     _mover = DisplayObjectMover::moveToStage(message, StageLayer::Popup);
//     _mover = DestroyUtils::destroy(_mover);
class DisplayObjectMover : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit DisplayObjectMover(Ref<DisplayObject> displayObject = nullptr);
    static Ref<DisplayObjectMover> createWith(Ref<DisplayObject> componentOnScreen);
    // On top of that layer, or of all.
    static Ref<DisplayObjectMover> moveToStage(Ref<DisplayObject> displayObject, Ref<StageLayer> layer = nullptr);

    // Both give the mover itself.
    Ref<DisplayObjectMover> addObject(Ref<DisplayObject> component);
    // Without an index, on top.
    Ref<DisplayObjectMover> moveTo(Ref<Container> toParent, int index = -1);
    void restore();
    void destroy() override { restore(); }

private:
    Ref<List<Ref<MovableObject>>> _movableObjects = make<List<Ref<MovableObject>>>();
    Ref<Container> _toParent;
};
