/*
 * Finds the touches on an object: getTouch() takes the first result of getTouches(), which asks
 * isTouching() for each touch, and that searches the stored chain instead of the display tree as
 * it is now.
 */
#include "platform/display/Touch.h"

Point Touch::getLocation(Ref<DisplayObject> space) const { return space->globalToLocal(_global); }

bool Touch::isTouching(Ref<DisplayObject> object) const
{
    return std::find(_chain.begin(), _chain.end(), object) != _chain.end();
}

Ref<List<Ref<Touch>>> TouchEvent::getTouches(Ref<DisplayObject> on, Ref<TouchPhase> phase) const
{
    auto found = make<List<Ref<Touch>>>();
    for (auto touch : touches)
        if (touch->isTouching(on) && (!phase || touch->phase() == phase))
            found->push(touch);
    return found;
}

Ref<Touch> TouchEvent::getTouch(Ref<DisplayObject> on, Ref<TouchPhase> phase) const
{
    auto found = getTouches(on, phase);
    return found->isEmpty() ? nullptr : found->first();
}
