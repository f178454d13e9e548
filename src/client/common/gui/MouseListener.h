#pragma once

#include "runtime/Class.h"

class Event;
class RaraClip;
class TouchEvent;

// Calls a function when a clip is clicked, as long as the clip lives. What is in the clip counts as the clip.
class MouseListener : public Object {
    CLASS()
public:
    // The callback may take the context and the event.
    static void addClickListener(Ref<RaraClip> clip, AnyFunction callback, Value context = nullptr);
    // For one click.
    static void addOnce(Ref<RaraClip> clip, AnyFunction callback, Value context = nullptr);
    // Whenever a touch of the clip ends, wherever that is. The callback takes nothing.
    static void addTouchListener(Ref<RaraClip> clip, AnyFunction callback, Value context = nullptr);

    MouseListener(Ref<RaraClip> clip, AnyFunction callback, Value context, bool once);

private:
    void onClick(Ref<Event> event);
    void onTouch(Ref<TouchEvent> event);

    Ref<RaraClip> _clip;
    AnyFunction _callback;
    Value _context;
    bool _once;
};
