#pragma once

#include "platform/events/Event.h"

// An object that dispatches events, to which others can listen by name. Listeners are called by priority, then in the
// order in which they were added. A listener that is removed while an event is being dispatched still gets that event.
class EventDispatcher : public Object, private CallbackHolder {
    CLASS()
public:
    using Listener = Function<void(Ref<Event>)>;

    // Adds a listener for events of this type. Does nothing if the same listener was already added with the same values
    // of `type` and `capture`.
    virtual void addEventListener(Text type, Listener listener, bool capture = false, int priority = 0);
    void removeEventListener(Text type, Listener listener, bool capture = false);
    // Removes all listeners of this type, or of all types if it is null.
    void removeEventListeners(Text type = nullptr);
    bool hasEventListener(Text type) const;

    // Calls the listeners of this object. Display objects can also pass the event on to the containers above them.
    virtual void dispatchEvent(Ref<Event> event);
    // Dispatches an event that has only a name. Does nothing if nobody listens.
    void dispatchEventWith(Text type);

protected:
    bool isHeardBy(const Listener& listener, const Text& type, bool capture = false) const;
    void tell(const Ref<Event>& event, bool capture);
    // Calls the listeners of an event that comes from the platform. If one fails, its error is reported and the others
    // are still called.
    void tellEach(const Ref<Event>& event);
    virtual void listenersChanged() {}
    static void setTarget(Event& event, Ref<EventDispatcher> target) { event._target = std::move(target); }

private:
    struct Entry {
        Text type;
        Listener listener;
        bool capture;
        int priority;
    };
    UNLISTED void dropCallbacksOf(const EndingOwners& owners) override;
    template <class Call> void each(const Ref<Event>& event, bool capture, Call call);

    // The listeners of all types. A simple list is enough, because few objects have more than two or three.
    std::vector<Entry> _listeners;
};
