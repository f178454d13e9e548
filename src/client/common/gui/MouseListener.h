#pragma once

#include "runtime/Class.h"

class Event;
class RaraClip;
class TouchEvent;

// Calls a function when a clip is clicked, as long as the clip exists. Its children can't be clicked separately.
class MouseListener : public Object {
    CLASS()
public:
    // Calls the callback at every click, with the context and the event.
    static void addClickListener(Ref<RaraClip> clip, AnyFunction callback, Value context = nullptr);
    // Calls the callback for the next click only.
    static void addOnce(Ref<RaraClip> clip, AnyFunction callback, Value context = nullptr);
    // Calls the callback, without arguments, whenever a touch of the clip ends, even if the finger has left the clip.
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
