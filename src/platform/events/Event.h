#pragma once

#include "runtime/Runtime.h"

class EventDispatcher;

// Notifies of something that has happened, identified by a name such as "complete" or "addedToStage".
class Event : public Object {
    CLASS()
public:
    explicit Event(Text type = "", bool bubbles = false) : _type(std::move(type)), _bubbles(bubbles) {}

    PROPERTY const Text& type() const { return _type; }
    PROPERTY bool bubbles() const { return _bubbles; }
    // target() is the object to which the event has happened, currentTarget() the one whose listeners are being called
    // now.
    PROPERTY Ref<EventDispatcher> target() const { return _target; }
    PROPERTY Ref<EventDispatcher> currentTarget() const { return _currentTarget; }

    // Keeps the platform from doing what it normally does next, such as closing the program at the Back key.
    void preventDefault() { _defaultPrevented = true; }
    bool isDefaultPrevented() const { return _defaultPrevented; }
    // Keeps the event from being dispatched to the containers above the current target.
    void stopPropagation() { _stopped = true; }
    bool isStopped() const { return _stopped; }

private:
    friend EventDispatcher;
    Text _type;
    bool _bubbles;
    bool _defaultPrevented = false;
    bool _stopped = false;
    Ref<EventDispatcher> _target, _currentTarget;
};

// An event that says how much of something has been loaded.
class ProgressEvent : public Event {
    CLASS()
public:
    explicit ProgressEvent(double bytesLoaded = 0, double bytesTotal = 0)
        : Event("progress"), bytesLoaded(bytesLoaded), bytesTotal(bytesTotal)
    {
    }

    const double bytesLoaded;
    // The number of bytes to load in total; 0 if it is unknown.
    const double bytesTotal;
};
