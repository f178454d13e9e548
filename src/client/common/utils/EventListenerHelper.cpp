/*
 * Puts itself between a component and a listener: addOnce() registers onEvent() with the
 * component, and onEvent() takes itself off again before it passes the event on. Both ask an
 * aspect first and do nothing more if it answers true.
 */
#include "common/utils/EventListenerHelper.h"

#include "common/utils/AspectHooks.h"

EventListenerHelper::EventListenerHelper(
    Ref<EventDispatcher> component, Text eventType, EventDispatcher::Listener listener)
    : _component(std::move(component)), _eventType(std::move(eventType)), _listener(std::move(listener))
{
}

Ref<EventListenerHelper> EventListenerHelper::addOnce_(
    Ref<EventDispatcher> component, Text eventType, EventDispatcher::Listener listener)
{
    auto helper = make<EventListenerHelper>(component, eventType, listener);
    helper->addOnce();
    return helper;
}

void EventListenerHelper::addOnce()
{
    if (notifyAspect<"EventListenerHelper.addOnce">(this))
        return;
    _component->addEventListener(_eventType, {this, &EventListenerHelper::onEvent});
    notifyAspect<"EventListenerHelper.addOnce.after">(this);
}

void EventListenerHelper::remove()
{
    // Names the same object and method as addOnce(), not the wrapped listener, which was never
    // registered itself.
    _component->removeEventListener(_eventType, {this, &EventListenerHelper::onEvent});
}

void EventListenerHelper::onEvent(Ref<Event> event)
{
    if (notifyAspect<"EventListenerHelper.onEvent">(this, event))
        return;
    // Must come before the call. Otherwise a listener that causes another event of this type would
    // be called again, and one that throws would stay registered.
    remove();
    _listener(event);
    notifyAspect<"EventListenerHelper.onEvent.after">(this, event);
}
