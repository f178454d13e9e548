#pragma once

#include "platform/events/EventDispatcher.h"

// Calls a listener for one event only: stops listening at the first event.
class EventListenerHelper : public Object {
    CLASS()
public:
    explicit EventListenerHelper(Ref<EventDispatcher> component = nullptr, Text eventType = nullptr,
        EventDispatcher::Listener listener = nullptr);

    // Calls the listener at the next event of this type only. To stop listening earlier, keep the returned helper and
    // call remove().
    static Ref<EventListenerHelper> addOnce_(
        Ref<EventDispatcher> component, Text eventType, EventDispatcher::Listener listener);
    void addOnce();
    void remove();

private:
    void onEvent(Ref<Event> event);

    Ref<EventDispatcher> _component;
    Text _eventType;
    EventDispatcher::Listener _listener;
};
