#include "platform/events/EventDispatcher.h"

void EventDispatcher::addEventListener(Text type, Listener listener, bool capture, int priority)
{
    for (auto& entry : _listeners)
        if (entry.capture == capture && entry.type == type && entry.listener == listener)
            return;
    auto place = std::find_if(_listeners.begin(), _listeners.end(), [&](auto& e) { return e.priority < priority; });
    _listeners.insert(place, {std::move(type), std::move(listener), capture, priority});
}

void EventDispatcher::removeEventListener(Text type, Listener listener, bool capture)
{
    std::erase_if(_listeners,
        [&](auto& entry) { return entry.capture == capture && entry.type == type && entry.listener == listener; });
}

void EventDispatcher::removeEventListeners(Text type)
{
    std::erase_if(_listeners, [&](auto& entry) { return type.isNull() || entry.type == type; });
}

bool EventDispatcher::hasEventListener(Text type) const
{
    return std::any_of(_listeners.begin(), _listeners.end(), [&](auto& entry) { return entry.type == type; });
}

void EventDispatcher::dispatchEvent(Ref<Event> event)
{
    event->_target = this;
    tell(event, false);
}

void EventDispatcher::dispatchEventWith(Text type)
{
    if (hasEventListener(type))
        dispatchEvent(make<Event>(std::move(type)));
}

void EventDispatcher::tell(const Ref<Event>& event, bool capture)
{
    std::vector<Listener> heard;
    for (auto& entry : _listeners)
        if (entry.capture == capture && entry.type == event->_type)
            heard.push_back(entry.listener);
    for (auto& listener : heard) {
        event->_currentTarget = this;
        listener(event);
    }
}
