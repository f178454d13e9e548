/*
 * Moves display objects into another container without a visible change of place or size, and puts
 * them back later. addObject() takes a snapshot of parent, index, location and size, so it has to
 * run while the object is still in its original place. moveTo() and restore() both work from that
 * snapshot, not from wherever the object is at the time. Hooks around these steps let a script
 * replace the result.
 */
#include "common/gui/DisplayObjectMover.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"

// Returns the object that a script provides instead of this mover, if any.
template <aspects::Name hook, class... T> static auto otherMover(const T&... data)
{
    return notifyAspect<hook, Ref<DisplayObjectMover>>(data...);
}

DisplayObjectMover::DisplayObjectMover(Ref<DisplayObject> displayObject)
{
    if (displayObject)
        addObject(displayObject);
}

Ref<DisplayObjectMover> DisplayObjectMover::createWith(Ref<DisplayObject> componentOnScreen)
{
    return make<DisplayObjectMover>(componentOnScreen);
}

Ref<DisplayObjectMover> DisplayObjectMover::moveToStage(Ref<DisplayObject> displayObject, Ref<StageLayer> layer)
{
    if (auto other = otherMover<"DisplayObjectMover.moveToStage">(displayObject, layer))
        return *other;
    // Place and scale are worked out against the virtual stage before the layer is applied. The
    // record still holds the original parent, so restore() goes back there and not to the stage.
    auto mover = createWith(displayObject)->moveTo(StageHelper::virtualStage());
    if (layer)
        StageHelper::addChild(displayObject, layer);
    if (auto other = otherMover<"DisplayObjectMover.moveToStage.after">(displayObject, layer, mover))
        return *other;
    return mover;
}

Ref<DisplayObjectMover> DisplayObjectMover::addObject(Ref<DisplayObject> component)
{
    if (auto other = otherMover<"DisplayObjectMover.addObject">(this, component))
        return *other;
    auto record = make<MovableObject>(component);
    // An object without a parent gets a null origParent and the index -1. restore() then only
    // removes it from its new container.
    record->origParent = component->parent();
    record->origChildIndex = GuiUtils::getIndexInParent(component);
    record->origLocation = GuiUtils::location(component);
    record->origSize = GuiUtils::size(component);
    _movableObjects->push(record);
    if (auto other = otherMover<"DisplayObjectMover.addObject.after">(this, component))
        return *other;
    return this;
}

// Returns the factor between two sizes. It is 1 if one of them is 0, because no factor could restore the size.
static double factorOf(double from, double to)
{
    // Dividing by 0 gives infinity or NaN. A result of 0 is refused as well, because resize()
    // later divides by the factor it has stored.
    double factor = from / to;
    return std::isfinite(factor) && factor != 0 ? factor : 1;
}

// Divides out the factor applied last time, so repeated moves don't add up. A scale of 1 with
// factor 2 becomes 2; a following factor of 0.5 gives 2 * 0.5 / 2 = 0.5, and factor 1 gives 1
// again.
static void resize(const Ref<MovableObject>& record, double widthFactor, double heightFactor)
{
    auto object = record->comp();
    object->setScaleX(object->scaleX() * widthFactor / record->widthFactor);
    object->setScaleY(object->scaleY() * heightFactor / record->heightFactor);
    record->widthFactor = widthFactor;
    record->heightFactor = heightFactor;
}

Ref<DisplayObjectMover> DisplayObjectMover::moveTo(Ref<Container> toParent, int index)
{
    if (auto other = otherMover<"DisplayObjectMover.moveTo">(this, toParent, index))
        return *other;
    _toParent = toParent;
    for (auto record : _movableObjects) {
        auto object = record->comp();
        auto from = record->origParent;
        // The location of an object without a parent counts from the corner of the stage.
        Point place = from ? from->localToGlobal(record->origLocation) : record->origLocation;
        if (index < 0)
            toParent->addChild(object);
        else
            toParent->addChildAt(object, index);
        GuiUtils::setLocation(object, toParent->globalToLocal(place));
        // From a container at real scale 0.5 to one at 2, the factor is 0.25. An object of scale 1
        // then shows at 0.25 * 2 = 0.5, as before.
        resize(record, factorOf(from ? GuiUtils::getRealScaleX(from) : 1, GuiUtils::getRealScaleX(toParent)),
            factorOf(from ? GuiUtils::getRealScaleY(from) : 1, GuiUtils::getRealScaleY(toParent)));
        record->moved = true;
    }
    if (auto other = otherMover<"DisplayObjectMover.moveTo.after">(this, toParent, index))
        return *other;
    return this;
}

void DisplayObjectMover::restore()
{
    if (notifyAspect<"DisplayObjectMover.restore">(this))
        return;
    // Put the lowest objects back first, so that the index of each one is right.
    auto records = _movableObjects->copy();
    // If the children at 1 and 2 were taken from a parent of three, one child is left, and index 2
    // would lie past the end until 1 is filled. Sorting a copy keeps the order of adding for
    // moveTo().
    records->sort([](auto& a, auto& b) { return a->origChildIndex < b->origChildIndex; });
    for (auto record : records) {
        // This flag makes a second restore() or destroy() do nothing, and lets moveTo() be used
        // again afterwards.
        if (!record->moved)
            continue;
        auto object = record->comp();
        if (record->origParent)
            record->origParent->addChildAt(object, record->origChildIndex);
        else
            object->removeFromParent();
        GuiUtils::setLocation(object, record->origLocation);
        resize(record, 1, 1);
        record->moved = false;
    }
    notifyAspect<"DisplayObjectMover.restore.after">(this);
}
