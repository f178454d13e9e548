/*
 * Keeps children in order from bottom to top, and passes drawing, touches, bounds and stage
 * changes down to them. `link` and `unlink` keep `_parent`, `_children` and the sums in
 * `_frameListeners` consistent. `tellOfStage` has to come after them, because it derives the new
 * stage from the parent, and because it runs listeners that may change the tree again.
 */
#include "platform/display/Container.h"

#include "platform/display/Stage.h"

Container::~Container()
{
    std::vector<Ref<DisplayObject>> nobody;
    // Children may be held elsewhere and outlive the container, so their pointers to it are
    // cleared. As the event is null, no object is put on the list and no event is dispatched.
    for (auto& child : _children)
        if (child) {
            child->_parent = nullptr;
            if (child->_stage)
                setStage(*child, nullptr, nullptr, nobody);
        }
}

void Container::addChild(Ref<DisplayObject> child) { addChildAt(std::move(child), numChildren()); }

void Container::addChildAt(Ref<DisplayObject> child, int index)
{
    // Without this check, a container could get into its own descendant, and the walks along
    // `_parent` would never end.
    for (const DisplayObject* above = this; above; above = above->_parent)
        if (child == above)
            throw Error("an object can't be added to itself: " + child->toString());

    auto place = _children.begin() + std::clamp(index, 0, numChildren());
    if (child->_parent == this) {
        auto old = std::find(_children.begin(), _children.end(), child);
        // Rotating shifts only the children in between. In A B C D, moving A to index 2 gives B A
        // C D, and moving D to index 1 gives A D B C.
        if (old < place)
            std::rotate(old, old + 1, place);
        else
            std::rotate(place, old, old + 1);
        changed();
        return;
    }
    // Leave the other stage completely, so that "removedFromStage" is dispatched before
    // "addedToStage".
    if (child->_stage && _stage && child->_stage != _stage)
        child->removeFromParent();
    // Without `tellOfStage`, the child keeps its `_stage` here. If the new parent is on the same
    // stage, the call at the end finds no change.
    if (child->_parent)
        child->_parent->unlink(*child);
    // Compute the place again: the removal above may have run listeners that changed the children,
    // which makes `place` invalid.
    _children.insert(_children.begin() + std::clamp(index, 0, numChildren()), child);
    link(*child);
    tellOfStage(child);
}

void Container::removeChild(Ref<DisplayObject> child)
{
    if (child->_parent != this)
        return;
    unlink(*child);
    tellOfStage(child);
}

Ref<DisplayObject> Container::removeChildAt(int index)
{
    auto child = getChildAt(index);
    removeChild(child);
    return child;
}

void Container::removeChildren()
{
    // Copy the list, since `removeChild` erases from it, and listeners may change it too.
    auto children = _children;
    for (auto& child : children)
        removeChild(child);
}

Ref<DisplayObject> Container::getChildAt(int index) const
{
    if (index < 0 || index >= numChildren())
        throw RangeError(toString() + " has " + numChildren() + " children, and none at index " + index);
    return _children[size_t(index)];
}

Ref<DisplayObject> Container::getChildByName(Text name) const
{
    for (auto& child : _children)
        if (child->_name == name)
            return child;
    return nullptr;
}

int Container::getChildIndex(Ref<DisplayObject> child) const
{
    auto at = std::find(_children.begin(), _children.end(), child);
    return at == _children.end() ? -1 : int(at - _children.begin());
}

bool Container::contains(Ref<DisplayObject> object) const
{
    const DisplayObject* above = object.get();
    while (above && above != this)
        above = above->_parent;
    return above;
}

void Container::link(DisplayObject& child)
{
    child._parent = this;
    // The number includes the listeners inside the child, so every container above must add it.
    if (child._frameListeners)
        for (DisplayObject* above = this; above; above = above->_parent)
            above->_frameListeners += child._frameListeners;
    changed();
}

void Container::unlink(DisplayObject& child)
{
    child._parent = nullptr;
    if (child._frameListeners)
        for (DisplayObject* above = this; above; above = above->_parent)
            above->_frameListeners -= child._frameListeners;
    // This drops a Ref to the child, so the caller must hold another one.
    _children.erase(std::find(_children.begin(), _children.end(), &child));
    changed();
}

