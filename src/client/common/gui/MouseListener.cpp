/*
 * Connects a plain callback to the events of a clip. Each registration creates its own listener
 * object, which holds the clip, the callback and the context, and whose method is the event
 * handler.
 */
#include "common/gui/MouseListener.h"

#include "platform/display/MouseEvent.h"
#include "platform/display/Touch.h"
#include "starpak/ui/RaraClip.h"

MouseListener::MouseListener(Ref<RaraClip> clip, AnyFunction callback, Value context, bool once)
    : _clip(clip), _callback(callback), _context(context), _once(once)
{
    // These settings apply to touch listeners too, and they stay when a one-time listener has been
    // removed.
    clip->setMouseEnabled(true);
    clip->setMouseChildren(false);
}

void MouseListener::addClickListener(Ref<RaraClip> clip, AnyFunction callback, Value context)
{
    auto listener = make<MouseListener>(clip, callback, context, false);
    clip->addEventListener(MouseEvent::CLICK, {listener, &MouseListener::onClick});
}

void MouseListener::addOnce(Ref<RaraClip> clip, AnyFunction callback, Value context)
{
    auto listener = make<MouseListener>(clip, callback, context, true);
    clip->addEventListener(MouseEvent::CLICK, {listener, &MouseListener::onClick});
}

void MouseListener::addTouchListener(Ref<RaraClip> clip, AnyFunction callback, Value context)
{
    auto listener = make<MouseListener>(clip, callback, context, false);
    clip->addEventListener("touch", {listener, &MouseListener::onTouch});
}

void MouseListener::onClick(Ref<Event> event)
{
    // Removed before the call, so a callback that causes another click isn't called again.
    if (_once)
        _clip->removeEventListener(MouseEvent::CLICK, {this, &MouseListener::onClick});
    const Value arguments[] = {_context, event};
    _callback(arguments);
}

void MouseListener::onTouch(Ref<TouchEvent> event)
{
    // Only the end of a touch counts. The context isn't passed on here.
    if (event->getTouch(_clip, TouchPhase::Ended))
        _callback();
}
