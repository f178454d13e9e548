#pragma once

#include "platform/events/EventDispatcher.h"

// Listens for one event: the first one takes the listener off and calls the function.
class EventListenerHelper : public Object {
    CLASS()
public:
    explicit EventListenerHelper(Ref<EventDispatcher> component = nullptr, Text eventType = nullptr,
        EventDispatcher::Listener listener = nullptr);

    // Whoever may want to cancel keeps the helper and calls remove().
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