void Container::setStage(
    DisplayObject& object, Stage* stage, const Text& event, std::vector<Ref<DisplayObject>>& listening)
{
    object._stage = stage;
    // Listeners aren't called during this walk, as they could change the children that it iterates
    // over. Objects without a listener count as told at once.
    if (!event.isNull() && object.hasEventListener(event))
        listening.push_back(&object);
    else
        object._toldOfStage = stage;
    if (object._isContainer)
        for (auto& child : static_cast<Container&>(object)._children)
            setStage(*child, stage, event, listening);
}

void Container::tellOfStage(const Ref<DisplayObject>& child)
{
    static const Text& added = *new Text("addedToStage");
    static const Text& removed = *new Text("removedFromStage");
    Stage* stage = child->_parent ? child->_parent->_stage : nullptr;
    if (child->_stage == stage)
        return;
    const Text& type = stage ? added : removed;
    std::vector<Ref<DisplayObject>> listening;
    setStage(*child, stage, type, listening);
    if (listening.empty())
        return;
    auto event = make<Event>(type);
    // If a listener of the first object removes the second before its turn, the second gets
    // neither event: the inner call sees that it was never told of the stage, and this loop sees
    // that its stage has changed.
    for (auto& object : listening) {
        // A listener may have removed the object again, or put it back. Then it has already received its event.
        if (object->_stage != stage || object->_toldOfStage == bool(stage))
            continue;
        object->_toldOfStage = stage;
        setTarget(*event, object);
        object->tellEach(event);
    }
}

void Container::collectFrameListeners(std::vector<Ref<DisplayObject>>& listening)
{
    if (_hearsFrames)
        listening.push_back(this);
    for (auto& child : _children) {
        // 0 means that nobody in this branch listens, so it is skipped as a whole.
        if (!child->_frameListeners)
            continue;
        if (child->_isContainer)
            static_cast<Container&>(*child).collectFrameListeners(listening);
        else
            listening.push_back(child);
    }
}

Rectangle Container::boundsIn(const Matrix& matrix) const
{
    Rectangle bounds = DisplayObject::boundsIn(matrix);
    for (auto& child : _children)
        bounds = bounds.united(child->boundsIn(child->_matrix.then(matrix)));
    return bounds;
}

Ref<DisplayObject> Container::hitTest(Point point)
{
    if (!takesTouchAt(point))
        return nullptr;
    bool hit = contentBounds().contains(point);
    for (size_t i = _children.size(); i-- > 0;) {
        if (i >= _children.size()) // A clip's callback has removed some children.
            continue;
        DisplayObject& child = *_children[i];
        const Matrix& matrix = child._matrix;
        // A matrix with determinant 0, such as a scale of 0, has no inverse with which to map the
        // point.
        bool isFlat = matrix.a * matrix.d == matrix.b * matrix.c;
        if (isFlat || !child._visible)
            continue;
        if (auto target = child.hitTest(matrix.inverted().map(point))) {
            if (!_touchGroup)
                return target;
            hit = true;
            break;
        }
    }
    return hit && _mouseEnabled ? this : nullptr;
}

bool Container::covers(Point point) const
{
    return DisplayObject::covers(point) || std::any_of(_children.begin(), _children.end(), [&](auto& child) {
        return child->_visible && child->covers(child->_matrix.inverted().map(point));
    });
}

void Container::render(Painter& painter)
{
    // Use an index, since drawing may add children.
    for (size_t i = 0; i < _children.size(); ++i) {
        // Fetch the next children into the processor's cache. With many children, most of the time would be spent on
        // waiting for memory.
        if (i + 12 < _children.size()) {
            fetchAhead(_children[i + 12].get(), 256);
            // Except in the first six rounds, this child was itself fetched six rounds ago, so
            // that its picture can be looked up without waiting.
            _children[i + 6]->fetchPicture();
        }
        painter.draw(*_children[i]);
    }
}
