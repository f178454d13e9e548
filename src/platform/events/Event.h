#pragma once

#include "runtime/Runtime.h"

class EventDispatcher;

// Something that the platform, a clip or a loader tells of by a name: "complete", "addedToStage".
class Event : public Object {
    CLASS()
public:
    explicit Event(Text type = "", bool bubbles = false) : _type(std::move(type)), _bubbles(bubbles) {}

    PROPERTY const Text& type() const { return _type; }
    PROPERTY bool bubbles() const { return _bubbles; }
    // Whom it happened to, and who is hearing of it now.
    PROPERTY Ref<EventDispatcher> target() const { return _target; }
    PROPERTY Ref<EventDispatcher> currentTarget() const { return _currentTarget; }

    // The platform leaves out what it does by itself, such as closing the program at the Back key.
    void preventDefault() { _defaultPrevented = true; }
    bool isDefaultPrevented() const { return _defaultPrevented; }
    // Those further up are not told.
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

class ProgressEvent : public Event {
    CLASS()
public:
    explicit ProgressEvent(double bytesLoaded = 0, double bytesTotal = 0)
        : Event("progress"), bytesLoaded(bytesLoaded), bytesTotal(bytesTotal)
    {
    }

    const double bytesLoaded;
    // 0 when the length is not known.
    const double bytesTotal;
};
