/*
 * Keeps an object's listeners in one list, sorted by priority, and calls those that match an
 * event. The matching ones are copied before the first call, so that listeners can add or remove
 * others meanwhile. With dispatchEvent() an error reaches the caller, while dispatchEventWith()
 * gives each listener its own turn. Subclasses learn of changes to the list through
 * listenersChanged().
 */
#include "platform/events/EventDispatcher.h"

void EventDispatcher::addEventListener(Text type, Listener listener, bool capture, int priority)
{
    if (isHeardBy(listener, type, capture))
        return;
    // An object that listens to itself must not keep itself alive.
    listener.letGoOf(this);
    holdsCallbacks();
    // Inserting before the first lower priority puts a listener behind its equals: with priorities
    // 5, 0 and 0, a new 5 goes to index 1.
    auto place = std::find_if(_listeners.begin(), _listeners.end(), [&](auto& e) { return e.priority < priority; });
    _listeners.insert(place, {std::move(type), std::move(listener), capture, priority});
    listenersChanged();
}

void EventDispatcher::removeEventListener(Text type, Listener listener, bool capture)
{
    std::erase_if(_listeners,
        [&](auto& entry) { return entry.capture == capture && entry.type == type && entry.listener == listener; });
    listenersChanged();
}

void EventDispatcher::removeEventListeners(Text type)
{
    std::erase_if(_listeners, [&](auto& entry) { return type.isNull() || entry.type == type; });
    listenersChanged();
}

void EventDispatcher::dropCallbacksOf(const EndingOwners& owners)
{
    // Subclasses are told only if an entry was really removed.
    if (std::erase_if(_listeners, [&](auto& entry) { return owners.contains(entry.listener.callbackOwner()); }))
        listenersChanged();
}

bool EventDispatcher::hasEventListener(Text type) const
{
    return std::any_of(_listeners.begin(), _listeners.end(), [&](auto& entry) { return entry.type == type; });
}

bool EventDispatcher::isHeardBy(const Listener& listener, const Text& type, bool capture) const
{
    return std::any_of(_listeners.begin(), _listeners.end(),
        [&](auto& entry) { return entry.capture == capture && entry.type == type && entry.listener == listener; });
}

void EventDispatcher::dispatchEvent(Ref<Event> event)
{
    event->_target = this;
    tell(event, false);
}

void EventDispatcher::dispatchEventWith(Text type)
{
    if (!hasEventListener(type))
        return;
    auto event = make<Event>(std::move(type));
    event->_target = this;
    tellEach(event);
}

template <class Call> void EventDispatcher::each(const Ref<Event>& event, bool capture, Call call)
{
    auto hears = [&](const Entry& entry) { return entry.capture == capture && entry.type == event->_type; };
    auto first = std::find_if(_listeners.begin(), _listeners.end(), hears);
    if (first == _listeners.end())
        return;
    // This has to be a copy, because a call may change _listeners and move its entries.
    Listener one = first->listener;
    // There is usually only one listener, so that this list stays empty.
    std::vector<Listener> others;
    for (auto entry = first + 1; entry != _listeners.end(); ++entry)
        if (hears(*entry))
            others.push_back(entry->listener);

    // Taken before the first call, so that a listener is skipped if its owner has ended during an
    // earlier one.
    const CallbackMoment began;
    event->_currentTarget = this;
    call(one);
    for (auto& listener : others) {
        // Set again for each call, as the previous listener may have dispatched the same event to
        // another object.
        event->_currentTarget = this;
        if (!began.hasEndedSince(listener.callbackOwner()))
            call(listener);
    }
}

void EventDispatcher::tell(const Ref<Event>& event, bool capture)
{
    each(event, capture, [&](const Listener& listener) { listener(event); });
}

void EventDispatcher::tellEach(const Ref<Event>& event)
{
    each(event, false, [&](const Listener& listener) { turn([&] { listener(event); }); });
}
