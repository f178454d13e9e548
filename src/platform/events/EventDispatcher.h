#pragma once

#include "platform/events/Event.h"

// Can be listened to by the name of an event. Listeners hear it by priority, then in the order in which they
// were added; one that is removed while an event is under way still hears that one.
class EventDispatcher : public Object, private CallbackHolder {
    CLASS()
public:
    using Listener = Function<void(Ref<Event>)>;

    // The same listener, type and phase is registered once.
    virtual void addEventListener(Text type, Listener listener, bool capture = false, int priority = 0);
    void removeEventListener(Text type, Listener listener, bool capture = false);
    // Of one type, or all.
    void removeEventListeners(Text type = nullptr);
    bool hasEventListener(Text type) const;

    // Tells its own listeners; display objects also pass it on to those above them.
    virtual void dispatchEvent(Ref<Event> event);
    // An event without more than its name. Nothing is made when nobody listens.
    void dispatchEventWith(Text type);

protected:
    bool isHeardBy(const Listener& listener, const Text& type, bool capture = false) const;
    void tell(const Ref<Event>& event, bool capture);
    // What the platform tells of: an error of one listener is reported, and the others still hear it.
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

    // Few objects have listeners, and few of those more than two or three.
    std::vector<Entry> _listeners;
};
